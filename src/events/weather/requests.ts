/*
 * Builds the paths of the weather requests and sends them with a time limit. `dayPath` picks the
 * source by how far off the day is, `batchPath` asks for many places at once, and `askWeather`
 * brings either kind of answer to a list.
 */
import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';

import { FORECAST_DAYS, type WeatherAnswer } from './day';

export type PlaceDay = { lat: number; lng: number; date: string };

const PATIENCE_MS = 6000;
const DAILY = 'daily=temperature_2m_max,temperature_2m_min,precipitation_sum,weathercode,windspeed_10m_max';
const HOURLY =
  'hourly=temperature_2m,precipitation_probability,windspeed_10m,windgusts_10m,weathercode,apparent_temperature';
/**
 * Has the mean wind and no weather code; `readDay` falls back to that mean and derives a code from
 * the precipitation.
 */
const CLIMATE = 'daily=temperature_2m_max,temperature_2m_min,precipitation_sum,windspeed_10m_mean';

/** For all the places, from the earliest of their days to the latest. */
function pathOf(source: string, places: PlaceDay[], fields: string): string {
  const all = (axis: 'lat' | 'lng') => places.map((place) => apiPath`${place[axis]}`).join(',');
  // Needs at least one place. Dates written YYYY-MM-DD sort by time as plain text.
  const dates = places.map(({ date }) => date).sort();
  const days = apiPath`start_date=${dates[0]!}&end_date=${dates.at(-1)!}`;
  const model = source === 'climate' ? 'models=EC_Earth3P_HR' : 'timezone=auto';
  return `/weather/${source}?latitude=${all('lat')}&longitude=${all('lng')}&${fields}&windspeed_unit=ms&${model}&${days}`;
}

export const batchPath = (places: PlaceDay[]): string => pathOf('forecast', places, DAILY);

/**
 * -1 goes to the archive, 0 to 16 to the forecast, 17 to the climate. `hourly` matters for the
 * forecast only.
 */
export function dayPath(place: PlaceDay, daysAhead: number, hourly: boolean): string {
  if (daysAhead < 0) return pathOf('archive', [place], DAILY);
  if (daysAhead > FORECAST_DAYS) return pathOf('climate', [place], CLIMATE);
  return pathOf('forecast', [place], hourly ? `${DAILY}&${HOURLY}` : DAILY);
}

/** Ends the wait when the signal says so. The work itself goes on. */
export const unlessAborted = <T>(work: Promise<T>, signal?: AbortSignal): Promise<T> =>
  new Promise((resolve, reject) => {
    const abort = () => reject(new Error('aborted'));
    // A signal that has already fired sends no further event, so it is checked by hand.
    if (signal?.aborted) abort();
    signal?.addEventListener('abort', abort);
    // Without the removal, a long-lived signal would gather a listener from each call.
    void work.then(resolve, reject).finally(() => signal?.removeEventListener('abort', abort));
  });

/** An answer for each place. */
export async function askWeather(path: string, signal?: AbortSignal): Promise<(WeatherAnswer | null)[]> {
  if (signal?.aborted) throw new Error('aborted');
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('weather timeout')), PATIENCE_MS);
  });
  const answer = api.get<WeatherAnswer | WeatherAnswer[] | null>(path);
  try {
    // One place may be answered by a bare object or null, several by an array; `flat` makes a list
    // of each.
    return [await unlessAborted(Promise.race([answer, late]), signal)].flat();
  } finally {
    clearTimeout(timer);
  }
}
