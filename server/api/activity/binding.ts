/*
 * Answers which of a rider's rides go with which event, and ties or unties the two. Reads work
 * from both sides: an event lists its bound rides or the unbound ones from its days, and a ride
 * lists the events in which the rider has an entry. The tie itself lives on the ride, as eventId
 * with its mark boundAfterPublish, so the handlers here leave the events untouched.
 */
import { type BindCandidates, type EventCandidate } from '@/activity/binding/records';
import { type EventRow } from '@server/world/events';
import { type RideRecord } from '@server/world/rides';
import { dayAt } from '@server/world/time';

import { type Family, Refusal, rowOf } from '../ask';
import { entryOf, eventOf } from '../events/records';
import { dayOfRide, eventRides, ownRides, rideOf } from './records';

const HOUR_MS = 3_600_000;

/**
 * A missing duration counts as one day, and both ends are included: three days from 1 June take
 * rides begun on 1, 2 and 3 June.
 */
function isOnItsDays({ startDate, durationDays }: EventRow, ride: RideRecord): boolean {
  const start = Date.parse(startDate!);
  const day = dayOfRide(ride);
  return day >= dayAt(start) && day <= dayAt(start + ((durationDays ?? 1) - 1) * 24 * HOUR_MS);
}

const candidate = ({ id, title, type, startDate }: EventRow): EventCandidate => ({
  id,
  title,
  type,
  startDate,
});

function entry({ id, note, source, startedAt, distanceM, boundAfterPublish }: RideRecord) {
  return { id, note, source, startedAt, distanceM, boundAfterPublish };
}

export const rideBinding: Family = {
  'GET /events/:id/my-rides': (ask) => ({ rides: eventRides(ask).map(entry) }),

  'GET /events/:id/ride-candidates': (ask) => ({
    rides: ownRides(ask)
      .filter((ride) => !ride.eventId && isOnItsDays(eventOf(ask), ride))
      .map(entry),
  }),

  'GET /rides/:id/bind-candidates'(ask): BindCandidates {
    const ride = rideOf(ask);
    const mine = ask.world.events.rows.filter((row) => entryOf(ask, row));
    // Milliseconds between the two starts, whichever came first. Less than two hours sets
    // sameTime, and the same figure puts the nearest of the other events first.
    const apart = ({ startDate }: EventRow) => Math.abs(Date.parse(startDate!) - Date.parse(ride.startedAt));
    return {
      sameDay: mine
        .filter((row) => isOnItsDays(row, ride))
        .map((row) => ({ ...candidate(row), sameTime: apart(row) < 2 * HOUR_MS })),
      others: mine
        .filter((row) => !isOnItsDays(row, ride))
        .sort((a, b) => apart(a) - apart(b))
        .map(candidate),
    };
  },

  'POST /rides/:id/bind'(ask) {
    const ride = rideOf(ask);
    const event = rowOf(ask.world.events.rows, ask.body.eventId, 'Событие не найдено');
    // The entry is checked before anything is written, so a refusal leaves an earlier binding in
    // place; success replaces it.
    if (!entryOf(ask, event)) throw new Refusal(403, 'Вы не участник этого события');
    ride.eventId = event.id;
    ride.boundAfterPublish = event.type === 'RACE' && event.status === 'FINISHED';
    return { ok: true, boundAfterPublish: ride.boundAfterPublish };
  },

  'DELETE /rides/:id/bind'(ask) {
    Object.assign(rideOf(ask), { eventId: null, boundAfterPublish: false });
    return { ok: true };
  },
};
