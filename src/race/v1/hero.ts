/*
 * Turns a race's days and location into values ready to be drawn. Each day becomes a card that
 * finds its forecast by key, and the location becomes one line of text.
 */
import { MONTHS_GEN } from '@/core/time/names';
import { type EventRecord } from '@/events/records/event';
import { type EventDayCard } from '@/events/weather/DayCards';
import { type EventWeatherDay } from '@/events/weather/eventDays';
import { C, tone } from '@/ui/theme';

import { type RaceDays } from '../rules/days';

// When and where a race is, as the top of its page says it.

const MAIN_DAY_COLOR = tone('#ff7a45', '#bb4b1e');

export function dayCards(days: RaceDays, weather: readonly EventWeatherDay[] | null): EventDayCard[] {
  // Expects a bare YYYY-MM-DD: everything after position 8 is read as the day, so "07" gives "7",
  // and month "06" picks index 5. The key must equal the forecast's, or the card has no weather.
  const card = (key: string, dateISO: string, role: string, color: string, time?: string | null) => ({
    key,
    dateISO,
    role,
    color,
    time,
    tint: color + '1f',
    dd: String(Number(dateISO.slice(8))),
    mon: MONTHS_GEN[Number(dateISO.slice(5, 7)) - 1] ?? '',
    weather: weather?.find((day) => day.key === key),
  });
  const { qualification: qual, dates, startTime } = days;
  // Later days count from i = 0, hence the + 2: the second date gets the key day2.
  const [first, ...later] = dates;
  return [
    ...(qual ? [card('qual', qual.date, 'Квалификация', C.pur, qual.hours && `Заезды ${qual.hours}`)] : []),
    card('day1', first, 'Основной день гонки', MAIN_DAY_COLOR, startTime && `Старт ${startTime}`),
    ...later.map((date, i) => card(`day${i + 2}`, date, `${i + 2}-й день гонки`, C.gold)),
  ];
}

export function locationLine({ city, address, locationLat, locationLng }: EventRecord): string {
  // A missing coordinate becomes an empty array, which flatMap drops. The point is used only when
  // there is no address.
  const point = [locationLat, locationLng].flatMap((degrees) => degrees?.toFixed(4) ?? []).join(',');
  return [city, address ? address.split(' | ')[0] : locationLat != null && point].filter(Boolean).join(', ');
}
