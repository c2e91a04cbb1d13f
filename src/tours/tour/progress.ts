/*
 * Works out how far a booking has got: its payment, its documents, the numbered steps and the
 * lines of the bill. `paymentOf` is the single source for money, and the chip, the payment step
 * and the breakdown all start from it, so they can't contradict each other. Documents are judged
 * per required kind by the status of the file linked to the booking. The functions keep no state
 * and render nothing; steps or rows that don't apply are left out of the returned lists.
 */
import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { fmtDayMonth } from '@/core/time/civilDay';
import { dateInZone } from '@/core/time/zones';
import { requiredKinds } from '@/events/entry';
import { docLabel, linkedDoc } from '@/events/page/documents';
import { rub } from '@/events/page/rub';
import { type EventRecord } from '@/events/records/event';
import { type Registration } from '@/events/records/registration';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

import { type Tour, TOUR_ACCENT } from './tour';

// How far a booking has got.

export function paymentOf(booking: Registration | null) {
  const amount = booking?.paymentAmount ?? 0;
  const received = booking?.paidAmount ?? 0;
  // A PAID status counts as the full amount even if less was recorded: 50000 with 0 received gives
  // `paid` 50000 and `due` 0. Without that status only what was received counts, so 20000 of 50000
  // leaves 30000.
  const paid = booking?.paymentStatus === 'PAID' ? Math.max(amount, received) : received;
  // Held at zero, so an overpayment never shows as a negative debt.
  const due = Math.max(0, amount - paid);
  // A pending receipt matters only while something is due. Callers rely on this and must test
  // `onReview` before a plain `due`.
  return { amount, paid, due, onReview: due > 0 && booking?.paymentDocStatus === 'PENDING' };
}

export function statusChip(booking: Registration): { label: string; color: string; icon: IconName } {
  const { amount, due, onReview } = paymentOf(booking);
  if (booking.status !== 'ADMITTED') return { label: 'На рассмотрении', color: C.gold, icon: 'time' };
  // A booking with nothing to pay also lands here, and `amount` separates «Оплачено» from a mere
  // confirmation.
  if (due === 0)
    return { label: amount > 0 ? 'Оплачено' : 'Подтверждено', color: HUE.green, icon: 'checkmark-circle' };
  if (onReview) return { label: 'Чек на проверке', color: C.gold, icon: 'receipt' };
  return { label: 'Подтверждено · ожидает оплаты', color: TOUR_ACCENT, icon: 'checkmark-circle-outline' };
}

export type Step = { state: 'done' | 'warning' | 'plain'; title: string; sub?: string; share?: number };

function paymentStep(booking: Registration): Step | null {
  const { amount, paid, due, onReview } = paymentOf(booking);
  // Drops the step for a tour without a sum to pay, and guarantees that the division at the end
  // never has a zero divisor.
  if (amount <= 0) return null;
  if (booking.status !== 'ADMITTED')
    return { state: 'plain', title: 'Оплата', sub: 'Откроется после подтверждения' };
  if (due === 0) return { state: 'done', title: `Оплачено ${rub(amount)}` };
  const part = `Оплачено ${rub(paid)} из ${rub(amount)}`;
  // The bar's share is a fraction of 1: 20000 paid of 50000 gives 0.4. It is left out while a
  // receipt is being checked.
  return onReview
    ? { state: 'warning', title: 'Чек на проверке у организатора', sub: part }
    : { state: 'warning', title: part, share: paid / amount };
}

/** What the rider has still to send: a document that was turned down is as good as none. */
export const missingKinds = (event: EventRecord, booking: Registration): string[] =>
  requiredKinds(event.requiredDocs).filter((kind) => {
    const document = linkedDoc(booking, kind);
    return !document || document.status === 'REJECTED';
  });

function documentsStep(event: EventRecord, booking: Registration): Step | null {
  const required = requiredKinds(event.requiredDocs);
  if (required.length === 0) return null;
  // Counts kinds and not files, so it can be compared directly with the number required.
  const approved = required.filter((kind) => linkedDoc(booking, kind)?.status === 'APPROVED').length;
  if (approved === required.length) return { state: 'done', title: 'Документы приняты' };
  const missing = missingKinds(event, booking);
  // Everything has been sent and nothing turned down, yet not all is approved, so what remains is
  // with the organiser.
  if (missing.length === 0) {
    const sub = `Принято ${approved} из ${required.length}`;
    return { state: 'warning', title: 'Документы на проверке', sub };
  }
  // A missing kind that does have a linked document can only be a rejected one, so `sent` splits
  // the list into not uploaded and turned down. An empty group returns false and leaves no trace
  // in the joined text.
  const named = (word: string, sent: boolean) => {
    const kinds = missing.filter((kind) => Boolean(linkedDoc(booking, kind)) === sent);
    return kinds.length > 0 && `${word}: ${kinds.map((kind) => docLabel(kind).toLowerCase()).join(', ')}`;
  };
  const sub = dotted(named('Не загружено', false), named('Отклонено', true));
  return { state: 'warning', title: 'Документы', sub };
}

export const matesText = (mates?: string[] | null): string =>
  mates?.length ? `Сосед: ${mates.join(', ')}` : 'Без соседей';

/**
 * The order here is the order on the card. Steps that don't apply are null and get filtered out
 * before StatusCard numbers them, so the numbers have no gaps.
 */
export function stepsOf(event: EventRecord, booking: Registration, { zone, firstRoom }: Tour): Step[] {
  const steps: (Step | null)[] = [
    {
      state: 'done',
      title: 'Заявка принята',
      sub: fmtDayMonth(booking.createdAt && dateInZone(booking.createdAt, zone)),
    },
    booking.status === 'ADMITTED'
      ? { state: 'done', title: 'Заявка подтверждена' }
      : { state: 'warning', title: 'На рассмотрении у организатора' },
    paymentStep(booking),
    documentsStep(event, booking),
    firstRoom
      ? { state: 'done', title: firstRoom.room ?? '', sub: matesText(firstRoom.mates) }
      : { state: 'plain', title: 'Размещение', sub: 'Будет назначено до начала тура' },
  ];
  return steps.filter((step) => step !== null);
}

export type Sum = { label: string; value: string; strong?: boolean; color?: string };

function discountRow({ personalDiscount, personalDiscountRub }: Registration): Sum[] {
  // A missing discount and one of zero both give no row; the empty array lets the caller spread
  // the result without a check.
  if (!personalDiscount?.value) return [];
  const { kind, value } = personalDiscount;
  // The discount as it was set, used only when no sum in roubles is given. For 10 PCT the row then
  // shows «−10 %»; with a sum, the label keeps the percentage and the value shows the roubles.
  const asGiven = kind === 'PCT' ? `${value} %` : rub(value);
  return [
    {
      label: kind === 'PCT' ? `Скидка участнику (${value} %)` : 'Скидка участнику',
      value: `−${personalDiscountRub == null ? asGiven : rub(personalDiscountRub)}`,
    },
  ];
}

/** The server's own sums: nothing is added up here. */
export function breakdownOf(booking: Registration): Sum[] {
  const { amount, paid, due } = paymentOf(booking);
  if (amount <= 0) return [];
  const extras = listOf(booking.tourExtras);
  // The base fee gets its own line only when extras or a discount stand between it and the total.
  const showsFee = Boolean(booking.tourFee) && (extras.length > 0 || Boolean(booking.personalDiscount));
  return [
    ...(showsFee ? [{ label: 'Стоимость тура', value: rub(booking.tourFee) }] : []),
    ...extras.map(({ label, price }) => ({ label, value: rub(price) })),
    ...discountRow(booking),
    { label: 'Итого', value: rub(amount), strong: true },
    { label: 'Оплачено', value: rub(paid) },
    ...(due > 0 ? [{ label: 'К оплате', value: rub(due), strong: true, color: TOUR_ACCENT }] : []),
  ];
}
