/*
 * Lays out the weather of all the event's days as tiles, with notes on stale data and on rain
 * below them. A day marked `far` gets only the date from which a forecast will exist, and has no
 * say in either note.
 */
import { StyleSheet, Text } from 'react-native';

import { fmtDayMonth } from '@/core/time/civilDay';
import { formatDate } from '@/core/time/dates';
import { Panel, Row } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Section } from '../page/Section';
import { forecastFrom } from './day';
import { WeatherIcon } from './DayWeather';
import { type EventWeatherDay, RACE_DAY_COLOR } from './eventDays';

/**
 * Must be exceeded: 5 mm on a day gives no note, 5.1 does.
 */
const HEAVY_RAIN_MM = 5;

export function WeatherBlock({ days }: { days: EventWeatherDay[] | null | undefined }) {
  // Without days the section's title is left out too.
  if (!days?.length) return null;
  const forecasts = days.filter(({ far }) => !far);
  // Days without `staleAt` turn into empty arrays and drop out. The note names the oldest of the
  // saved times, and needs the length check because the minimum of nothing is Infinity.
  const savedAt = forecasts.flatMap(({ staleAt }) => staleAt ?? []);
  return (
    <Section title="Погода">
      <Row wrap style={styles.tiles}>
        {days.map(({ key, date, far, code, tempMax, tempMin, precipitation }) => (
          <Panel key={key} gap={4} style={[styles.tile, key === 'day1' && styles.main]}>
            <Txt kind="caption" color={key === 'day1' ? RACE_DAY_COLOR : C.mu} lines={1}>
              {fmtDayMonth(date)}
            </Txt>
            {far ? (
              <Txt kind="note" center>
                прогноз {forecastFrom(date)}
              </Txt>
            ) : (
              <>
                <WeatherIcon code={code} size={26} />
                <Txt kind="h2">
                  {tempMax}°<Text style={styles.night}> / {tempMin}°</Text>
                </Txt>
                {precipitation > 0 ? (
                  <Txt kind="caption" color={HUE.blue}>
                    {String(precipitation).replace('.', ',')} мм
                  </Txt>
                ) : null}
              </>
            )}
          </Panel>
        ))}
      </Row>
      {savedAt.length > 0 ? (
        <Note icon="cloud-offline-outline" color={C.mu}>
          Свежий прогноз получить не удалось — показан сохранённый от{' '}
          {formatDate(Math.min(...savedAt), { day: 'numeric', month: 'long' })}
        </Note>
      ) : null}
      {forecasts.some(({ precipitation }) => precipitation > HEAVY_RAIN_MM) ? (
        <Note icon="rainy">Ожидаются осадки — возможны изменения условий трассы</Note>
      ) : null}
    </Section>
  );
}

/**
 * The suffixes are alpha in hex, about 8 and 27 per cent, so `RACE_DAY_COLOR` must keep to six
 * digits.
 */
const styles = StyleSheet.create({
  tiles: { alignItems: 'stretch' },
  tile: { flexGrow: 1, flexBasis: 96, alignItems: 'center', padding: 10 },
  main: { backgroundColor: RACE_DAY_COLOR + '14', borderColor: RACE_DAY_COLOR + '44' },
  night: { fontSize: 12, color: C.mu2 },
});
