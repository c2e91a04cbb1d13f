/*
 * Gives an entry what a race needs: a class and start number, a discount, a motorcycle, and the
 * hours ridden on it. Numbers and free places are counted over the live bookings of the event,
 * leaving out the rider's own. The handlers find the rider's entry first and refuse when there is
 * none, then write to that stored row or to the garage.
 */
import { priceOf } from '@/events/entry';
import { type RaceParticipant } from '@/events/records/people';
import { riderDiscount } from '@/race/rules/fees';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type EventRow, type RegistrationRow } from '@server/world/events';
import { takeReading } from '@server/world/garage/book';
import { detailsOf } from '@server/world/profile';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { eventOf } from '../events/records';
import { bookingsOf, liveBookings, settle } from '../organizer/seats';

// What an entry to a race has beyond a seat: a class with its number, a discount, a motorcycle.

/** The lowest of the class that nobody else has. */
export function freeNumber(world: World, event: EventRow, classId: string, userId: number): number {
  // The rider's own booking is left out, so a number they hold does not block them. The others are
  // taken from the whole event, which keeps numbers unique across classes.
  const others = liveBookings(world, event).filter((one) => one.userId !== userId);
  // Counting starts at 1 when the class sets no first number. With numberFrom 100 and 100, 101 and
  // 103 taken, the loop stops at 102.
  let number = event.classes?.find(({ id }) => id === classId)?.numberFrom || 1;
  while (others.some(({ startNumber }) => startNumber === number)) number++;
  return number;
}

/** A place in a class, with a number. */
export function placeInClass(
  world: World,
  event: EventRow,
  classId: string,
  userId: number,
): Partial<RegistrationRow> {
  const { id, name, maxRiders } = rowOf(event.classes ?? [], classId, 'Класс не найден');
  const others = liveBookings(world, event).filter((one) => one.userId !== userId);
  // No maxRiders means no limit. With a limit of 20, 19 others leave room and 20 do not; a rider
  // already in a full class can choose it again, not being among the others.
  if (maxRiders != null && others.filter((one) => one.classId === id).length >= maxRiders)
    throw new Refusal(400, 'В этом классе мест нет');
  // Nothing is stored here: the caller merges these fields into the row.
  return { classId: id, class: { name }, startNumber: freeNumber(world, event, id, userId) };
}

export function grantDiscount(world: World, event: EventRow, row: RegistrationRow): void {
  // The rules get the event together with its present price, as the discount is worked out from
  // it. A rider without a discount leaves the row untouched.
  const discount = riderDiscount({ ...event, priceNow: priceOf(event) }, detailsOf(world, row.userId));
  if (discount) settle(row, { discountPercent: discount.percent, paymentAmount: discount.price });
}

const participantsOf = (world: World, event: EventRow): RaceParticipant[] =>
  liveBookings(world, event)
    .sort((a, b) => (a.startNumber ?? 0) - (b.startNumber ?? 0))
    .map(({ id, userId, startNumber, status, class: ofClass }) => {
      const { name, avatarUrl, bike } = personOf(world, userId);
      return {
        registrationId: id,
        userId,
        name,
        avatarUrl,
        bike,
        startNumber,
        status,
        className: ofClass?.name,
      };
    });

/** What a race's page is told beside its record. In any status but "PUBLISHED", the status says why nobody can enter. */
export const raceFigures = (world: World, event: EventRow) => ({
  raceParticipants: participantsOf(world, event),
  ...(event.status !== 'PUBLISHED' && { registrationAvailable: null, registrationClosedReason: null }),
});

function ownEntry(ask: Ask): RegistrationRow {
  const row = bookingsOf(ask.world, eventOf(ask)).find(({ userId }) => userId === ask.me.id);
  if (!row) throw new Refusal(404, 'Вы не зарегистрированы на эту гонку');
  return row;
}

const ownMotorcycle = ({ world, me, body }: Ask) =>
  rowOf(
    world.garage.vehicles.filter(({ ownerId }) => ownerId === me.id),
    body.motorcycleId,
    'Техника не найдена',
  );

export const raceEntries: Family = {
  'PATCH /events/:id/registration/class'(ask) {
    // Both arguments are worked out before the assignment, so a refused class leaves the old class
    // and number in place.
    const row = Object.assign(
      ownEntry(ask),
      placeInClass(ask.world, eventOf(ask), ask.body.classId, ask.me.id),
    );
    return { startNumber: row.startNumber };
  },
  'PATCH /events/:id/registration/motorcycle'(ask) {
    // A null or missing motorcycleId takes the motorcycle off the entry; another rider's is not
    // found.
    ownEntry(ask).motorcycleId = ask.body.motorcycleId == null ? null : ownMotorcycle(ask).id;
    return { ok: true };
  },
  'POST /events/:id/race/log-moto-hours'(ask) {
    // Called for its refusal alone: hours are logged by those who have an entry.
    ownEntry(ask);
    takeReading(ask.world.garage, ownMotorcycle(ask), Number(ask.body.hours), eventOf(ask).title ?? 'Гонка');
    return { ok: true };
  },
};
