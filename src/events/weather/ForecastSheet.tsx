/*
 * Shows the full forecast of one day in a sheet that slides up: the sky and temperatures, up to
 * four metrics, and a strip of hours. The owner controls it through `day`, where null means
 * closed, and `onClose` asks the owner to clear it. A day without weather still opens, with a line
 * of text in place of the forecast.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useLastDefined } from '@/core/load/previous';
import { fmtDayMonth } from '@/core/time/civilDay';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type WeatherHour } from './day';
import { WeatherIcon } from './DayWeather';
import { type EventWeatherDay, type ForecastDay } from './eventDays';
import { weatherOf } from './weatherOf';

/**
 * Null leaves the tile out, while 0 is a real value and stays. The loose comparison catches
 * undefined as well.
 */
const FcMetric = ({ label, value, unit }: { label: string; value: number | null; unit: string }) =>
  value == null ? null : (
    <Panel gap={2} style={styles.metric}>
      <Txt kind="micro" color={C.mu2} lines={1} maxFontSizeMultiplier={1.1}>
        {label}
      </Txt>
      <Txt kind="h2" lines={1} maxFontSizeMultiplier={1.2}>
        {value}
        {unit}
      </Txt>
    </Panel>
  );

/**
 * An unknown probability becomes a dash, so that it is not taken for "0%".
 */
const Hour = ({ h, code, temp, wind, prob }: WeatherHour) => (
  <Panel gap={5} style={styles.hour}>
    <Txt kind="note">{h}</Txt>
    <WeatherIcon code={code} />
    <Txt kind="h2">{temp}°</Txt>
    <Txt kind="note">{`${wind} м/с`}</Txt>
    <Txt kind="caption" color={HUE.blue}>
      {prob == null ? '—' : `${prob}%`}
    </Txt>
  </Panel>
);

/**
 * Every second hour is shown: with a full day from 00:00 those are 00:00, 02:00 and so on to
 * 22:00, twelve in all. The metrics, being the highest values of all the hours, may therefore
 * exceed what the strip shows. Without hours the metrics taken from them are null and vanish, and
 * a note replaces the strip.
 */
const Forecast = ({ weather }: { weather: EventWeatherDay }) => (
  <>
    <Row gap={14}>
      <WeatherIcon code={weather.code} size={48} />
      <Column gap={0}>
        <Txt kind="display">
          {weather.tempMax}° / {weather.tempMin}°
        </Txt>
        <Txt color={C.mu}>{weatherOf(weather.code).label}</Txt>
      </Column>
    </Row>
    <Row wrap gap={6}>
      <FcMetric label="Ветер" value={weather.windspeed} unit=" м/с" />
      <FcMetric label="Порывы" value={weather.gust} unit=" м/с" />
      <FcMetric label="Осадки" value={weather.precipProb} unit="%" />
      <FcMetric label="Ощущается" value={weather.feels} unit="°" />
    </Row>
    {weather.hourly?.length ? (
      <>
        <SectionTitle>ПО ЧАСАМ</SectionTitle>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.hours}>
          {weather.hourly.map((hour, i) => (i % 2 ? null : <Hour key={hour.h} {...hour} />))}
        </ScrollView>
        <Txt kind="note">час · иконка · °C · ветер · вероятность осадков</Txt>
      </>
    ) : (
      <Txt kind="note">Почасовой прогноз недоступен для этой даты.</Txt>
    )}
  </>
);

export function ForecastSheet({ day, onClose }: { day: ForecastDay | null; onClose: () => void }) {
  // Null is turned into undefined because the hook keeps the last defined value. Visibility must
  // follow `day`, not `shown`, or the sheet would not close.
  const shown = useLastDefined(day ?? undefined); // it stays while the sheet slides away
  return (
    <AppSheet visible={day !== null} onClose={onClose} scroll maxHeightPct={0.82}>
      <Column gap={12} style={styles.content}>
        <Row>
          <Txt role="heading" kind="h1" lines={1} grow>
            {shown?.role} · {fmtDayMonth(shown?.dateISO)}
          </Txt>
          <IconButton icon="close" label="Закрыть" onPress={onClose} />
        </Row>
        {shown?.weather ? (
          <Forecast weather={shown.weather} />
        ) : (
          <Txt kind="note">Прогноз пока загружается или недоступен.</Txt>
        )}
      </Column>
    </AppSheet>
  );
}

/**
 * Four metrics at 21 per cent take 84 of the width; the rest covers the three gaps and is shared
 * out by `flexGrow`.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, paddingBottom: 8 },
  // Equal, unless a caption needs more.
  metric: {
    flexGrow: 1,
    minWidth: '21%',
    alignItems: 'center',
    paddingHorizontal: 2,
    paddingVertical: 10,
    backgroundColor: C.bg3,
  },
  hours: { gap: 6 },
  hour: {
    minWidth: 62,
    alignItems: 'center',
    paddingHorizontal: 8,
    paddingVertical: 10,
    backgroundColor: C.bg3,
  },
});
