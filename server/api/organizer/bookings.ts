/*
 * Serves the staff's work on bookings: lists, admission and refusal, payments, extra services and
 * new prices. Handlers check the role, then change the booking row in place, and changes of money
 * go through settle. For extras and for repricing, GET shows what can be chosen, while POST works
 * the same list out again and takes only ids from the request, so service prices come from the
 * server's own rows.
 */
import { priceOf } from '@/events/entry';
import { type BookingExtras, type RepriceCandidate } from '@/organizer/tours/bookings/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type EventRow, type RegistrationRow } from '@server/world/events';

import { type Family, Refusal } from '../ask';
import { freeNumber } from '../race/entries';
import { ADMITTERS, bookingFor, CREW, eventFor, ORGANIZERS } from './access';
import { bookingOf, bookingsOf, extrasOf, leave, liveBookings, settle, takersOf, totalOf } from './seats';

const OK = { ok: true };

/** What the booking has keeps the price at which it was taken. */
function servicesOf(world: World, event: EventRow, row: RegistrationRow) {
  const held = row.tourExtras ?? [];
  const offered = event.extraServices ?? [];
  // This booking's own places are not counted against it, or a service it already holds could look
  // full to it.
  const others = liveBookings(world, event).filter((one) => one !== row);
  return [
    ...offered.map(({ id, label, price, cap, hidden }) => {
      // A held service keeps its stored price: taken at 500 and now offered at 700, it shows 500.
      const own = held.find((one) => one.id === id);
      return {
        id,
        label,
        price: own?.price ?? price,
        cap,
        hidden,
        picked: Boolean(own),
        left: cap && cap - takersOf(others, id),
      };
    }),
    ...held
      .filter(({ id }) => !offered.some((one) => one.id === id))
      .map((one) => ({ ...one, picked: true, gone: true })),
  ];
}

/** The bookings whose prices are no longer the tour's, each with its terms as they would be now. */
function outdated(world: World, event: EventRow) {
  // A fee of 1000 with extras at 200 and 300 gives "1000,200,300". Absent and empty extras both
  // give "1000,", so they count as equal.
  const prices = ({ tourFee, tourExtras }: Omit<RegistrationRow, 'id'>) =>
    [tourFee, tourExtras?.map(({ price }) => price)].join();
  return liveBookings(world, event).flatMap((row) => {
    // A service that the tour has dropped stays at its held price, so its going does not by itself
    // make a booking outdated.
    const tourExtras = (row.tourExtras ?? []).map((held) => extrasOf(event, [held.id])[0] ?? held);
    const terms = { tourFee: priceOf(event), tourExtras };
    const next = { ...row, ...terms };
    // The total is worked out on a copy; the row stays as it is until POST passes these terms to
    // settle.
    return prices(next) === prices(row) ? [] : { row, terms: { ...terms, ...totalOf(next) } };
  });
}

export const bookings: Family = {
  'GET /registrations/event/:id': (ask) => ({
    registrations: bookingsOf(ask.world, eventFor(ask, ADMITTERS)).map((row) => bookingOf(ask.world, row)),
  }),
  'GET /events/:id/crew': (ask) => ({
    participants: liveBookings(ask.world, eventFor(ask, CREW))
      .filter(({ status }) => status === 'ADMITTED')
      .map(({ id, status, userId, staffNote, tourExtras }) => ({
        id,
        status,
        staffNote,
        user: personOf(ask.world, userId),
        tourExtras: tourExtras?.map(({ price, ...extra }) => extra),
      })),
  }),

  'PATCH /registrations/:id/admit'(ask) {
    const { row, event } = bookingFor(ask, ADMITTERS);
    // While it was refused, somebody else may have been given its number.
    const isTaken = ({ id, startNumber }: RegistrationRow) =>
      id !== row.id && startNumber === row.startNumber;
    // Without such a clash the booking keeps the number it had.
    if (row.classId && liveBookings(ask.world, event).some(isTaken))
      row.startNumber = freeNumber(ask.world, event, row.classId, row.userId);
    Object.assign(row, { status: 'ADMITTED', rejectReason: null });
    return OK;
  },
  'PATCH /registrations/:id/reject'(ask) {
    const { row, event } = bookingFor(ask, ADMITTERS);
    // A repeated refusal keeps the first reason and does not run leave again.
    if (row.status === 'REJECTED') return OK;
    Object.assign(row, { status: 'REJECTED', rejectReason: ask.body.reason });
    leave(ask.world, event, row.userId);
    return OK;
  },
  'PATCH /registrations/:id/note'(ask) {
    bookingFor(ask, CREW).row.staffNote = ask.body.note || null;
    return OK;
  },

  'PATCH /registrations/:id/pay'(ask) {
    const { row } = bookingFor(ask, ADMITTERS);
    settle(row, { paidAmount: row.paymentAmount });
    return OK;
  },
  'PATCH /registrations/:id/payment'(ask) {
    const { row } = bookingFor(ask, ORGANIZERS);
    const { paymentAmount, paidAmount } = ask.body;
    // Once set by hand, the amount stays marked so, even if the same amount is sent later. Saving
    // extras or repricing clears the mark.
    settle(row, {
      paymentAmount,
      paidAmount,
      amountManual: row.amountManual || paymentAmount !== row.paymentAmount,
    });
    return OK;
  },
  'PATCH /registrations/:id/payment-doc/review'(ask) {
    const { row } = bookingFor(ask, ADMITTERS);
    const { status } = ask.body;
    // Only undoing an approval sets the paid amount to zero. Refusing a receipt that was still
    // pending leaves money recorded in another way alone.
    const isTakenBack = status !== 'APPROVED' && row.paymentDocStatus === 'APPROVED';
    settle(row, {
      paymentDocStatus: status,
      ...(status === 'APPROVED' && { paidAmount: row.paymentAmount }),
      ...(isTakenBack && { paidAmount: 0 }),
    });
    return OK;
  },

  'GET /registrations/:id/extras'(ask): BookingExtras {
    const { row, event } = bookingFor(ask, ORGANIZERS);
    return {
      services: servicesOf(ask.world, event, row),
      personalDiscount: row.personalDiscount,
      fee: row.tourFee,
      paid: row.paidAmount,
      manual: row.amountManual,
    };
  },
  'POST /registrations/:id/extras'(ask) {
    const { row, event } = bookingFor(ask, ORGANIZERS);
    const chosen = servicesOf(ask.world, event, row).filter(({ id }) => ask.body.extras.includes(id));
    // Only new picks need a free place; what the booking already holds may stay when the service
    // is full. Dropped services have no left and are passed over.
    const full = chosen.find((one) => !one.picked && 'left' in one && one.cap && !one.left);
    if (full) throw new Refusal(400, `«${full.label}»: мест больше нет`);
    // A snapshot for telling whether anything changed. Ids are sorted so that the order of picking
    // does not matter, and map makes a new array, so the row's own order is kept.
    const told = () =>
      JSON.stringify([
        row.paymentAmount,
        row.tourExtras?.map(({ id }) => id).sort(),
        row.personalDiscount ?? null,
      ]);
    const before = told();
    row.tourExtras = chosen.map(({ id, label, price }) => ({ id, label, price }));
    row.personalDiscount = ask.body.discount;
    // totalOf reads the extras and the discount from the row, so both must be written before it.
    settle(row, { ...totalOf(row), amountManual: false });
    return { changed: told() !== before };
  },

  'GET /events/:id/reprice'(ask): { items: RepriceCandidate[] } {
    const event = eventFor(ask, ORGANIZERS);
    const items = outdated(ask.world, event).map(({ row, terms }) => ({
      regId: row.id,
      name: personOf(ask.world, row.userId).name,
      amount: terms.paymentAmount,
      paid: row.paidAmount,
      manual: row.amountManual,
      extras: terms.tourExtras.map((extra) => ({ ...extra, gone: extrasOf(event, [extra.id]).length === 0 })),
    }));
    return { items };
  },
  'POST /events/:id/reprice'(ask) {
    // The list is worked out anew, so a booking already brought up to date is neither touched nor
    // counted, even if its id is sent.
    const chosen = outdated(ask.world, eventFor(ask, ORGANIZERS)).filter(({ row }) =>
      ask.body.regIds.includes(row.id),
    );
    for (const { row, terms } of chosen) settle(row, { ...terms, amountManual: false });
    return { updated: chosen.length };
  },
};
