/*
 * Serves single rides and the rider's result at an event: showing a ride, editing its note,
 * deleting it and splitting it by source. Stored rides are turned into records by adding what
 * other parts of the world know of them, such as the event, the engine hours and the score.
 * Changes are made directly on the stored rows, so their order matters where a handler both copies
 * and alters a ride. The joining of several rides into one is shared with other modules.
 */
import { type MyEventResult, type OutingRecord, type RideSource } from '@/activity/records';
import { type RideRecord } from '@server/world/rides';
import { totalsOf } from '@server/world/rides/season';
import { dayAt } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { eventOf } from '../events/records';
import { finishOf } from '../passport/finishes';
import { eventRides, rideOf } from './records';
import { scoreOf } from './score';

const DAY_MS = 86_400_000;
const HR_MAX_BY_AGE = 186;

/**
 * The sources carry no track of their own, so each is shown with the times, distance and point
 * count of the whole ride.
 */
const sourcesOf = ({
  sources,
  startedAt,
  endedAt,
  distanceM,
  points,
}: RideRecord): RideSource[] | undefined =>
  sources?.map((source) => ({ ...source, startedAt, endedAt, distanceM, pointCount: points.length }));

const eventOfRide = ({ world }: Ask, ride: RideRecord) =>
  world.events.rows.find(({ id }) => id === ride.eventId);

function recordOf(ask: Ask, ride: RideRecord): OutingRecord {
  // The fields named before the rest stay out of the answer; the event's id comes back as part of
  // the event object.
  const { ownerId, eventId, endedAt, device, boundAfterPublish, ...shown } = ride;
  const event = eventOfRide(ask, ride);
  // A log entry without its own figure counts the ride's duration, so 5400 seconds give 1.5 hours.
  // No entry at all gives null, which is not the same as zero hours.
  const logged = ask.world.garage.hoursEntries.find(({ rideId }) => rideId === ride.id);
  return {
    ...shown,
    sources: sourcesOf(ride),
    event: event ? { id: event.id, type: event.type, title: event.title } : null,
    communityTrackId: ask.world.trails.tracks.find(({ id }) => id === ride.communityTrackId)?.id ?? null,
    motoHours: logged ? (logged.deltaHours ?? ride.durationS / 3600) : null,
    motorcycleId: logged?.motoId,
    hrMaxAge: HR_MAX_BY_AGE,
    score: scoreOf(ask.world, ride),
  };
}

/** Several rides as one, with a pause between them. */
export function joined(rides: RideRecord[]): RideRecord | undefined {
  // No rides give undefined, and a single one is returned as it is, not as a copy, so callers must
  // not alter the result.
  if (rides.length < 2) return rides[0];
  // The first point of each later ride is marked as a pause, so that the way between two rides is
  // not taken for riding. This relies on the rides being in order of time.
  const points = rides.flatMap(({ points: [first, ...rest] }, i) => [
    i ? { ...first!, brk: 'pause' as const } : first!,
    ...rest,
  ]);
  // Id, note and binding come from the first ride. The duration is set last, as a plain sum: two
  // rides of 3600 s make 7200, however long the break between them was.
  return {
    ...rides[0]!,
    ...totalsOf(points),
    durationS: rides.reduce((sum, ride) => sum + ride.durationS, 0),
  };
}

/** The rider's own friendly ride, to which nobody else has come. */
function emptyEventOf(ask: Ask, ride: RideRecord) {
  const event = eventOfRide(ask, ride);
  // Three things keep an event from going with its ride: it is of another type, the rider is not
  // its organizer, or someone else is involved. Another ride bound to it counts, even one of the
  // rider's own, and so does an accepted invite. A pending invite does not, and is reported so
  // that the app can mention it.
  if (event?.type !== 'FRIENDLY' || event.staff[ask.me.id] !== 'organizer') return undefined;
  const { rides, earlierRides } = ask.world;
  const hasOthers = [...earlierRides, ...rides].some((other) => other !== ride && other.eventId === event.id);
  return hasOthers || Object.values(event.invites).includes('GOING') ? undefined : event;
}

export const outings: Family = {
  'GET /rides/:id': (ask) => recordOf(ask, rideOf(ask)),

  'PATCH /rides/:id'(ask) {
    const ride = rideOf(ask);
    // A note of nothing but spaces is stored as null.
    ride.note = String(ask.body.note ?? '').trim() || null;
    return { note: ride.note };
  },

  'GET /rides/:id/delete-info'(ask) {
    const event = emptyEventOf(ask, rideOf(ask));
    const pendingInvites = Object.values(event?.invites ?? {}).includes('PENDING');
    return { emptyEvent: event ? { title: event.title, pendingInvites } : null };
  },

  'DELETE /rides/:id'(ask) {
    const { world, query } = ask;
    const ride = rideOf(ask);
    // Worked out while the ride still exists, and checked again here: the event may have gained a
    // guest since delete-info was asked.
    const event = query.get('withEvent') === '1' ? emptyEventOf(ask, ride) : undefined;
    // The ride may lie in either list. Comparing the objects themselves leaves the other rows
    // alone, and when no event is to go, the undefined below matches no row.
    for (const rides of [world.earlierRides, world.rides]) remove(rides, (one) => one === ride);
    remove(world.events.rows, (one) => one === event);
    return { eventDeleted: Boolean(event) };
  },

  // The recordings share one line here; what tells them apart is the pulse, which stays with the watch.
  'POST /rides/:id/split'(ask) {
    const ride = rideOf(ask);
    const chosen = rowOf(ride.sources ?? [], ask.body.sourceId, 'Источник не найден');
    const others = ride.sources!.filter((source) => source !== chosen);
    // Something has to stay behind: splitting off the sole source would leave the old ride without
    // any.
    if (!others.length) throw new Refusal(409, 'В поездке один источник');
    // A part without the watch loses the pulse from its points, and with it the two fields that
    // say where pulse and elevation came from.
    const madeOf = (sources: typeof others): Partial<RideRecord> => ({
      sources,
      source: sources[0]!.source,
      ...(!sources.some(({ source }) => source === 'WATCH') && {
        points: ride.points.map(({ hr, ...point }) => point),
        hrSource: undefined,
        eleSource: undefined,
      }),
    });
    const id = `${ride.id}-${chosen.id}`;
    // The copy has to be made before the old ride is changed. If the watch is split off, it takes
    // the points with their pulse, which the next line strips from the old ride. A ride "r1" and a
    // source "s2" give the id "r1-s2".
    ask.world.rides.push({ ...ride, ...madeOf([chosen]), id, note: null, communityTrackId: undefined });
    Object.assign(ride, madeOf(others));
    return { id };
  },

  'GET /events/:id/my-result'(ask): MyEventResult {
    const { world, me } = ask;
    const event = eventOf(ask);
    const { id, title, type, startDate } = event;
    const finish = finishOf(world, event, me.id);
    const day = ask.query.get('day');
    // Heeds the day in the query, so the result covers either one day of the event or all of the
    // rider's rides there.
    const ride = joined(eventRides(ask));
    const entry = world.events.registrations.find(
      ({ eventId, userId }) => eventId === id && userId === me.id,
    );
    const logged = world.garage.hoursEntries.find(
      ({ eventId, ownerId }) => eventId === id && ownerId === me.id,
    );
    // The number of the day counts from one: for an event that starts on 1 June, 3 June is two
    // days later and gives 3. Without a ride the points are an empty list and the ride's figures
    // are left out, while number, hours and race result still stand.
    return {
      event: { title, type, date: startDate },
      ...(day && { day, dayN: (Date.parse(day) - Date.parse(dayAt(Date.parse(startDate!)))) / DAY_MS + 1 }),
      startNumber: entry?.startNumber,
      motoHours: logged?.deltaHours,
      race: finish && { position: finish.place, totalSec: finish.seconds, ratingPoints: finish.points },
      points: ride?.points ?? [],
      ...(ride && {
        distanceKm: ride.distanceM / 1000,
        durationSec: ride.durationS,
        score: scoreOf(world, ride),
        source: ride.source,
        hrSource: ride.hrSource,
        eleSource: ride.eleSource,
        hrMaxAge: HR_MAX_BY_AGE,
      }),
    };
  },
};
