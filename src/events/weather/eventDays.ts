/*
 * Works out which calendar days of an event need weather, finds its place and loads a forecast for
 * each day. `loadEventWeather` settles the place first, since without one there is nothing to ask,
 * and then asks for all the days at once. Days without an answer are dropped and the others keep
 * their order.
 */
import { addDays } from '@/core/time/civilDay';
import { dateInZone } from '@/core/time/zones';
import { type LatLng } from '@/geo/distance';
import { GEOCODER_URL } from '@/settings';
import { C, tone } from '@/ui/theme';

import { tzOf } from '../dates';
import { type EventRecord } from '../records/event';
import { type WeatherDay } from './day';
import { getDayWeather } from './weather';

/**
 * The qualification comes on top of these.
 */
const MOST_DAYS = 10;
const GEOCODER_MS = 5000;
export const RACE_DAY_COLOR = tone('#ff7a45', '#bb4b1e');

/** `key` is "qual", or "day1" to "day10". */
type EventDay = { key: string; label: string; color: string; date: string };
/**
 * `windspeed` repeats `wind` under the name that the forecast sheet reads.
 */
export type EventWeatherDay = WeatherDay & EventDay & { windspeed: number };

/** The day whose forecast is open. */
export type ForecastDay = { role: string; dateISO: string; weather?: EventWeatherDay | null };

export function weatherDaysOf(event: EventRecord): EventDay[] {
  const zone = tzOf(event);
  const start = dateInZone(event.startDate, zone);
  if (!start) return [];
  // Absent, 0 or unreadable becomes 1, and 14 becomes 10.
  const count = Math.min(MOST_DAYS, Math.max(1, Number(event.durationDays) || 1));
  const dates = Array.from({ length: count }, (_, i) => addDays(start, i));
  if (event.type === 'TOUR' && count > 1)
    return dates.map((date, i) => ({
      key: `day${i + 1}`,
      label: `ДЕНЬ ${i + 1}`,
      color: i ? C.mu : C.pur,
      date,
    }));

  const end = dateInZone(event.endDate, zone);
  // With a duration of one day, a different end date adds just that date as the second day.
  if (count === 1 && end && end !== start) dates.push(end);
  const days = dates.map((date, i) => ({
    key: `day${i + 1}`,
    date,
    ...(i ? { label: `${i + 1} ДЕНЬ`, color: C.gold } : { label: 'ГОНКА', color: RACE_DAY_COLOR }),
  }));
  const qualification = event.hasQualification && event.qualificationDate?.slice(0, 10);
  return qualification ? [{ key: 'qual', label: 'КВАЛ', color: C.pur, date: qualification }, ...days] : days;
}

/**
 * The event's own coordinates spare the request. Otherwise the city is looked up, which may
 * reject; the caller turns that into null.
 */
async function placeOf({ locationLat, locationLng, city }: EventRecord): Promise<LatLng | null> {
  if (locationLat && locationLng) return { lat: locationLat, lng: locationLng };
  if (!city) return null;
  const request = new AbortController();
  // Runs until the body is read, so a reply that stalls halfway is cut off too.
  const timer = setTimeout(() => request.abort(), GEOCODER_MS);
  try {
    // eslint-disable-next-line no-restricted-globals -- somebody else’s service: it must not get the rider’s token
    const reply = await fetch(
      `${GEOCODER_URL}/search?q=${encodeURIComponent(`${city}, Russia`)}&format=json&limit=1`,
      { headers: { 'User-Agent': 'OstraVelund/1.0' }, signal: request.signal },
    );
    const [found] = (await reply.json()) as { lat: string; lon: string }[];
    return found ? { lat: Number(found.lat), lng: Number(found.lon) } : null;
  } finally {
    clearTimeout(timer);
  }
}

/** The days of which the weather can be had. Never rejects. */
export async function loadEventWeather(event: EventRecord): Promise<EventWeatherDay[]> {
  const place = await placeOf(event).catch(() => null);
  if (!place) return [];
  const days = await Promise.all(
    weatherDaysOf(event).map(async (day) => {
      const weather = await getDayWeather({ ...place, date: day.date, hourly: true });
      // `day` is spread last, so its `date` wins over the one in the answer.
      return weather ? [{ ...weather, ...day, windspeed: weather.wind }] : [];
    }),
  );
  return days.flat();
}
