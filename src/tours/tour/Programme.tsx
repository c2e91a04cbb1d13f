/*
 * Renders the tour's day-by-day programme as an accordion in which at most one day is open. The
 * parent holds the open index and passes each row its own flag and toggle, while the row derives
 * its date, weather and room from its position in the programme. That position is thus the link
 * between the programme, the calendar and the rooming, and reordering the array moves every date
 * with it. A row can be opened only when it has something the closed header doesn't show.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';

import { dotted } from '@/core/text/names';
import { addDays } from '@/core/time/civilDay';
import { dayKindOf } from '@/events/dayKinds';
import { roomForNight } from '@/events/page/rooms';
import { Section } from '@/events/page/Section';
import { WeatherIcon } from '@/events/weather/DayWeather';
import { RACE_DAY_COLOR } from '@/events/weather/eventDays';
import { Button } from '@/ui/controls/Button';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayNumber } from '../page/meeting';
import { daysText, weekdayOf } from './days';
import { TOUR_ACCENT, type TourProps } from './tour';

type DayProps = TourProps & { i: number; open: boolean; onToggle: () => void };

function ProgrammeDay({ ctx, tour, i, open, onToggle }: DayProps) {
  // The non-null assertion relies on `i` coming from the map over this same array in Programme.
  // What is left in `day` is used just for its kind.
  const { title, start, km, description, ...day } = tour.programme[i]!;
  const kind = dayKindOf(day.kind);
  // The calendar date is counted from the tour's start: with a start on 10 July, index 2 falls on
  // 12 July.
  const dateISO = addDays(tour.start, i);
  const name = `День ${i + 1}`;
  const isToday = tour.running && i === tour.dayIndex;
  // In a running tour with `dayIndex` 2, days 0 and 1 are past and day 2 is today. Before the
  // start neither flag is set, and after the finish every day is past.
  const isPast = tour.finished || (tour.running && i < tour.dayIndex);
  // A finished tour shows no forecast. A forecast marked `far` is passed over, so the day then
  // looks the same as one with no forecast at all.
  const weather = tour.finished ? null : ctx.weather?.find(({ date, far }) => date === dateISO && !far);
  // The last day has no night after it: a programme of four days asks for nights 0, 1 and 2 only.
  const room = i < tour.programme.length - 1 ? roomForNight(ctx.event.viewer?.rooming, i) : null;
  const distance = km && `${km} км`;
  // Start and distance count as extra only when there is a kind. Without one the header already
  // prints them in place of the pill, and opening the row would reveal nothing new.
  const hasMore = Boolean((kind && (start || km)) || description || room || weather);
  // Today's date cell is filled with the accent colour, so its text switches to the background
  // colour to stay legible.
  const ink = isToday ? C.bg : C.text;
  return (
    <View style={[i > 0 && styles.divided, isPast && !open && styles.past]}>
      <MaybeButton
        aria-expanded={open}
        aria-label={[isToday ? `${name}, сегодня` : name, title, kind?.label].filter(Boolean).join('. ')}
        onPress={hasMore && onToggle}
        style={styles.head}
      >
        <Column gap={0} style={[styles.date, isToday && { backgroundColor: TOUR_ACCENT }]}>
          <Txt kind="micro" color={isToday ? ink : C.mu2} maxFontSizeMultiplier={1.2}>
            {isToday ? 'СЕГ' : weekdayOf(dateISO)}
          </Txt>
          <Oswald size={17} color={ink}>
            {dayNumber(dateISO)}
          </Oswald>
        </Column>
        <Column grow gap={4} style={styles.start}>
          <Txt kind="h2">{title || name}</Txt>
          {kind ? (
            <Pill
              small
              label={kind.label.toUpperCase()}
              color={kind.race ? RACE_DAY_COLOR : kind.ride ? TOUR_ACCENT : C.mu}
            />
          ) : (
            <Txt kind="note">{dotted(start && `старт ${start}`, distance) || `день ${i + 1}`}</Txt>
          )}
        </Column>
        {weather ? (
          <Row gap={4}>
            <WeatherIcon code={weather.code} size={18} />
            <Txt weight="700">{weather.tempMax}°</Txt>
          </Row>
        ) : null}
        {hasMore ? <Icon name={open ? 'chevron-up' : 'chevron-down'} size={16} color={C.mu2} /> : null}
      </MaybeButton>
      {open && hasMore ? (
        <Animated.View entering={FadeIn.duration(180)} style={styles.body}>
          {kind && (start || km) ? (
            <Txt weight="700">{dotted(start && `Старт в ${start}`, distance)}</Txt>
          ) : null}
          {description ? <Txt color={C.mu}>{description}</Txt> : null}
          {room ? (
            <Txt kind="note">{`Ваш номер: ${room.stay ? `${room.stay}, ` : ''}${room.room?.toLowerCase() ?? ''}`}</Txt>
          ) : null}
          {weather ? (
            <Button
              small
              look="link"
              color={TOUR_ACCENT}
              label="Прогноз по часам ›"
              onPress={() => ctx.setForecastDay({ role: name, dateISO, weather })}
            />
          ) : null}
        </Animated.View>
      ) : null}
    </View>
  );
}

export function Programme(props: TourProps) {
  // `chosen` has three states: undefined before any tap, null once the open day has been closed by
  // hand, and a number for a chosen day. Merging undefined with null would make today spring open
  // again after the rider closes it.
  const { programme, running, dayIndex, days, ridingDays } = props.tour;
  /** Until the first tap, today. */
  const [chosen, setChosen] = useState<number | null>();
  // This return has to stay below `useState`, because hooks must run in the same order on every
  // render.
  if (programme.length === 0) return null;
  // On a running tour at `dayIndex` 2 with no tap yet, day 2 is open. When the tour isn't running,
  // nothing is open until a tap.
  const open = chosen === undefined && running ? dayIndex : chosen;
  const length = daysText(days) + (ridingDays > 0 ? `, ${daysText(ridingDays)} катания` : '');
  return (
    <Section title="Программа" hint={running ? `день ${dayIndex + 1} из ${days}` : length}>
      <Panel flush>
        {programme.map((_, i) => (
          <ProgrammeDay
            key={i}
            {...props}
            i={i}
            open={open === i}
            onToggle={() => setChosen(open === i ? null : i)}
          />
        ))}
      </Panel>
    </Section>
  );
}

const styles = StyleSheet.create({
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  past: { opacity: 0.55 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
  date: {
    minWidth: 44,
    alignItems: 'center',
    paddingVertical: 5,
    borderRadius: T.radius.md,
    backgroundColor: C.bg3,
  },
  start: { alignItems: 'flex-start' },
  body: { alignItems: 'flex-start', gap: 6, paddingLeft: 68, paddingRight: 14, paddingBottom: 12 },
});
