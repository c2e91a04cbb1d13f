import { todayInZone, dateInZone } from '@/core/time/zones';
import { priceOf } from '@/events/entry';
import { type Booking, type Registration } from '@/events/records/registration';
import { discountOff } from '@/organizer/tours/bookings/terms';
import { unassign } from '@/organizer/tours/rooming/plan';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type EventRow, type RegistrationRow } from '@server/world/events';
import { now } from '@server/world/time';
import { type WaitRow } from '@server/world/tourDesk';

import { remove } from '../ask';

// The seats of an event: who holds one, at what price, and who waits for one.

export const bookingsOf = (world: World, event: EventRow): RegistrationRow[] =>
  world.events.registrations.filter(({ eventId }) => eventId === event.id);

export const liveBookings = (world: World, event: EventRow): RegistrationRow[] =>
  bookingsOf(world, event).filter(({ status }) => status !== 'REJECTED');

export const waitingFor = (world: World, event: EventRow): WaitRow[] =>
  world.tourDesk.waitlist.filter(({ eventId }) => eventId === event.id);

export const freeSeats = (world: World, event: EventRow): number =>
  Math.max(0, (event.totalSlots || 999) - liveBookings(world, event).length);

/** As the staff is told of it. */
export const bookingOf = (world: World, { userId, ...row }: RegistrationRow): Booking => ({
  ...row,
  user: personOf(world, userId),
  class:
    world.events.rows.find(({ id }) => id === row.eventId)?.classes?.find(({ id }) => id === row.classId) ??
    row.class,
  // A document that was missing may have been uploaded since.
  docs: row.docs?.map((linked) => {
    const { type } = linked.document ?? {};
    const own = world.documents.find((one) => one.ownerId === userId && one.type === type);
    return own && linked.status === 'MISSING'
      ? { documentId: own.id, status: own.status, document: own }
      : linked;
  }),
});

/** As its rider is told of it: without what the staff has noted. */
export const ownBookingOf = ({ staffNote, personalDiscount, ...row }: RegistrationRow): Registration => ({
  ...row,
  ...(personalDiscount && {
    personalDiscount: { kind: personalDiscount.kind, value: personalDiscount.value },
  }),
});

export const takersOf = (bookings: RegistrationRow[], extraId: string): number =>
  bookings.filter(({ tourExtras }) => tourExtras?.some(({ id }) => id === extraId)).length;

/** What a tour's record has beside its row. A published tour is under way from its first day. */
export function tourFigures(world: World, event: EventRow) {
  const firstDay = dateInZone(event.startDate, event.timezone);
  if (event.status === 'PUBLISHED' && firstDay && firstDay <= todayInZone(event.timezone))
    event.status = 'ACTIVE';
  const live = liveBookings(world, event);
  return {
    status: event.status,
    waitlistCount: waitingFor(world, event).length,
    extraTaken: Object.fromEntries((event.extraServices ?? []).map(({ id }) => [id, takersOf(live, id)])),
  };
}

export const extrasOf = (event: EventRow, ids: readonly string[]) =>
  (event.extraServices ?? [])
    .filter(({ id }) => ids.includes(id))
    .map(({ id, label, price }) => ({ id, label, price }));

export function totalOf({ tourFee, tourExtras, personalDiscount }: Omit<Registration, 'id'>) {
  const base = (tourExtras ?? []).reduce((sum, { price }) => sum + price, tourFee ?? 0);
  const personalDiscountRub = discountOff(base, personalDiscount);
  return { personalDiscountRub, paymentAmount: base - personalDiscountRub };
}

/** Changes a booking's sums, and with them whether it counts as paid. */
export function settle(row: RegistrationRow, change: Partial<RegistrationRow>): void {
  Object.assign(row, change);
  row.paymentStatus = (row.paidAmount ?? 0) >= (row.paymentAmount ?? 0) ? 'PAID' : 'UNPAID';
}

/** A request for a seat at today's prices. It takes the place of the rider's rejected one, and of the place in the queue. */
export function book(
  world: World,
  event: EventRow,
  userId: number,
  extraIds: readonly string[],
): RegistrationRow {
  const isTheirs = (one: { eventId: string; userId: number }) =>
    one.eventId === event.id && one.userId === userId;
  const before = world.events.registrations.find(isTheirs);
  const terms = { tourFee: priceOf(event), tourExtras: extrasOf(event, extraIds) };
  const row: RegistrationRow = {
    id: `${event.id}-${userId}`,
    eventId: event.id,
    userId,
    status: 'PENDING',
    createdAt: now(),
    ...(before && { createdAt: before.createdAt, reappliedAt: now(), prevRejectReason: before.rejectReason }),
    docs: (event.requiredDocs ?? []).map((required) => {
      const type = typeof required === 'string' ? required : required.type;
      const own = world.documents.find((one) => one.ownerId === userId && one.type === type);
      return {
        documentId: own?.id,
        status: own?.status ?? 'MISSING',
        document: { type, fileUrl: own?.fileUrl },
      };
    }),
  };
  settle(row, { ...terms, ...totalOf(terms), paidAmount: before?.paidAmount ?? 0 });
  remove(world.events.registrations, isTheirs);
  remove(world.tourDesk.waitlist, isTheirs);
  world.events.registrations.push(row);
  return row;
}

/** A rider has left, or was refused: his bed and his seat are for others. */
export function leave(world: World, event: EventRow, userId: number): void {
  const plan = world.tourDesk.rooming.get(event.id);
  if (plan)
    world.tourDesk.rooming.set(event.id, {
      ...plan,
      stays: plan.stays.map((stay) => unassign(stay, userId)),
    });
  promoteWaiting(world, event);
}

/** Gives the seats that have just been freed to the head of the queue. Tells how many it gave. */
export function promoteWaiting(world: World, event: EventRow, freed = 1): number {
  const lucky = waitingFor(world, event).slice(0, Math.max(0, Math.min(freed, freeSeats(world, event))));
  for (const { userId, extras } of lucky) book(world, event, userId, extras);
  return lucky.length;
}
