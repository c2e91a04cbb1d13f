import { AppState } from 'react-native';

import { dayKey } from './civilDay';
import { forgetFormatters } from './dates';
import { lookAnew } from './zoneOffset';

// What is shown of times grows old by itself: a phone that lay in a pocket overnight still says "сегодня". And whoever
// rides over the Urals takes his phone into another time zone: its engine remembers the offset that it once has asked
// for, and a formatter the zone that it was made in.

const HOUR_MS = 3_600_000;

const listeners = new Set<() => void>();
let zone: string | undefined;
/** When what is shown was last drawn for its times' sake. */
let drawn = { day: '', at: 0 };

const zoneNow = () => Intl.DateTimeFormat().resolvedOptions().timeZone;

/**
 * Told when the phone's times have become others, by a new zone, a new day, or an hour in the pocket: whatever shows some
 * is drawn again. Returns the function that ends it.
 */
export function onNewTimes(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function isZoneNew(): boolean {
  const next = zoneNow();
  if (zone === next) return false;
  const isFirst = zone === undefined;
  const offset = new Date().getTimezoneOffset();
  zone = next;
  forgetFormatters();
  lookAnew();
  return !isFirst || new Date().getTimezoneOffset() !== offset;
}

function compare(): void {
  const isNew = isZoneNew();
  const now = { day: dayKey(new Date()), at: Date.now() };
  const isOld = drawn.day !== '' && (drawn.day !== now.day || Math.abs(now.at - drawn.at) >= HOUR_MS);
  if (isNew || isOld || drawn.day === '') drawn = now;
  if (isNew || isOld) for (const listener of [...listeners]) listener();
}

const untilMidnight = () => new Date().setHours(24, 0, 0, 0) - Date.now();

/**
 * Compares now, as the code may have run for hours without a screen, at each return to the front, and at midnight. Returns
 * the function that ends it.
 */
export function followTimes(): () => void {
  let midnight: ReturnType<typeof setTimeout> | undefined;
  const follow = (state: string) => {
    clearTimeout(midnight);
    if (state !== 'active') return;
    compare();
    midnight = setTimeout(follow, untilMidnight(), state);
  };
  const subscription = AppState.addEventListener('change', follow);
  follow('active');
  return () => {
    subscription.remove();
    clearTimeout(midnight);
  };
}
