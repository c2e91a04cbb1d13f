/*
 * Shows organisers the queue for a full event and lets them seat or remove a rider. Seats and
 * bookings are handled by the functions of seats, on the same world lists.
 */
import { sameId } from '@/core/api/record';
import { type Waitlist } from '@/organizer/tours/bookings/records';
import { personOf } from '@server/world/accounts';

import { type Ask, type Family, Refusal, remove } from '../ask';
import { eventFor, ORGANIZERS } from './access';
import { book, extrasOf, freeSeats, waitingFor } from './seats';

function entryFor(ask: Ask) {
  const event = eventFor(ask, ORGANIZERS);
  // The id in the path is text, hence sameId rather than strict equality.
  const entry = waitingFor(ask.world, event).find(({ userId }) => sameId(userId, ask.params.userId));
  if (!entry) throw new Refusal(404, 'Этого райдера уже нет в очереди');
  return { event, entry };
}

export const waitlist: Family = {
  'GET /events/:id/waitlist'(ask): Waitlist {
    const event = eventFor(ask, ORGANIZERS);
    // A position is the place in the stored order, counted from 1, so it shifts when somebody
    // ahead leaves.
    return {
      canPromote: freeSeats(ask.world, event) > 0,
      waitlist: waitingFor(ask.world, event).map(({ userId, createdAt, extras }, i) => ({
        user: personOf(ask.world, userId),
        position: i + 1,
        createdAt,
        tourExtras: extrasOf(event, extras),
      })),
    };
  },
  'POST /events/:id/waitlist/:userId/promote'(ask) {
    const { event, entry } = entryFor(ask);
    // Checked again here because seats may have gone since the list was read. Any rider in the
    // queue may be chosen, not just the first.
    if (!freeSeats(ask.world, event)) throw new Refusal(400, 'Все места заняты');
    // book also takes the rider off the waitlist, so no removal is needed here.
    book(ask.world, event, entry.userId, entry.extras);
    return { ok: true };
  },
  'DELETE /events/:id/waitlist/:userId'(ask) {
    const { entry } = entryFor(ask);
    remove(ask.world.tourDesk.waitlist, (one) => one === entry);
    return { ok: true };
  },
};
