/*
 * Turns carousel events into short card texts and into the points that forecasts are asked for.
 * Days are calendar days in the event's own zone, so the countdown and the forecast agree on when
 * it starts.
 */
import { listOf } from '@/core/api/record';
import { plural } from '@/core/text/numbers';
import { dayDiff } from '@/core/time/civilDay';
import { dateInZone, todayInZone } from '@/core/time/zones';
import { tzOfPlace } from '@/events/dates';
import { type WeatherPoint } from '@/events/weather/weather';

import { type Carousel, type CarouselEvent } from '../records';

const MOST_FORECASTS = 8;

/** 1050 is "1,1К". */
export const fmtNum = (n: number | null | undefined): string =>
  (n ?? 0) < 1000 ? String(n ?? 0) : `${String(Math.round(n! / 100) / 10).replace('.', ',')}К`;

export const membersWord = (n: number | null | undefined): string =>
  plural(n ?? 0, 'райдер', 'райдера', 'райдеров');

/** Its first day, where it takes place. */
export const startDayOf = (event: CarouselEvent): string | null =>
  dateInZone(event.startDate, tzOfPlace(event));

/** By the same calendar: a ride of this evening is not tomorrow's. */
export function countdown(event: CarouselEvent, now = Date.now()): { text: string; isSoon: boolean } {
  // With a place at UTC+5, a start at 15:00Z on June 20 is already today at 19:00Z on June 19. An
  // earlier start day also reads as today.
  const days = dayDiff(startDayOf(event) ?? '', todayInZone(tzOfPlace(event), now));
  return { text: days <= 0 ? 'СЕГОДНЯ' : days === 1 ? 'ЗАВТРА' : `ЧЕРЕЗ ${days} ДН`, isSoon: days <= 3 };
}

export const forecastPoints = ({ kind, items }: Carousel): WeatherPoint[] =>
  (kind === 'EVENTS' ? listOf(items) : [])
    .flatMap((event) => {
      const { id: key, lat, lng } = event;
      const date = startDayOf(event);
      // A coordinate of 0 counts as missing. The limit applies after such events are dropped.
      return lat && lng && date ? { key, lat, lng, date } : [];
    })
    .slice(0, MOST_FORECASTS);
