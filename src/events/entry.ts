import { listOf } from '@/core/api/record';
import { addDays } from '@/core/time/civilDay';
import { zonedWallToUtcISO } from '@/core/time/zones';

import { tzOf } from './dates';
import { type EventBrief, type EventRecord } from './records/event';
import { type PriceTier } from './records/race';

// What it takes to enter an event.

type Terms = Omit<EventBrief, 'id'>;

const DAY_MS = 86_400_000;

/** An announcement taken from outside, which its organiser has not claimed yet. */
export const isImported = (event: Terms): boolean =>
  event.origin === 'IMPORT' && event.claimStatus !== 'VERIFIED';

/**
 * The last moment of a price. Organisers set a day, which the server may send as its 00:00 in UTC: the price holds to the
 * end of that day where the event takes place. NaN for one without a term.
 */
export function endOfTier(event: Pick<Terms, 'timezone'>, { until }: PriceTier): number {
  const at = Date.parse(until ?? '');
  if (at % DAY_MS !== 0) return at;
  return Date.parse(zonedWallToUtcISO(addDays(until!, 1), null, tzOf(event))!) - 1;
}

/** Whole roubles: the server's word, else the tier that ends next, else the last one. */
export function priceOf(event: Terms, now = Date.now()): number {
  if (event.priceNow != null) return event.priceNow;
  const tiers = event.priceTiers ?? [];
  const [next] = tiers
    .map((tier) => ({ price: tier.price, ends: endOfTier(event, tier) }))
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
