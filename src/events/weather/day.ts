import { type Sent } from '@/core/api/record';
import { addDays, fmtDayMonth } from '@/core/time/civilDay';

/** Degrees Celsius, metres a second, per cent; codes are the WMO's. */
export type WeatherHour = {
  /** HH:MM at the place. */
  h: string;
  temp: number;
  prob: number | null;
  wind: number;
  gust: number;
  code: number;
  feels: number;
};

export type WeatherDay = {
  date: string;
  tempMax: number;
  tempMin: number;
  /** Millimetres. */
  precipitation: number;
  wind: number;
  code: number;
  /** An estimate from the climate: the day lies beyond any forecast. */
  far: boolean;
  /** What the weather was. */
  archive: boolean;
  hourly: WeatherHour[] | null;
  /** The highest of the hours. */
  precipProb: number | null;
  gust: number | null;
  feels: number | null;
  /** Only when the server could not be asked: when this was saved. */
  staleAt?: number;
};

type Columns<Name extends string> = Sent<{ time: string[] } & Record<Name, (number | null)[]>>;

/** The server's answer for one place. */
export type WeatherAnswer = Sent<{
  daily: Columns<
    | 'temperature_2m_max'
    | 'temperature_2m_min'
    | 'precipitation_sum'
    | 'weathercode'
    | 'windspeed_10m_max'
    | 'windspeed_10m_mean'
  >;
  hourly: Columns<
    | 'temperature_2m'
    | 'precipitation_probability'
    | 'windspeed_10m'
    | 'windgusts_10m'
    | 'weathercode'
    | 'apparent_temperature'
  >;
}>;

export const FORECAST_DAYS = 16;

/** For a day that is too far ahead: "с 17 июня". */
export const forecastFrom = (date: string): string => `с ${fmtDayMonth(addDays(date, -FORECAST_DAYS))}`;

/** From now to the noon, in UTC, of a day YYYY-MM-DD. */
export const daysUntil = (date: string, now = Date.now()): number =>
  Math.ceil((Date.parse(`${date}T12:00:00Z`) - now) / 86_400_000) + 0;

// A frost of −0.3° is 0°, not "−0°".
const whole = (value: number | null | undefined) => Math.round(value ?? 0) || 0;

const hoursOf = (hourly: WeatherAnswer['hourly'], date: string): WeatherHour[] =>
  (hourly?.time ?? []).flatMap((time, i) =>
    time.slice(0, 10) === date
      ? {
          h: time.slice(11, 16),
          temp: whole(hourly?.temperature_2m?.[i]),
          prob: hourly?.precipitation_probability?.[i] ?? null,
          wind: whole(hourly?.windspeed_10m?.[i]),
          gust: whole(hourly?.windgusts_10m?.[i]),
          code: hourly?.weathercode?.[i] ?? 0,
          feels: whole(hourly?.apparent_temperature?.[i]),
        }
      : [],
  );

/** The day at that index of an answer, null when it has none there. */
export function readDay(
  answer: WeatherAnswer | null | undefined,
  i: number,
  daysAhead: number,
): WeatherDay | null {
  const daily = answer?.daily;
  const date = daily?.time?.[i];
  if (!daily || !date) return null;
  const hours = hoursOf(answer.hourly, date);
  const highest = (of: (hour: WeatherHour) => number) =>
    hours.length ? whole(Math.max(...hours.map(of))) : null;
  const precipitation = daily.precipitation_sum?.[i] ?? 0;
  return {
    date,
    tempMax: whole(daily.temperature_2m_max?.[i]),
    tempMin: whole(daily.temperature_2m_min?.[i]),
    precipitation,
    wind: whole(daily.windspeed_10m_max?.[i] ?? daily.windspeed_10m_mean?.[i]),
    code: daily.weathercode?.[i] ?? (precipitation >= 5 ? 63 : precipitation >= 1 ? 61 : 2),
    far: daysAhead > FORECAST_DAYS,
    archive: daysAhead < 0,
    hourly: hours.length ? hours : null,
    precipProb: highest(({ prob }) => Math.max(0, prob ?? 0)),
    gust: highest(({ gust }) => Math.max(0, gust)),
    feels: highest(({ feels }) => feels),
  };
}
