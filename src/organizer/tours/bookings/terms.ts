import { listOf } from '@/core/api/record';
import { rub } from '@/events/page/rub';
import { type PersonalDiscount } from '@/events/records/registration';

import { type BookingExtras, type BookingService, type RepriceCandidate } from './records';

// What one booking costs: the tour, its extras, the organiser's discount.

/** The roubles that a discount takes off. */
export function discountOff(
  base: number,
  discount: Omit<PersonalDiscount, 'note'> | null | undefined,
): number {
  const value = Number(discount?.value) || 0;
  if (value <= 0 || base <= 0) return 0;
  return Math.min(base, Math.round(discount?.kind === 'PCT' ? (base * Math.min(100, value)) / 100 : value));
}

export function figuresOf(terms: BookingExtras, ticked: readonly string[], discount: PersonalDiscount) {
  const extras = listOf(terms.services)
    .filter(({ id }) => ticked.includes(id))
    .reduce((sum, { price }) => sum + (price ?? 0), 0);
  const base = (terms.fee ?? 0) + extras;
  const off = discountOff(base, discount);
  const total = base - off;
  return {
    extras,
    off,
    total,
    due: total - (terms.paid ?? 0),
    tooHigh: discount.kind === 'PCT' && discount.value > 100,
  };
}

export function paymentLine(paid: number, due: number): string {
  const rest =
    due > 0
      ? `К доплате: ${rub(due)}`
      : due < 0
        ? `Оплачено полностью · переплата ${rub(-due)}`
        : 'Оплачено полностью';
  return paid > 0 ? `Внесено: ${rub(paid)} · ${rest}` : rest;
}

/** What is ticked can always be unticked. */
export function serviceState({ gone, picked, cap, left, hidden }: BookingService, ticked: boolean) {
  const isFull = Boolean(!picked && cap && (left ?? 0) <= 0);
  const places = Math.max(0, (left ?? 0) - (ticked ? 1 : 0));
  const caption = gone
    ? 'Исключена из тура'
    : isFull
      ? 'Лимит исчерпан'
      : cap
        ? `Остаток мест: ${places} из ${cap}`
        : hidden
          ? 'Скрыта от участников'
          : '';
  return {
    caption: hidden && cap ? `${caption} · скрыта от участников` : caption,
    disabled: !ticked && (Boolean(gone) || isFull),
  };
}

export function repricedPayment({ amount, paid }: RepriceCandidate): string {
  if (!paid || paid < 0) return '';
  const due = amount - paid;
  const rest =
    due > 0 ? `К доплате: ${rub(due)}` : due < 0 ? `Переплата: ${rub(-due)}` : 'Оплачено полностью';
  return `Внесено: ${rub(paid)} · ${rest}`;
}
