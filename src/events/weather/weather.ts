/*
 * Gets the weather of a place and day, alone or for a whole list, from memory if it is under an
 * hour old, else from the network, else from the saved days. A single request enters memory as a
 * promise before it is answered, so callers meanwhile join it; a batch enters its days once they
 * arrive. The saved file is loaded before any day is saved, or its older entries would overwrite
 * newer ones.
 */
import { type Sent } from '@/core/api/record';

import { daysUntil, FORECAST_DAYS, readDay, type WeatherDay } from './day';
import { askWeather, batchPath, dayPath, type PlaceDay, unlessAborted } from './requests';
import { loadSaved, saveDay, savedDay } from './saved';

// Weather is an ornament of its screen, so nothing here rejects: what cannot be had is the saved day, or nothing.

const FRESH_MS = 3_600_000;
const PLACES_A_BATCH = 20;

/** `key` is the caller's own. */
export type WeatherPoint = { key: string } & Sent<PlaceDay>;
/**
 * A null comes from a joined single request that found neither a forecast nor a saved day.
 */
export type WeatherByKey = Record<string, WeatherDay | null>;

const memory = new Map<string, { at: number; day: Promise<WeatherDay | null> }>();

function remembered(key: string) {
  const entry = memory.get(key);
  return entry && Date.now() - entry.at < FRESH_MS ? entry.day : undefined;
}

const placeOf = ({ lat, lng, date }: Sent<PlaceDay>): PlaceDay | null =>
  lat && lng && date ? { lat: Number(lat), lng: Number(lng), date } : null;

/**
 * Places that round to the same three decimals share an entry: 50.0101 and 50.0104 both give
 * 50.010. The last letter keeps a day fetched without hours from answering a call that wants them.
 */
const keyOf = ({ lat, lng, date }: PlaceDay, hourly = false) =>
  `${lat.toFixed(3)},${lng.toFixed(3)}|${date}|${hourly ? 'h' : 'd'}`;

async function fetchDay(key: string, place: PlaceDay, hourly: boolean): Promise<WeatherDay | null> {
  const daysAhead = daysUntil(place.date);
  await loadSaved();
  const day = await askWeather(dayPath(place, daysAhead, hourly))
    .then(([answer]) => readDay(answer, 0, daysAhead))
    .catch(() => null);
  // A failure leaves memory, so the next call asks again instead of getting null for an hour. The
  // awaits above let the caller store the promise first.
  if (day) saveDay(key, day);
  else memory.delete(key);
  return day ?? savedDay(key);
}

type DayWish = Sent<PlaceDay> & { hourly?: boolean; signal?: AbortSignal };

/** Callers share one request: the signal ends this caller's wait, and nobody else's. */
export async function getDayWeather({
  hourly = false,
  signal,
  ...wish
}: DayWish): Promise<WeatherDay | null> {
  const place = placeOf(wish);
  if (!place) return null;
  const key = keyOf(place, hourly);
  let day = remembered(key);
  if (!day) {
    day = fetchDay(key, place, hourly);
    memory.set(key, { at: Date.now(), day });
  }
  return unlessAborted(day, signal).catch(() => loadSaved().then(() => savedDay(key)));
}

async function fetchBatch(places: [key: string, PlaceDay][], signal?: AbortSignal) {
  const fresh = new Map<string, WeatherDay>();
  await loadSaved();
  try {
    // Here the signal goes to the request itself, as nobody else waits on it. Answers are matched
    // to places by position.
    const answers = await askWeather(batchPath(places.map(([, place]) => place)), signal);
    places.forEach(([key, { date }], i) => {
      const day = readDay(answers[i], answers[i]?.daily?.time?.indexOf(date) ?? -1, daysUntil(date));
      if (!day) return;
      fresh.set(key, day);
      memory.set(key, { at: Date.now(), day: Promise.resolve(day) });
      saveDay(key, day);
    });
  } catch {
    // The saved days stand in.
  }
  return fresh;
}

/** The forecasts of a list's places, in one request. Days that no forecast covers are left out. */
export async function getForecastBatch(
  points: readonly (WeatherPoint | null | undefined)[],
  { signal }: { signal?: AbortSignal } = {},
): Promise<WeatherByKey> {
  const found = new Map<string, WeatherDay | null>();
  const queue: [ownKey: string, PlaceDay][] = [];
  for (const point of points) {
    const place = point && placeOf(point);
    if (!place) continue;
    const daysAhead = daysUntil(place.date);
    // Written as a negation so that NaN is turned away too.
    if (!(daysAhead >= 0 && daysAhead <= FORECAST_DAYS)) continue;
    const known = remembered(keyOf(place));
    if (known) found.set(point.key, await known);
    else queue.push([point.key, place]);
  }

  if (queue.length > 0) {
    // Equal places merge before the cut to twenty. The whole queue is then walked, so duplicates
    // get the shared day and places past the cut a saved one.
    const distinct = new Map(queue.map(([, place]) => [keyOf(place), place]));
    const fresh = await fetchBatch([...distinct].slice(0, PLACES_A_BATCH), signal);
    for (const [ownKey, place] of queue) {
      const day = fresh.get(keyOf(place)) ?? savedDay(keyOf(place));
      if (day) found.set(ownKey, day);
    }
  }
  return Object.fromEntries(found);
}
