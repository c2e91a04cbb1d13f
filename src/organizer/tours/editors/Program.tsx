/*
 * Edits the day-by-day programme of a tour as a column of cards, of which at most one is unfolded.
 * The days come from `programOf(form)` on each render, so their number follows the form's `days`
 * text. A field in the unfolded card hands its change to `set`, which names the day by its
 * position and sends it through `edit` and `withDay` into the form. The cards hold no copy of the
 * data: what is local is just which day is open. The start date and the number of days are not
 * changed here; a press on the top row calls `onEditDates` for that.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { digitsOnly } from '@/core/text/numbers';
import { addDays } from '@/core/time/civilDay';
import { MONTHS_SHORT_UP, WD_UP_SUN0 } from '@/core/time/names';
import { useSmoothLayout } from '@/events/calendar/motion';
import { DAY_KIND, dayKindOf } from '@/events/dayKinds';
import { type TourProgramDay } from '@/events/records/tour';
import { dayWord } from '@/events/vocabulary';
import { HALF } from '@/organizer/create/fields';
import { Pressable } from '@/platform/screen/Pressable';
import { Chips, fk, GrowInput, Row2, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, tick } from '../frame/look';
import { type EditorProps, programOf, startTime, withDay } from './form';

export function Program({ form, edit, onEditDates }: EditorProps & { onEditDates: () => void }) {
  // Has at least one entry, as `daysOf` goes no lower than 1. If the tour gets shorter than the
  // open position, no card matches `open` and they are all folded.
  const days = programOf(form);
  // Starts at the first day without a title: titles "A", "B", "" give 2. When each day has one,
  // `findIndex` gives -1 and `Math.max` turns it into 0. The function runs on mount alone, so
  // typing a title does not make the open card jump to the next day. Null means that all are
  // folded.
  const [open, setOpen] = useState<number | null>(() =>
    Math.max(
      0,
      days.findIndex(({ title }) => !title),
    ),
  );
  const smooth = useSmoothLayout();
  const toggle = (at: number) => {
    tick();
    smooth();
    // A press on the open day folds it, and a press on another one moves the single `open` index
    // there, which folds the former.
    setOpen(at === open ? null : at);
  };
  // Days have no id, so position serves as the key and as the target of `withDay`. The change is a
  // function of `now`, so it is laid over the form as it stands when applied, not over the one
  // this render saw.
  return (
    <View>
      <Pressable role="button" onPress={onEditDates} style={styles.dates}>
        <Icon name="calendar-outline" size={16} color={ACC} />
        <Txt kind="note" color={C.mu} grow>
          {days.length} {dayWord(days.length)} — по дате начала и числу дней
        </Txt>
        <Txt kind="bodySm" weight="700" color={ACC}>
          Изменить
        </Txt>
      </Pressable>
      {days.map((day, at) => (
        <Row key={at} gap={10} style={styles.day}>
          <Column gap={0} style={styles.rail}>
            <DateTile firstDay={form.date} at={at} />
            {at < days.length - 1 ? <View style={styles.line} /> : null}
          </Column>
          <Panel flush grow style={[styles.card, at === open && { borderColor: ACC }]}>
            <Pressable
              role="button"
              aria-label={`День ${at + 1}: ${day.title || 'без названия'}`}
              aria-expanded={at === open}
              onPress={() => toggle(at)}
              style={styles.head}
            >
              <Row>
                <Txt kind="h2" grow lines={1} color={day.title ? C.text : C.mu2}>
                  {day.title || 'Название дня'}
                </Txt>
                <Icon name={at === open ? 'chevron-up' : 'chevron-down'} size={16} color={C.mu} />
              </Row>
              {at === open ? null : <DaySummary day={day} />}
            </Pressable>
            {at === open ? (
              <DayFields
                day={day}
                number={at + 1}
                set={(fields) => edit((now) => withDay(now, at, fields))}
              />
            ) : null}
          </Panel>
        </Row>
      ))}
    </View>
  );
}

function DateTile({ firstDay, at }: { firstDay: string; at: number }) {
  // The date stands at midnight UTC, so weekday, day and month must be read with the UTC getters;
  // local ones would show the day before anywhere west of Greenwich. Month ends carry over: 31 May
  // with `at` 1 shows 1 June. Without a start date the tile falls back to the day's number.
  const date = firstDay ? new Date(addDays(firstDay, at)) : null; // 00:00 UTC
  return (
    <Column gap={0} style={styles.tile}>
      {date ? (
        <Txt kind="micro" color={ACC}>
          {WD_UP_SUN0[date.getUTCDay()]}
        </Txt>
      ) : null}
      <Txt kind="h1">{date ? date.getUTCDate() : at + 1}</Txt>
      <Txt kind="micro" color={C.mu}>
        {date ? MONTHS_SHORT_UP[date.getUTCMonth()] : 'ДЕНЬ'}
      </Txt>
    </Column>
  );
}

function DaySummary({ day: { kind, start, km, description } }: { day: TourProgramDay }) {
  const label = dayKindOf(kind)?.label;
  // The `&&` keeps an unfilled value from turning into text such as "старт undefined". For "09:00"
  // and 120 the parts are "старт 09:00" and "120 км".
  const figures = dotted(start && `старт ${start}`, km && `${km} км`);
  return (
    <>
      {label ? (
        <Txt kind="caption" color={ACC}>
          {label}
        </Txt>
      ) : null}
      {figures ? <Txt kind="caption">{figures}</Txt> : null}
      {description ? (
        <Txt kind="note" color={C.mu} lines={2}>
          {description}
        </Txt>
      ) : null}
    </>
  );
}

/**
 * `set` takes just the fields that changed; `withDay` spreads them over the day, so those not
 * named keep their values.
 */
type DayFieldsProps = { day: TourProgramDay; number: number; set: (fields: TourProgramDay) => void };

/**
 * The start time passes through `startTime` at each keystroke, and the distance is cut to four
 * characters, so 12345 becomes 1234.
 */
const DayFields = ({ day, number, set }: DayFieldsProps) => (
  <View style={styles.fields}>
    <TextField
      aria-label={`Название дня ${number}`}
      placeholder="Перевал, долина, свободный день…"
      value={day.title ?? ''}
      onChangeText={(title) => set({ title })}
    />
    <Chips
      items={Object.entries(DAY_KIND).map(([key, { label }]) => ({
        key,
        label,
        spoken: `Тип дня ${number}: ${label}`,
      }))}
      radio
      accent={ACC}
      value={day.kind}
      onChange={(kind) => {
        tick();
        // Choosing the current kind again clears it. The key has to be present with undefined,
        // since leaving it out would keep the old kind when the fields are spread over the day.
        set({ kind: kind === day.kind ? undefined : kind });
      }}
    />
    <Row2>
      <TextField
        aria-label={`Время старта дня ${number}`}
        placeholder="Старт, 09:00"
        keyboardType="numbers-and-punctuation"
        style={HALF}
        value={day.start ?? ''}
        onChangeText={(text) => set({ start: startTime(text) })}
      />
      <TextField
        aria-label={`Километраж дня ${number}`}
        placeholder="Км по маршруту"
        keyboardType="number-pad"
        style={HALF}
        value={String(day.km ?? '')}
        onChangeText={(text) => set({ km: digitsOnly(text).slice(0, 4) })}
      />
    </Row2>
    <GrowInput
      aria-label={`Описание дня ${number}`}
      placeholder="Маршрут, километраж, где обед и ночёвка, во сколько старт"
      minHeight={84}
      style={fk.inp}
      value={day.description ?? ''}
      onChangeText={(description) => set({ description })}
    />
  </View>
);

/**
 * `day` stretches the rail to the full height of its row, the card's bottom margin included, so
 * the flexible `line` reaches the next tile without a gap.
 */
const styles = StyleSheet.create({
  dates: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 6 },
  day: { alignItems: 'stretch' },
  rail: { alignItems: 'center' },
  tile: {
    minWidth: 44,
    alignItems: 'center',
    paddingVertical: 5,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  line: { flex: 1, width: 2, backgroundColor: C.brd2 },
  card: { marginBottom: 10 },
  head: { minHeight: 48, justifyContent: 'center', gap: 3, padding: 12 },
  fields: { paddingHorizontal: 10 },
});
