import { type Booking } from '@/events/records/registration';
import { dayWord } from '@/events/vocabulary';

import { docsInfo, isAdmitted, isLive, isPending, payInfo } from './states';

// The lists into which a tour's bookings fall.

const RULES = {
  all: isAdmitted,
  pending: isPending,
  unpaid: (booking: Booking) => isAdmitted(booking) && ['none', 'part'].includes(payInfo(booking).state),
  check: (booking: Booking) => isLive(booking) && payInfo(booking).state === 'check',
  docs: (booking: Booking) => isLive(booking) && !docsInfo(booking).ok,
  rejected: (booking: Booking) => !isLive(booking),
};

export type BookingFilter = keyof typeof RULES;
export type PeopleFilter = BookingFilter | 'wait';

export const filtered = (bookings: readonly Booking[], filter: BookingFilter): Booking[] =>
  bookings.filter(RULES[filter]);

export function filterCounts(bookings: readonly Booking[], needDocs: boolean): Record<BookingFilter, number> {
  const count = (filter: BookingFilter) => filtered(bookings, filter).length;
  return {
    all: count('all'),
    pending: count('pending'),
    unpaid: count('unpaid'),
    check: count('check'),
    docs: needDocs ? count('docs') : 0,
    rejected: count('rejected'),
  };
}

export const REMINDER_PRESETS: Partial<Record<PeopleFilter, { label: string; text: string }>> = {
  all: { label: 'Уведомить всех', text: '' },
  unpaid: {
    label: 'Напомнить об оплате',
    text: 'Напоминаем про оплату тура. Реквизиты и сумма — в карточке тура.',
  },
  check: { label: 'Уведомить', text: '' },
  docs: {
    label: 'Попросить документы',
    text: 'Загрузите, пожалуйста, документы для тура в приложении — без них не сможем допустить.',
  },
};

export const askedAt = ({ reappliedAt, createdAt }: Booking) => reappliedAt || createdAt;

/** How long somebody has been waiting. */
export function ago(since: string | null | undefined, now = Date.now()): string {
  const hours = Math.floor((now - Date.parse(since ?? '')) / 3_600_000);
  if (Number.isNaN(hours)) return '';
  const days = Math.floor(hours / 24);
  return hours < 1 ? 'только что' : days < 1 ? `${hours} ч` : `${days} ${dayWord(days)}`;
}
