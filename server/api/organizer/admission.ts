/*
 * Runs the staff's desk for a race: start numbers, classes, stickers, review of papers and the
 * marshals of a qualification, with summary figures and brief results beside them. Handlers that
 * change a booking get it through bookingFor, which throws unless the caller has a fitting role,
 * and then write to the shared row in place. The figures are counted afresh from the live bookings
 * at each call.
 */
import { type RaceResultBrief, type StaffFigures } from '@/organizer/race/console/readRace';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { qualificationPointsOf } from '@server/world/course';
import { type EventRow } from '@server/world/events';
import { now } from '@server/world/time';
import { raceDay } from '@server/world/timing/rows';
import { standingsOf } from '@server/world/timing/standings';

import { type Family, Refusal } from '../ask';
import { placeInClass } from '../race/entries';
import { ADMITTERS, bookingFor, eventFor, isOneOf, ORGANIZERS } from './access';
import { bookingOf, bookingsOf, liveBookings } from './seats';
import { ownerOf } from './staff';

const OK = { ok: true };

export function staffFiguresOf(world: World, event: EventRow): StaffFigures {
  const entries = liveBookings(world, event).map((row) => bookingOf(world, row));
  const count = (counts: (entry: (typeof entries)[number]) => unknown) => entries.filter(counts).length;
  // Counts bookings, not papers: a rider with two missing papers adds one, and a rider with one
  // missing and one pending adds one to both figures.
  const docs = (wanted: string) => count((entry) => entry.docs?.some(({ status }) => status === wanted));
  const owner = ownerOf(world, event);
  return {
    routes: world.course.routes.filter(({ eventId }) => eventId === event.id).map(({ id }) => ({ id })),
    _count: { registrations: entries.length },
    regByStatus: {
      PENDING: count(({ status }) => status === 'PENDING'),
      ADMITTED: count(({ status }) => status === 'ADMITTED'),
    },
    docStats: { missing: docs('MISSING'), pending_review: docs('PENDING') },
    paymentStats: event.priceTiers?.length
      ? {
          total: entries.length,
          paid: count(({ paymentStatus }) => paymentStatus === 'PAID'),
          pending_confirm: count(({ paymentDocStatus }) => paymentDocStatus === 'PENDING'),
        }
      : null,
    organizer: owner ? { ownerId: owner, owner: personOf(world, owner) } : null,
  };
}

/** The desk of a race: numbers, classes, documents and stickers; and what its console asks beside them. */
export const admission: Family = {
  'PATCH /registrations/:id/number'(ask) {
    const { row, event } = bookingFor(ask, ADMITTERS);
    const { startNumber } = ask.body;
    // A booking without a known class leaves both bounds undefined, which switches the range check
    // off.
    const { numberFrom, numberTo } = event.classes?.find(({ id }) => id === row.classId) ?? {};
    // Both ends are allowed: for 100 to 199, 199 passes and 200 does not. Negating the whole range
    // also refuses an absent number, for which both comparisons are false.
    if (numberFrom && numberTo && !(startNumber >= numberFrom && startNumber <= numberTo))
      throw new Refusal(400, `Номера этого класса: ${numberFrom}–${numberTo}`);
    // The booking itself is left out, so sending its present number again succeeds.
    if (liveBookings(ask.world, event).some((one) => one !== row && one.startNumber === startNumber))
      throw new Refusal(400, 'Этот номер занят');
    row.startNumber = startNumber;
    return OK;
  },
  'PATCH /registrations/:id/class'(ask) {
    const { row, event } = bookingFor(ask, ADMITTERS);
    // The number is read back from the row after the merge, since a change of class may bring
    // another one.
    Object.assign(row, placeInClass(ask.world, event, ask.body.classId, row.userId));
    return { startNumber: row.startNumber };
  },
  'PATCH /registrations/:id/sticker'(ask) {
    const { issued, note } = ask.body;
    // Taking a sticker back clears its time as well; issuing it again stamps a new one.
    const sticker = { stickerIssued: issued, stickerNote: note, stickerIssuedAt: issued ? now() : null };
    Object.assign(bookingFor(ask, ADMITTERS).row, sticker);
    return OK;
  },
  'PATCH /documents/:id/review'(ask) {
    const { world, params, body } = ask;
    // Only events where the caller may admit are searched, so a paper from elsewhere ends in 404
    // and not in 403.
    const linked = world.events.rows
      .filter((event) => isOneOf(ask, event, ADMITTERS))
      .flatMap((event) => bookingsOf(world, event))
      .flatMap((row) => bookingOf(world, row).docs ?? [])
      .filter(({ documentId }) => String(documentId) === params.id);
    if (linked.length === 0) throw new Refusal(404, 'Документ не найден');
    // The same paper can hang on several bookings and also stand in world.documents; each match
    // gets the new status.
    const own = world.documents.filter(({ id }) => String(id) === params.id);
    for (const paper of [...linked, ...own]) paper.status = body.status;
    return OK;
  },

  'POST /events/:id/qualification/checkpoints/unassign-all'(ask) {
    // Points without a marshal are dropped first, so the answer counts only those that were really
    // freed.
    const manned = qualificationPointsOf(ask.world.course, eventFor(ask, ORGANIZERS).id).filter(
      ({ marshalId }) => marshalId,
    );
    for (const point of manned) point.marshalId = null;
    return { unassigned: manned.length };
  },
  'GET /results/event/:id': ({ world, params }): { results: RaceResultBrief[] } => ({
    results: standingsOf(world, raceDay(params.id!, 1)).map(({ status, place }) => ({
      status,
      result: { place },
    })),
  }),
};
