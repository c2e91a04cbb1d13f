/*
 * Shows a weather code as an icon, and a day's weather as icon and temperatures, in a row or
 * stacked.
 */
import { Text } from 'react-native';

import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { forecastFrom, type WeatherDay } from './day';
import { weatherOf } from './weatherOf';

/**
 * Icon and colour both come from `weatherOf`, the source of the sheet's caption too.
 */
export function WeatherIcon({ code, size = 22 }: { code: number; size?: number }) {
  const { icon, color } = weatherOf(code);
  return <Icon name={icon} size={size} color={color} />;
}

/** The sky, the day's warmth and, smaller, the night's; or from when there will be a forecast. */
export function DayWeather({ weather, stacked }: { weather: WeatherDay; stacked?: boolean }) {
  const Stack = stacked ? Column : Row;
  // `far` is tested first, so the estimated temperatures are not shown as if they were a forecast.
  return weather.far ? (
    <Txt kind="note" center>
      {`прогноз\n${forecastFrom(weather.date)}`}
    </Txt>
  ) : (
    <Stack gap={stacked ? 0 : 6} style={{ alignItems: 'center' }}>
      <WeatherIcon code={weather.code} />
      <Txt kind="h1" lines={1}>
        {weather.tempMax}°<Text style={{ fontSize: 12, color: C.mu2 }}> {weather.tempMin}°</Text>
      </Txt>
    </Stack>
  );
}
