import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { type EventRecord } from '@/events/records/event';

import { seatsOf } from '../page/seats';
import { type TourFacts } from './tour';

/** The server's own words: only they open the waiting list. */
const FULL = 'Все места заняты';

export const extrasOnOffer = ({ extraServices }: EventRecord) =>
  listOf(extraServices).filter(({ hidden }) => !hidden);

/** A rider who has paid the tour pays nothing more. */
export const isAllIncluded = (event: EventRecord): boolean =>
  listOf(event.includedServices).length > 0 &&
  listOf(event.tourInfo?.notIncluded).length === 0 &&
  extrasOnOffer(event).length === 0;

/** What a tour offers to somebody without a booking, who has ticked these extras. */
export function offerOf({ event, myReg }: TourFacts, ticked: readonly string[]) {
  const extras = extrasOnOffer(event).map((extra) => ({
    ...extra,
    chosen: ticked.includes(extra.id),
    /** null: as many as there are riders. */
    left:
      extra.cap && extra.cap > 0
        ? Math.max(0, extra.cap - (own(event.extraTaken ?? {}, extra.id) ?? 0))
        : null,
  }));
  const extrasSum = extras.reduce((sum, { chosen, price }) => sum + ((chosen && price) || 0), 0);
  const seats = seatsOf(event);
  const isFull = seats?.free === 0;
  const closed = event.registrationAvailable === false && !myReg;
  const why = isFull ? 'Все места забронированы' : 'Приём заявок закрыт';
  return {
    extras,
    extrasSum,
    seats,
    closed,
    /** Without what the organiser has hidden since it was ticked. */
    chosenIds: ticked.filter((id) => extras.some((extra) => extra.id === id)),
    total: (event.priceNow ?? 0) + extrasSum,
    waitlistOffered: closed && isFull && event.registrationClosedReason === FULL,
    closure: event.status === 'DRAFT' ? 'Черновик: заявки принимаются после публикации' : why,
  };
}

export type Offer = ReturnType<typeof offerOf>;
