/*
 * Lets a rider book an event, cancel, attach a payment document, wait for a seat and say whether
 * they came. Bookings are rows in world.events.registrations, the queue is kept apart in the tour
 * desk's waitlist, and attendance marks sit on the event itself. Booking runs its checks first,
 * creates the row next and then fills it according to the type of event, so a refused rider leaves
 * no row behind.
 */
import { requiredKinds } from '@/events/entry';
import { mediaUrl } from '@server/world/media';
import { now } from '@server/world/time';
import { placeAt } from '@server/world/valley';

import { type Ask, type Family, keepUpload, Refusal, remove, rowOf } from '../ask';
import { book, bookingsOf, freeSeats, leave, waitingFor } from '../organizer/seats';
import { grantDiscount, placeInClass } from '../race/entries';
import { participantsOf, peopleOf, whyClosed, withDocuments } from './page';
import { eventOf } from './records';

/**
 * Searches among the rider's own rows, so somebody else's registration is answered as not found,
 * just like an unknown id.
 */
function ownBooking({ world, me, params }: Ask) {
  const mine = world.events.registrations.filter(({ userId }) => userId === me.id);
  const row = rowOf(mine, params.id, 'Заявка не найдена');
  return { row, event: rowOf(world.events.rows, row.eventId) };
}

/** A rider's own way into an event, and out of it. */
export const joining: Family = {
  'POST /registrations'({ world, me, body }) {
    const event = rowOf(world.events.rows, body.eventId, 'Событие не найдено');
    // Read before the new row is made, as it decides two things: any status but REJECTED blocks a
    // second booking, and an earlier rejected one makes this reapplied.
    const before = bookingsOf(world, event).find(({ userId }) => userId === me.id);
    if (!me.name) throw new Refusal(400, 'Укажите имя и фамилию в профиле');
    if (before && before.status !== 'REJECTED') throw new Refusal(400, 'Вы уже записаны');
    const closed = whyClosed(world, event);
    if (closed) throw new Refusal(400, closed);
    // For anything but a race this is false, and Object.assign then copies nothing. The place is
    // worked out before the row is booked, so a failure here leaves no booking.
    const place = event.type === 'RACE' && placeInClass(world, event, body.classId, me.id);
    const row = book(world, event, me.id, body.extras ?? []);
    Object.assign(row, place && { ...place, motorcycleId: body.motorcycleId });
    // Runs once the class fields are on the row it is given.
    if (place) grantDiscount(world, event, row);
    // Training needs no approval: the rider is admitted at once.
    if (event.type === 'TRAINING') row.status = 'ADMITTED';
    // Missing documents are the required kinds with no document of that type on the registration.
    // If two kinds are required and one is attached, the other is returned.
    const registration = withDocuments(world, event, row);
    return {
      registration,
      startNumber: row.startNumber,
      reapplied: Boolean(before),
      missingDocs: requiredKinds(event.requiredDocs).filter(
        (kind) => !registration.docs.some(({ document }) => document?.type === kind),
      ),
    };
  },
  'DELETE /registrations/:id'(ask) {
    const { row, event } = ownBooking(ask);
    // The row is still held here after its removal, so leave can be told whose seat was given up.
    remove(ask.world.events.registrations, (one) => one === row);
    leave(ask.world, event, row.userId);
    return { ok: true };
  },
  async 'POST /registrations/:id/payment-doc'(ask) {
    const { row } = ownBooking(ask);
    // The upload is awaited first, so if it fails the row keeps its former payment state. A later
    // document sets the status back to PENDING.
    const { path } = await keepUpload(ask, 'file');
    Object.assign(row, { paymentDocStatus: 'PENDING', paymentDocUrl: mediaUrl(path) });
    return { ok: true };
  },
  'GET /registrations/my': ({ world, me }) => ({
    registrations: world.events.registrations
      .filter(({ userId }) => userId === me.id)
      .map((row) => withDocuments(world, rowOf(world.events.rows, row.eventId), row)),
  }),

  'POST /events/:id/waitlist'(ask) {
    const { world, me, body } = ask;
    const event = eventOf(ask);
    // Waiting makes sense just for a full event; with seats left the rider is refused here.
    if (freeSeats(world, event) > 0) throw new Refusal(409, 'Есть свободные места');
    // A function, because the place is asked for again after the push. Not found is -1, so adding
    // 1 gives 0, meaning not waiting; index 2 is position 3. Someone already in the queue keeps
    // their place and is not added twice.
    const position = () => waitingFor(world, event).findIndex(({ userId }) => userId === me.id) + 1;
    if (!position())
      world.tourDesk.waitlist.push({
        eventId: event.id,
        userId: me.id,
        extras: body.extras ?? [],
        createdAt: now(),
      });
    return { position: position() };
  },
  'DELETE /events/:id/waitlist'({ world, me, params }) {
    remove(world.tourDesk.waitlist, ({ eventId, userId }) => eventId === params.id && userId === me.id);
    return { ok: true };
  },

  'GET /events/:id/tour-participants': (ask) => peopleOf(ask, eventOf(ask)),
  'GET /events/:id/participants-live': (ask) => ({ participants: participantsOf(ask, eventOf(ask)) }),
  'POST /events/:id/attended'(ask) {
    // The table is created on the event at the first mark, so the writes below last beyond this
    // call.
    const marks = (eventOf(ask).attendance ??= {});
    // Null or a missing value clears the mark, whereas false is an answer of its own and is stored
    // as 'no'.
    if (ask.body.attended == null) delete marks[ask.me.id];
    else marks[ask.me.id] = { kind: ask.body.attended ? 'manual' : 'no' };
    return { ok: true };
  },

  // Every town lies in the valley.
  'open GET /geocoder/search'() {
    // The search text is not read: every query gets this one place, with coordinates as strings
    // and lng sent as lon.
    const { lat, lng } = placeAt('Ключегорск');
    return [{ lat: String(lat), lon: String(lng) }];
  },
};
