import { listOf } from '@/core/api/record';
import { plural } from '@/core/text/numbers';
import { dateInZone } from '@/core/time/zones';
import { tzOfPlace } from '@/events/dates';
import { type WeatherPoint } from '@/events/weather/weather';

import { type Carousel, type CarouselEvent } from '../records';

const DAY_MS = 86_400_000;
const MOST_FORECASTS = 8;

/** 1050 is "1,1К". */
export const fmtNum = (n: number | null | undefined): string =>
  (n ?? 0) < 1000 ? String(n ?? 0) : `${String(Math.round(n! / 100) / 10).replace('.', ',')}К`;

export const membersWord = (n: number | null | undefined): string =>
  plural(n ?? 0, 'райдер', 'райдера', 'райдеров');

export function startOf({ startDate }: CarouselEvent): Date | null {
  const start = new Date(startDate || NaN);
  return Number.isNaN(start.getTime()) ? null : start;
}

/** By periods of 24 hours, not by the calendar: in twelve hours is tomorrow. */
export function countdown(start: Date, now = Date.now()): { text: string; isSoon: boolean } {
  const days = Math.ceil((start.getTime() - now) / DAY_MS);
  return { text: days <= 0 ? 'СЕГОДНЯ' : days === 1 ? 'ЗАВТРА' : `ЧЕРЕЗ ${days} ДН`, isSoon: days <= 3 };
}

/** Its first day, where it takes place. */
export const startDayOf = (event: CarouselEvent): string | null =>
  dateInZone(event.startDate, tzOfPlace(event));

export const forecastPoints = ({ kind, items }: Carousel): WeatherPoint[] =>
  (kind === 'EVENTS' ? listOf(items) : [])
    .flatMap((event) => {
      const { id: key, lat, lng } = event;
      const date = startDayOf(event);
      return lat && lng && date ? { key, lat, lng, date } : [];
    })
    .slice(0, MOST_FORECASTS);
