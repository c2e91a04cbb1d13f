import { dotted } from '@/core/text/names';
import { money } from '@/core/text/numbers';
import { fmtDay } from '@/core/time/localDay';

import { daysOf, qualificationOf } from '../dates';
import { priceOf } from '../entry';
import { type EventBrief, type MyEventsEntry } from '../records/event';
import { type Registration } from '../records/registration';
import { type CardFacts, isStaff } from '../status';
import { dayWord, eventMeta, peopleWord } from '../vocabulary';

export const titleOf = (event: EventBrief): string => event.title || 'Без названия';

/** "Эндуро тур · 3 дня" */
export function typeWithDays(event: EventBrief): string {
  const days = daysOf(event);
  return dotted(eventMeta(event.type).label, days > 1 && `${days} ${dayWord(days)}`);
}

/**
 * Empty for an event that costs nothing. Whoever has entered reads what is left of his own sum: the price may have changed
 * since. A race that was made free asks for none.
 */
export function priceText(event: EventBrief, reg?: Registration | null): string {
  const price = priceOf(event);
  const own = (reg?.status !== 'REJECTED' && reg?.paymentAmount) || 0;
  const left = own - (reg?.paidAmount ?? 0);
  if (own > 0 && (price > 0 || event.type !== 'RACE'))
    return money(left > 0 && reg?.paymentStatus !== 'PAID' ? left : own);
  return price > 0 ? `${event.priceFrom ? 'от ' : ''}${money(price)}` : '';
}

/** Where riders enter somewhere else, no price does not mean a free event. */
export const footPrice = (event: EventBrief, reg?: Registration | null): string =>
  priceText(event, reg) || (event.externalSourceUrl || event.externalRegUrl ? '' : 'Бесплатно');

/** The foot of a friendly ride: "Бесплатно · 3 участника". */
export function rideFoot(event: EventBrief, role: CardFacts['role']): string {
  const riders = event.registeredCount ?? 0;
  return dotted(!isStaff(role) && footPrice(event), riders > 0 && `${riders} ${peopleWord(riders)}`);
}

export function qualificationText(event: EventBrief): string | null {
  const day = event.type === 'RACE' && qualificationOf(event);
  const { qualificationTimeFrom: from, qualificationTimeTo: to } = event;
  return day ? dotted(`Квалификация · ${fmtDay(day)}`, from && (to ? `${from}–${to}` : from)) : null;
}

export const includedTexts = (event: EventBrief): string[] =>
  ((event.type === 'TOUR' && event.includedServices) || [])
    .slice(0, 3)
    .map(({ label, count }) => `${label ?? ''}${count ? ` ×${count}` : ''}`);

export function senderText({ inviteViaClub, invitedByName }: MyEventsEntry): string {
  if (inviteViaClub) return invitedByName ? `Приглашение клуба «${invitedByName}»` : 'Приглашение клуба';
  return invitedByName ? `Приглашение от ${invitedByName}` : 'Приглашение';
}
