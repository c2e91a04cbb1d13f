import { listOf } from '@/core/api/record';

import { type EventBrief, type EventRecord } from './records/event';

// What it takes to enter an event.

type Terms = Omit<EventBrief, 'id'>;

/** An announcement taken from outside, which its organiser has not claimed yet. */
export const isImported = (event: Terms): boolean =>
  event.origin === 'IMPORT' && event.claimStatus !== 'VERIFIED';

/** Whole roubles: the server's word, else the tier that ends next, else the last one. */
export function priceOf(event: Terms, now = Date.now()): number {
  if (event.priceNow != null) return event.priceNow;
  const tiers = event.priceTiers ?? [];
  const [next] = tiers
    .map(({ price, until }) => ({ price, ends: Date.parse(until ?? '') }))
    .filter(({ ends }) => ends >= now)
    .sort((a, b) => a.ends - b.ends);
  return (next ?? tiers.at(-1))?.price ?? 0;
}

/** How many riders it takes; 0 when nobody has said. */
export function capOf(event: Terms): number {
  const inClasses = (event.classes ?? []).reduce((sum, one) => sum + (one.maxRiders ?? 0), 0);
  return event.totalSlots ?? (inClasses > 0 ? inClasses : (event.maxRiders ?? 0));
}

/** The documents that a rider needs: the server sends them as codes or as records. */
export const requiredKinds = (docs: EventRecord['requiredDocs']): string[] =>
  listOf(docs).map((one) => (typeof one === 'string' ? one : one.type));
