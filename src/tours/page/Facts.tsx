import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { dowName } from '@/core/time/civilDay';
import { type PageProps } from '@/events/context/context';
import { forecastFrom } from '@/events/weather/day';
import { DayWeather } from '@/events/weather/DayWeather';
import { spokenForecast } from '@/events/weather/weatherOf';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Panel } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayNumber, meetingOf, shortMonth } from './meeting';

/** A row of `Fact`s. */
export const Facts = ({ children }: { children: ReactNode }) => (
  <Panel flush style={styles.row}>
    {children}
  </Panel>
);

type FactProps = { value: ReactNode; label: string; spoken?: string; onPress?: () => void };

export const Fact = ({ value, label, spoken, onPress }: FactProps) => (
  <MaybeButton aria-label={spoken} onPress={onPress} style={styles.cell}>
    {typeof value === 'string' ? (
      <Oswald size={value.length > 11 ? 15 : 19} caps lines={1} adjustsFontSizeToFit style={styles.value}>
        {value}
      </Oswald>
    ) : (
      value
    )}
    <Txt kind="note" lines={1} maxFontSizeMultiplier={1.15}>
      {label}
    </Txt>
  </MaybeButton>
);

/** The day, the time and the weather of a one-day event. `name` heads its forecast. */
export function MeetingFacts({ ctx, name }: PageProps & { name: string }) {
  const { day, time } = meetingOf(ctx.event);
  const weather = ctx.weather?.find(({ key }) => key === 'day1');
  return (
    <Facts>
      <Fact value={`${dayNumber(day)} ${shortMonth(day)}`} label={dowName(day)} />
      {time ? <Fact value={time} label="Время сбора" /> : null}
      {weather?.far ? (
        <Fact value={forecastFrom(day)} label="Прогноз" />
      ) : weather ? (
        <Fact
          value={<DayWeather weather={weather} />}
          label="Прогноз ›"
          spoken={spokenForecast(weather.tempMax)}
          onPress={() => ctx.setForecastDay({ role: name, dateISO: day, weather })}
        />
      ) : null}
    </Facts>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  // The first cell's line lies outside the panel, which cuts it off.
  cell: {
    flexGrow: 1,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 2,
    marginLeft: -1,
    paddingHorizontal: 8,
    paddingVertical: 12,
    borderLeftWidth: 1,
    borderLeftColor: C.brd,
  },
  value: { lineHeight: 25 },
});
