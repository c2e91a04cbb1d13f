/*
 * Works out the price in force, the cost of waiting and the one discount a rider gets. tierView
 * picks the current tier by the clock and describes the others around it, with days named in the
 * race's zone. Discounts go their own way: ageOnDate feeds bestDiscountFor, whose choice
 * riderDiscount applies to the event's priceNow, not to the price tierView finds. Nothing is
 * stored between calls.
 */
import { dotted } from '@/core/text/names';
import { formatDate, tzOf } from '@/events/dates';
import { endOfTier } from '@/events/entry';
import { type EventRecord } from '@/events/records/event';
import { type EventDiscounts, type PriceTier } from '@/events/records/race';
import { type Registration } from '@/events/records/registration';
import { type ProfileRecord } from '@/profile/records';

// What a race costs today, what waiting would cost, and who pays less.

const DAY_MS = 86_400_000;

type Priced = Pick<EventRecord, 'priceTiers'>;
type Rider = Pick<ProfileRecord, 'gender' | 'birthDate'>;

export type Discount = { percent: number; label: string };
export type RiderDiscount = Discount & { price: number };

/**
 * It is the absence of tiers that makes a race free; a tier priced at 0 does not.
 */
export const isFree = (event: Priced): boolean => !event.priceTiers?.length;

/**
 * Any one of these is enough: a full discount settles the fee even if paymentAmount still says
 * 2000. A missing amount is not 0 and settles nothing.
 */
export const isSettled = (event: Priced, registration: Registration): boolean =>
  isFree(event) ||
  registration.paymentStatus === 'PAID' ||
  registration.paymentAmount === 0 ||
  (registration.discountPercent ?? 0) >= 100;

export type TierRow = { when: string; name: string; price: number; passed: boolean };

export type TierView = {
  price: number;
  /** The tier's name, and until when it holds. */
  line: string;
  /**
   * null when no tier follows, or when all have passed.
   */
  nextPrice: number | null;
  /** 0 unless the next tier is dearer. */
  saving: number;
  /**
   * Started days count as whole ones. null when no tier follows or the current one has no end.
   */
  daysLeft: number | null;
  /** All tiers but the one in force. */
  others: TierRow[];
};

/** null for a free race. */
export function tierView(event: Priced & Pick<EventRecord, 'timezone'>, now = Date.now()): TierView | null {
  const tiers = event.priceTiers;
  if (!tiers?.length) return null;
  const endOf = (tier: PriceTier) => endOfTier(event, tier);
  const day = (at: number) => formatDate(at, tzOf(event));
  // The first tier that has not ended wins, so the tiers must come in order of time. Without a
  // single end date there is nothing to compare, and the first one holds. When all have ended this
  // is -1.
  const inForce = tiers.some(({ until }) => until) ? tiers.findIndex((tier) => endOf(tier) >= now) : 0;
  const current = tiers.at(inForce)!; // the last one when all have passed
  // Without the check, -1 + 1 would offer the first tier as the next one.
  const next = inForce < 0 ? undefined : tiers[inForce + 1];
  const price = current.price ?? 0;
  const nextPrice = next ? (next.price ?? 0) : null;

  const rowOf = (tier: PriceTier, i: number): TierRow => {
    // The end itself still belongs to the tier, in line with the >= that picks the one in force.
    const passed = endOf(tier) < now;
    const before = tiers[i - 1];
    // A tier begins one millisecond after the previous one ends: a tier ending with 1 May gives "с
    // 2 мая". A passed tier, or one with no dated predecessor, shows its own end instead.
    const from = !passed && before?.until && day(endOf(before) + 1);
    const when = from ? `с ${from}` : tier.until ? `до ${day(endOf(tier))}` : '';
    return { when, name: tier.name ?? '', price: tier.price ?? 0, passed };
  };

  // With inForce at -1 the filter removes no row, so the tier that lends its price and name is
  // also listed as passed. A missing next price counts as 0 in the saving, which cannot go below
  // 0.
  return {
    price,
    line: dotted(current.name, inForce >= 0 && current.until && `при оплате до ${day(endOf(current))}`),
    nextPrice,
    saving: Math.max(0, (nextPrice ?? 0) - price),
    daysLeft: next && current.until ? Math.max(0, Math.ceil((endOf(current) - now) / DAY_MS)) : null,
    others: tiers.length > 1 ? tiers.map(rowOf).filter((_, i) => i !== inForce) : [],
  };
}

/** Whole years on that day of the phone's calendar. A birthday is the same day in every zone. */
export function ageOnDate(birthDate: string | null | undefined, date: string | null | undefined) {
  // The first ten characters are the date even in a full timestamp. An empty or malformed birthday
  // leaves a zero, NaN or missing part and ends in null.
  const [year, month, day] = (birthDate ?? '').slice(0, 10).split('-').map(Number);
  const on = new Date(date ?? NaN);
  if (!year || !month || !day || Number.isNaN(on.getTime())) return null;
  // Days are compared when the months are equal, since a difference of 0 falls through the ||. On
  // 14 June a birthday of 15 June gives -1, so the year is not yet complete.
  const beforeBirthday = (on.getMonth() + 1 - month || on.getDate() - day) < 0;
  return on.getFullYear() - year - (beforeBirthday ? 1 : 0);
}

/** Discounts do not add up: the larger one holds. */
export function bestDiscountFor(
  profile: Rider | null | undefined,
  discounts: EventDiscounts | null | undefined,
  startDate: string | null | undefined,
): Discount | null {
  if (!profile || !discounts) return null;
  const { female, child } = discounts;
  // The age is that on the start date, not today. Without a birthday or a start date it is null,
  // and the children's discount is off.
  const age = ageOnDate(profile.birthDate, startDate);
  const forWomen =
    female?.enabled && profile.gender === 'F' ? { percent: female.percent, label: 'девушкам' } : null;
  const forChildren =
    child?.enabled && age !== null && age < child.maxAge
      ? { percent: child.percent, label: `детям до ${child.maxAge}` }
      : null;
  // Strictly larger, so equal percents leave the women's label. The -1 lets a children's discount
  // win when there is no other.
  return forChildren && forChildren.percent > (forWomen?.percent ?? -1) ? forChildren : forWomen;
}

export function riderDiscount(
  event: Pick<EventRecord, 'discounts' | 'startDate' | 'priceNow'>,
  profile: Rider | null | undefined,
): RiderDiscount | null {
  // No discount gives null rather than the full price, so the caller has to show that itself.
  const discount = bestDiscountFor(profile, event.discounts, event.startDate);
  // In whole numbers: 1050 × (1 − 0.55) falls just short of 472.5.
  return (
    discount && { ...discount, price: Math.round(((event.priceNow ?? 0) * (100 - discount.percent)) / 100) }
  );
}
