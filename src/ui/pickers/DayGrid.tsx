/*
 * Shows one month as whole weeks from Monday and reports a pressed day or a move to the
 * neighbouring month. It keeps no state: the parent passes the month in view and has to pass the
 * new one after onMonth. Days are compared as number keys, so the time of day in the chosen date,
 * in today or in the limits has no effect.
 */
import { StyleSheet, Text, View } from 'react-native';

import { MONTHS_NOM } from '@/core/time/names';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';

import { dayKey, type DayRange, dayOk, monthCells, monthOk, neighbourMonth, WEEKDAYS, ymd } from './calendar';
import { Cell } from './Cell';

type DayGridProps = {
  year: number;
  /**
   * Counts from 0, as in Date: 5 is June.
   */
  month: number;
  range: DayRange;
  chosen: Date | null;
  accent: string;
  onDay: (day: number) => void;
  onMonth: (year: number, month: number) => void;
};

/** One month, to pick a day from. */
export function DayGrid({ year, month, range, chosen, accent, onDay, onMonth }: DayGridProps) {
  // Stays null while nothing is chosen, and so equals no day's key.
  const chosenKey = chosen && dayKey(chosen);
  const today = dayKey(new Date());

  // An arrow is closed when the month it leads to has no open day. With a range from 10 May 2026,
  // the arrow back from May is closed: the highest key tried for April, 20260331, is below
  // 20260410.
  const chevron = (by: -1 | 1) => {
    const next = neighbourMonth(year, month, by);
    const open = monthOk(range, next.year, next.month);
    return (
      <Cell
        label={by < 0 ? 'Предыдущий месяц' : 'Следующий месяц'}
        disabled={!open}
        accent={accent}
        hitSlop={10}
        onPress={() => onMonth(next.year, next.month)}
      >
        <Icon name={by < 0 ? 'chevron-back' : 'chevron-forward'} color={open ? C.text : C.mu3} />
      </Cell>
    );
  };

  // An empty cell still takes its place in the grid, which puts the 1st under its weekday. Weekday
  // indexes above 4 are Saturday and Sunday.
  return (
    <View>
      <View style={styles.head}>
        {chevron(-1)}
        <Text maxFontSizeMultiplier={1.4} style={styles.title}>
          {MONTHS_NOM[month]} {year}
        </Text>
        {chevron(1)}
      </View>
      <View style={styles.week}>
        {WEEKDAYS.map((name, i) => (
          <Text key={name} maxFontSizeMultiplier={1.4} style={[styles.weekday, i > 4 && { color: C.mu }]}>
            {name}
          </Text>
        ))}
      </View>
      <View style={styles.week}>
        {monthCells(year, month).map((day, i) => (
          <View key={i} style={styles.day}>
            {day === null ? null : (
              <Cell
                label={`${day} ${MONTHS_NOM[month]} ${year}`}
                text={String(day)}
                disabled={!dayOk(range, ymd(year, month, day))}
                selected={ymd(year, month, day) === chosenKey}
                current={ymd(year, month, day) === today}
                accent={accent}
                style={styles.whole}
                onPress={() => onDay(day)}
              />
            )}
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Seven widths of 14.2857% add up to just under 100%, so the seventh day does not wrap to the next
 * line.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', height: 32 },
  title: { ...T.text.h2, color: C.text },
  week: { flexDirection: 'row', flexWrap: 'wrap' },
  weekday: { ...T.text.caption, width: '14.2857%', textAlign: 'center', color: C.mu2, paddingBottom: 4 },
  day: { width: '14.2857%', height: 40 },
  whole: { flex: 1 },
});
