/*
 * Draws the days of an event as cards with a date badge, a title and, where there is any, the
 * weather. `RaceDayCards` lists them and passes `onPick` through; a pressed card hands its whole
 * day back, which is enough to open the forecast. Cards keep no state of their own.
 */
import { StyleSheet } from 'react-native';

import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DayWeather } from './DayWeather';
import { type ForecastDay } from './eventDays';

/**
 * Extends `ForecastDay`, so a picked card can go to the forecast sheet as it is.
 */
export type EventDayCard = ForecastDay & {
  key: string;
  /** The day of the month, and the month. */
  dd: string;
  mon: string;
  /** The line under the title. */
  time?: string | null;
  color: string;
  /**
   * The badge's background, behind text in `color`.
   */
  tint: string;
};

type DayCardProps = {
  day: EventDayCard;
  onPick: (day: EventDayCard) => void;
  /**
   * Replaces the card's content for screen readers.
   */
  spoken?: string;
  flag?: boolean;
};

/** One day of an event. With a forecast, a press opens it. */
export function DayCard({ day, onPick, spoken, flag = true }: DayCardProps) {
  const { dd, mon, role, time, color, tint, weather } = day;
  // An estimate counts as no forecast. The card then gets neither a press handler nor a chevron,
  // but still shows from when there will be one.
  const hasForecast = Boolean(weather && !weather.far);
  return (
    <MaybeButton
      aria-label={spoken}
      onPress={hasForecast && (() => onPick(day))}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <Column gap={0} style={[styles.badge, { backgroundColor: tint }]}>
        <Oswald size={20} color={color}>
          {dd}
        </Oswald>
        <Txt kind="micro" color={color} lines={1} maxFontSizeMultiplier={1.1}>
          {mon}
        </Txt>
      </Column>
      <Column grow gap={2}>
        <Row gap={5}>
          {flag ? <Icon name="flag" size={12} color={color} /> : null}
          <Txt kind="h2">{role}</Txt>
        </Row>
        {time ? (
          <Txt kind="note" color={C.mu}>
            {time}
          </Txt>
        ) : null}
      </Column>
      {weather ? (
        <Row gap={2} style={styles.weather}>
          <DayWeather weather={weather} stacked />
          {hasForecast ? <Icon name="chevron-forward" size={14} color={C.mu2} /> : null}
        </Row>
      ) : null}
    </MaybeButton>
  );
}

/**
 * Renders nothing for null, undefined or an empty list. Each `key` must be unique among the days.
 */
export const RaceDayCards = ({
  days,
  onPick,
}: { days?: EventDayCard[] | null } & Pick<DayCardProps, 'onPick'>) =>
  days?.length ? (
    <Column>
      {days.map((day) => (
        <DayCard key={day.key} day={day} onPick={onPick} />
      ))}
    </Column>
  ) : null;

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 10,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.75 },
  badge: {
    minWidth: 54,
    alignItems: 'center',
    paddingHorizontal: 4,
    paddingVertical: 6,
    borderRadius: T.radius.md,
  },
  weather: { alignSelf: 'stretch', paddingLeft: 10, borderLeftWidth: 1, borderLeftColor: C.brd },
});
