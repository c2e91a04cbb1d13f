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

/** A day whose offset it has not remembered makes the engine look at the phone's zone. Of twenty, some are new to it. */
function lookAnew(): void {
  for (let i = 0; i < 20; i++) new Date(Date.UTC(2100, 0, Math.random() * 1e6)).getTimezoneOffset();
}

function compare(): void {
  const next = zoneNow();
  if (zone === next) return;
  const isFirst = zone === undefined;
  const offset = new Date().getTimezoneOffset();
  zone = next;
  forgetFormatters();
  lookAnew();
  if (isFirst && new Date().getTimezoneOffset() === offset) return;
  for (const listener of [...listeners]) listener();
}

/**
 * Compares the zone now, as the code may have run for hours without a screen, and at each return to the front. Returns the
 * function that ends it.
 */
export function followZone(): () => void {
  compare();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') compare();
  });
  return () => subscription.remove();
}
