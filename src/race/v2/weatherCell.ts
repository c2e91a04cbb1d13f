import { fmtTimeZ } from '@/core/time/zones';
import { forecastFrom, type WeatherDay } from '@/events/weather/day';

import { type RaceCalendarItem } from '../rules/calendar';
import { type RaceDays } from '../rules/days';

const LIKELY_RAIN_PCT = 40;

/** Without a `code` there is no forecast yet, and the cell says from when there will be one. */
export type WeatherCell = { code?: number; main: string; low?: string; under: string };

export const hourOf = (weather: WeatherDay, time: string | null) =>
  time ? weather.hourly?.find(({ h }) => Number(h.slice(0, 2)) === Number.parseInt(time, 10)) : undefined;

/** Two items of one day differ only by their hours. */
export function weatherCell(
  { date, at }: Pick<RaceCalendarItem, 'date' | 'at'>,
  weather: WeatherDay,
  { now, zone, today }: Pick<RaceDays, 'now' | 'zone' | 'today'>,
  sharesDay: boolean,
): WeatherCell {
  if (weather.far) return { main: 'прогноз', under: forecastFrom(date) };
  const isToday = date === today;
  const hour = hourOf(weather, isToday ? fmtTimeZ(now, zone) : sharesDay ? at : null);
  if (hour) return { code: hour.code, main: `${hour.temp}°`, under: isToday ? 'сейчас' : `в ${at}` };
  const rain = weather.precipProb ?? 0;
  return {
    code: weather.code,
    main: `${weather.tempMax}°`,
    low: `${weather.tempMin}°`,
    under: rain >= LIKELY_RAIN_PCT ? `осадки ${rain} %` : `ветер ${weather.wind} м/с`,
  };
}
