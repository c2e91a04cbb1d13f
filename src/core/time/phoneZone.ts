import { AppState } from 'react-native';

import { forgetFormatters } from './dates';

// Whoever rides over the Urals takes his phone into another time zone. The phone's engine remembers the offset that it
// once has asked for, and a formatter the zone that it was made in.

const listeners = new Set<() => void>();
let zone: string | undefined;

const zoneNow = () => Intl.DateTimeFormat().resolvedOptions().timeZone;

/** Told when the phone's times have become others: whatever shows some is drawn again. Returns the function that ends it. */
export function onZoneChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function compare(): void {
  const next = zoneNow();
  if (zone === next) return;
  zone = next;
  forgetFormatters();
  // A date for which it has no offset makes the engine look at the phone's zone anew.
  new Date(Date.UTC(2100 + Math.random() * 5000, 0)).getTimezoneOffset();
  for (const listener of [...listeners]) listener();
}

/** Compares the zone at each return to the front with the one that was left. Returns the function that ends it. */
export function followZone(): () => void {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state !== 'active') zone ??= zoneNow();
    else if (zone) compare();
  });
  return () => subscription.remove();
}
