import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { rub } from '@/events/page/rub';
import { type EventBrief } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { DOCUMENT_KINDS } from '@/profile/documents/kinds';
import { C } from '@/ui/theme';

import { BAD, OK, WARN } from '../frame/look';

// How far a booking has got: its money, its documents.

export const isLive = ({ status }: Booking): boolean => status !== 'REJECTED';
export const isAdmitted = ({ status }: Booking): boolean => status === 'ADMITTED';
export const isPending = ({ status }: Booking): boolean => status === 'PENDING';

export const nameOf = ({ user }: Pick<Booking, 'user'>): string => user?.name || 'Участник';
export const bikeOf = ({ user }: Pick<Booking, 'user'>): string => user?.bike || 'техника не указана';
export const userIdsOf = (bookings: readonly Booking[]) => bookings.flatMap(({ user }) => user?.id ?? []);

/** 999 and more stand for no limit. */
export const seatLimit = ({ totalSlots }: EventBrief): number | null =>
  totalSlots && totalSlots > 0 && totalSlots < 999 ? totalSlots : null;

type PayState = 'free' | 'paid' | 'check' | 'part' | 'none';

/** `pct` fills a bar, from 0 to 1. */
export function payInfo(booking: Booking) {
  const amount = booking.paymentAmount ?? 0;
  const paid = booking.paidAmount ?? 0;
  const is = (state: PayState, label: string, color: string, pct: number) => ({
    amount,
    paid,
    state,
    label,
    color,
    pct,
  });
  if (amount === 0) return is('free', 'Бесплатно', C.mu2, 1);
  if (booking.paymentStatus === 'PAID' || paid >= amount) return is('paid', `Оплачено ${rub(amount)}`, OK, 1);
  if (booking.paymentDocStatus === 'PENDING')
    return is('check', 'Чек на проверке', WARN, Math.max(paid / amount, 0.04));
  if (paid > 0) return is('part', `${rub(paid)} из ${rub(amount)}`, WARN, paid / amount);
  return is('none', `Не оплачено · ${rub(amount)}`, BAD, 0.03);
}

export function docsInfo(booking: Booking) {
  const docs = listOf(booking.docs).map(({ document, status }) => ({
    type: document?.type ?? '',
    status: status || 'PENDING',
    url: document?.fileUrl,
  }));
  const count = (status: string) => docs.filter((doc) => doc.status === status).length;
  return {
    docs,
    ok: count('APPROVED') === docs.length,
    missing: count('MISSING'),
    toCheck: count('PENDING'),
  };
}

export const docLabel = (type: string): string => own(DOCUMENT_KINDS, type)?.shortLabel ?? type;

const DOC_STATUS = {
  APPROVED: { label: 'принята', color: OK },
  PENDING: { label: 'на проверке', color: WARN },
  REJECTED: { label: 'отклонена', color: BAD },
  MISSING: { label: 'нет файла', color: BAD },
};
export const docStatus = (status: string) => own(DOC_STATUS, status) ?? DOC_STATUS.PENDING;
