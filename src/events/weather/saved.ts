import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';

import { daysUntil, FORECAST_DAYS, type WeatherDay } from './day';

// The last known weather of each place and day, for a rider who has left the network behind.

const FILE = 'weather-last.json';
const MOST_ENTRIES = 300;
const KEPT_MS = 21 * 86_400_000;
const WRITE_AFTER_MS = 3000;

type Entry = { at: number; day: WeatherDay };

const entries = new Map<string, Entry>();
const inOrder = serial();
let loading: Promise<void> | undefined;
let isWriteDue = false;

async function read() {
  const stored = await readJson<Record<string, Entry | null>>(documents, FILE).catch(() => null);
  if (typeof stored !== 'object' || !stored || Array.isArray(stored)) return;
  for (const [key, entry] of Object.entries(stored)) if (entry?.day) entries.set(key, entry);
}

/** To be awaited before `savedDay` and `saveDay`. */
export const loadSaved = (): Promise<void> => (loading ??= read());

export function savedDay(key: string): WeatherDay | null {
  const entry = entries.get(key);
  // An estimate from when the day was far off would announce a forecast that is there by now.
  const isOutdated = entry?.day.far && daysUntil(entry.day.date) <= FORECAST_DAYS;
  return entry && !isOutdated ? { ...entry.day, staleAt: entry.at } : null;
}

function write() {
  isWriteDue = false;
  const kept = [...entries]
    .filter(([, { at }]) => Date.now() - at < KEPT_MS)
    .sort(([, a], [, b]) => b.at - a.at)
    .slice(0, MOST_ENTRIES);
  entries.clear();
  for (const [key, entry] of kept) entries.set(key, entry);
  inOrder(() => writeJson(documents, FILE, Object.fromEntries(kept))).catch((error) =>
    swallow(error, 'weather'),
  );
}

export function saveDay(key: string, day: WeatherDay): void {
  entries.set(key, { at: Date.now(), day });
  if (!isWriteDue) setTimeout(write, WRITE_AFTER_MS);
  isWriteDue = true;
}
