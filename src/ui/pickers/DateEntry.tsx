/*
 * Leads through a year, a month and a day, in a sheet or inside the page. Steps holds the one
 * state: the year and month in view and the step. The crumbs change only the step, while a press
 * on a year, a month or an arrow of the day grid also changes what is in view. Nothing is reported
 * before a day is pressed; then onChange gets that day at noon and onClose follows.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';

import { MONTHS_NOM } from '@/core/time/names';
import { Pressable } from '@/platform/screen/Pressable';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, ink, readable, T } from '@/ui/theme';

import {
  type DateValue,
  type DayRange,
  FIRST_DAY,
  firstYearRow,
  LAST_DAY,
  monthOk,
  noonOf,
  openingAt,
  type PickerStep,
  toDate,
  withYear,
  yearRows,
} from './calendar';
import { Cell } from './Cell';
import { DayGrid } from './DayGrid';

export type DateEntryProps = {
  visible: boolean;
  /**
   * A text counts by its leading YYYY-MM-DD; one that toDate cannot read is treated as no choice.
   */
  value?: DateValue;
  /**
   * A missing limit falls back to 1 January 1900 or 31 December 2100.
   */
  minimumDate?: Date;
  maximumDate?: Date;
  /** The picked day, at noon. */
  onChange: (date: Date) => void;
  /**
   * Called right after onChange, and also handed to the sheet as its own onClose.
   */
  onClose: () => void;
  accent?: string;
  label?: string;
  /** The year to show first while none is chosen. */
  focusYear?: number;
  /** In the page, instead of a sheet. */
  embedded?: boolean;
};

/** The calendar: a year, a month, a day. */
export function DateEntry({ visible, label, embedded, ...steps }: DateEntryProps) {
  // Hiding the embedded panel unmounts Steps and drops its state, so the next showing opens afresh
  // from `value`.
  if (embedded) {
    return visible ? (
      <View style={styles.panel}>
        <Steps {...steps} />
      </View>
    ) : null;
  }
  return (
    <AppSheet
      visible={visible}
      title={label || 'Дата'}
      backgroundColor={C.bg2}
      contentPan={false}
      onClose={steps.onClose}
    >
      <View style={styles.sheet}>
        <Steps {...steps} />
      </View>
    </AppSheet>
  );
}

/**
 * Being a Record, it does not compile if a PickerStep is added without a caption.
 */
const CAPTIONS: Record<PickerStep, string> = {
  year: 'Выберите год',
  month: 'Выберите месяц',
  day: 'Выберите день',
};

type StepsProps = Omit<DateEntryProps, 'visible' | 'label' | 'embedded'>;

function Steps({
  value,
  minimumDate,
  maximumDate,
  onChange,
  onClose,
  accent = C.acc,
  focusYear,
}: StepsProps) {
  const range: DayRange = { minimum: minimumDate ?? FIRST_DAY, maximum: maximumDate ?? LAST_DAY };
  const chosen = toDate(value);
  // The initialiser runs only on mount. A later `value` or limit changes the highlight and the
  // open cells, but not the page in view.
  const [state, setState] = useState(() => openingAt(chosen, range, new Date()));
  const { year, month, step } = state;
  // Year and month stay as they are, so a step back loses nothing until another year or month is
  // pressed.
  const go = (next: PickerStep) => setState((now) => ({ ...now, step: next }));
  // The day crumb shows a number only while the chosen date lies in the month in view: with 5
  // January 2027 chosen it reads 5, and turns to its empty text on paging to February. Without a
  // date the left side is undefined, which does not equal even a null year.
  const inView = chosen?.getFullYear() === year && chosen?.getMonth() === month;

  // The key on the stage remounts it when the step changes, which is what plays the fade again.
  // Paging between months stays on the same step, so it does not fade.
  return (
    <>
      <View style={styles.crumbs}>
        <Crumb text={year} empty="Год" on={step === 'year'} accent={accent} onPress={() => go('year')} />
        <Crumb
          text={month === null ? null : MONTHS_NOM[month]}
          empty="Месяц"
          on={step === 'month'}
          disabled={year === null}
          accent={accent}
          onPress={() => go('month')}
        />
        <Crumb
          text={inView ? chosen?.getDate() : null}
          empty="День"
          on={step === 'day'}
          disabled={month === null}
          accent={accent}
          onPress={() => go('day')}
        />
      </View>
      <Text style={styles.caption}>{CAPTIONS[step]}</Text>
      <Animated.View key={step} entering={FadeIn.duration(160)} style={styles.stage}>
        {step === 'year' ? (
          <YearList
            range={range}
            chosen={year}
            focusYear={focusYear}
            accent={accent}
            onYear={(next) => setState((now) => withYear(now, next, range))}
          />
        ) : null}
        {step === 'month' && year !== null ? (
          <View style={styles.months}>
            {MONTHS_NOM.map((name, i) => (
              <Cell
                key={name}
                label={`${name} ${year}`}
                text={name}
                accent={accent}
                selected={i === month}
                disabled={!monthOk(range, year, i)}
                style={styles.month}
                onPress={() => setState({ year, month: i, step: 'day' })}
              />
            ))}
          </View>
        ) : null}
        {step === 'day' && year !== null && month !== null ? (
          <DayGrid
            year={year}
            month={month}
            range={range}
            chosen={chosen}
            accent={accent}
            onMonth={(toYear, toMonth) => setState({ year: toYear, month: toMonth, step: 'day' })}
            onDay={(day) => {
              // Year and month are those in view, not those of the old value. The date goes out
              // before the close, so the caller has it by the time it hides the picker.
              onChange(noonOf(year, month, day));
              onClose();
            }}
          />
        ) : null}
      </Animated.View>
    </>
  );
}

type CrumbProps = {
  /**
   * Null and undefined both mean that nothing is chosen, and `empty` is shown instead.
   */
  text: string | number | null | undefined;
  empty: string;
  on: boolean;
  disabled?: boolean;
  accent: string;
  onPress: () => void;
};

/** One step of the three: what is chosen there, and the way back to it. */
function Crumb({ text, empty, on, disabled = false, accent, onPress }: CrumbProps) {
  // The first match wins: a closed step, then the step in view, then an empty one, then a chosen
  // one.
  const color = disabled ? C.mu3 : on ? readable(accent) : text == null ? C.mu2 : C.text;
  return (
    <Pressable
      role="button"
      aria-selected={on}
      aria-disabled={disabled}
      disabled={disabled}
      style={[styles.crumb, on && { backgroundColor: accent + '18', borderColor: accent + '66' }]}
      onPress={onPress}
    >
      <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={[T.text.h2, { color }]}>
        {text ?? empty}
      </Text>
    </Pressable>
  );
}

/**
 * The scroll offset is counted in rows of this height, so the rows must have exactly it. The cells
 * are 2 lower, which leaves a gap between rows.
 */
const YEAR_ROW = 42;

type YearListProps = {
  range: DayRange;
  chosen: number | null;
  focusYear?: number;
  accent: string;
  onYear: (year: number) => void;
};

/**
 * Opens with two rows above the year in focus. With years from 2026 down to 1920 and 1996 in
 * focus, that year is in row 7, so row 5 goes to the top, at 5 * 42 = 210. The scroll is made from
 * onLayout, when the list has its size, and is repeated if its layout changes.
 */
function YearList({ range, chosen, focusYear, accent, onYear }: YearListProps) {
  const thisYear = new Date().getFullYear();
  const list = useRef<ScrollView>(null);
  const rows = yearRows(range);
  // A focus before the range is raised to its first year. One after the range is in no row, and
  // the list then starts at the newest year.
  const focus = chosen ?? Math.max(range.minimum.getFullYear(), focusYear ?? thisYear);
  return (
    <ScrollView
      ref={list}
      nestedScrollEnabled
      showsVerticalScrollIndicator={false}
      onLayout={() => list.current?.scrollTo({ y: firstYearRow(rows, focus) * YEAR_ROW, animated: false })}
    >
      {rows.map((row) => (
        <View key={row[0]} style={styles.years}>
          {row.map((year) => (
            <Cell
              key={year}
              label={`${year} год`}
              text={String(year)}
              accent={accent}
              selected={year === chosen}
              current={year === thisYear}
              style={styles.year}
              onPress={() => onYear(year)}
            />
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

/**
 * The stage has one height for the three steps, so what lies below does not jump. Twelve months,
 * three to a row, take 4 * 52 = 208 of its 286; the years scroll inside it.
 */
const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 18, paddingBottom: 8 },
  panel: {
    marginTop: 8,
    padding: 12,
    borderRadius: 16,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: ink(0.07),
    backgroundColor: C.bg2,
  },
  crumbs: { flexDirection: 'row', gap: 8 },
  crumb: {
    flex: 1,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
  },
  caption: { ...T.text.label, color: C.mu, marginTop: 12, marginBottom: 8 },
  stage: { height: 286 },
  years: { flexDirection: 'row', height: YEAR_ROW },
  year: { width: '25%', height: YEAR_ROW - 2 },
  months: { flexDirection: 'row', flexWrap: 'wrap' },
  month: { width: '33.3333%', height: 52 },
});
