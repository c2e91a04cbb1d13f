/*
 * Turns a route's parameters into an outing and loads it as one `OutingRecord`, whether it is a
 * personal ride or a result at an event. `readLink` comes first, and its `outing` and `day` go to
 * `loadOuting`. The main request must succeed, while the timing's figures and a bound event's
 * result are extras whose failure is swallowed. `ofEvent` puts the event's fields in the same form
 * for both paths.
 */
import { apiPath } from '@/core/api/apiPath';
import { ApiError } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { dateInZone } from '@/core/time/zones';
import { tzOfPlace } from '@/events/dates';

import { type MyEventResult, type OutingRaceResult, type OutingRecord, type OutingRef } from '../records';

export type OutingLinkParams = Partial<
  Record<'eventId' | 'day' | 'rideId' | 'id' | 'share', string | string[]>
>;

/** What the route names. Of a key that is given twice the first value counts. */
export function readLink(params: OutingLinkParams) {
  // Wrapping and flattening treats a string and an array alike: `['7', '8']` gives `'7'`. An empty
  // string becomes undefined, so `?day=` counts as no day.
  const first = (key: keyof OutingLinkParams) => [params[key]].flat()[0] || undefined;
  const [eventId, day] = [first('eventId'), first('day')];
  // An event id wins over any ride id. With neither, the ride id is empty and `loadRide` rejects
  // it before asking the server.
  const outing: OutingRef = eventId
    ? { isEvent: true, eventId, day }
    : { isEvent: false, rideId: first('rideId') ?? first('id') ?? '' };
  return { outing, day, wantsShare: first('share') === '1' };
}

/** What is read here of GET /events/:id/race/my-result. */
type RaceFigures = Sent<{
  registered: boolean;
  place: number;
  effectiveTimeSec: number;
  totalTimeSec: number;
  penaltySec: number;
}>;

const onDay = (path: string, day?: string) => (day ? path + apiPath`?day=${day}` : path);

/** The timing's own figures. Without them the outing is shown all the same. */
async function raceOf(
  eventId: Id,
  type?: string | null,
  day?: string,
): Promise<OutingRaceResult | undefined> {
  // Other event types have no timing to ask for, so the request is spared.
  if (type !== 'RACE') return undefined;
  const path = onDay(apiPath`/events/${eventId}/race/my-result`, day);
  const timed = await readFresh<RaceFigures>(path).catch(() => null);
  // A failed request, an empty answer and an unregistered rider all end here, and the event's own
  // race figures then stay. Otherwise seconds become whole minutes: a penalty of 90 gives 2, 20
  // gives 0, and 0 gives null.
  if (!timed?.registered) return undefined;
  return {
    position: timed.place || null,
    totalSec: timed.effectiveTimeSec || timed.totalTimeSec || null,
    penaltyMin: timed.penaltySec ? Math.round(timed.penaltySec / 60) : null,
    ratingPoints: null,
  };
}

/**
 * The timing is laid over the event's race figures key by key, nulls included: place 9 with 40
 * points becomes place 3 with null points.
 */
const ofEvent = (
  event: MyEventResult['event'],
  result: MyEventResult,
  race?: OutingRaceResult,
): OutingRecord => ({
  _type: event?.type,
  _eventTitle: event?.title,
  _startNumber: result.startNumber,
  _motoHours: result.motoHours,
  _race: race ? { ...result.race, ...race } : result.race,
});

async function loadResult(eventId: string, day?: string): Promise<OutingRecord> {
  const result = await readFresh<MyEventResult>(onDay(apiPath`/events/${eventId}/my-result`, day));
  const { event, dayN } = result;
  const points = listOf(result.points);
  // Needs a point of the track to find the zone. Without a day or a point the start falls back to
  // the event's full date and `_dateOnly` is false.
  const [first] = points;
  // An event's days are those of its own zone. It is not told, but the track lies in it.
  const civilDay = (day && result.day) || (first && dateInZone(event?.date, tzOfPlace(first)));
  return {
    ...ofEvent(event, result, await raceOf(eventId, event?.type, day)),
    note: `${event?.title || 'Событие'}${dayN ? ` · день ${dayN}` : ''}`,
    startedAt: civilDay || event?.date,
    _dateOnly: Boolean(civilDay),
    points,
    distanceM: Math.round((result.distanceKm ?? 0) * 1000),
    durationS: result.durationSec ?? 0,
    source: result.source || null,
    hrSource: result.hrSource || null,
    eleSource: result.eleSource || null,
    hrMaxAge: result.hrMaxAge || null,
    score: result.score,
  };
}

async function loadRide(rideId: string, day?: string): Promise<OutingRecord> {
  // An empty id would otherwise address the list path instead of a ride.
  if (!rideId) throw new ApiError('Не найдено', 404);
  const ride = await readFresh<OutingRecord>(apiPath`/rides/${rideId}`);
  const { event } = ride;
  if (!event?.id) return ride;
  // The ride can stand without its event's result, so an error here becomes null and the ride is
  // returned as it was read.
  const result = await readFresh<MyEventResult>(apiPath`/events/${event.id}/my-result`).catch(() => null);
  // Event fields come last and replace those of the same name in the ride.
  return result ? { ...ride, ...ofEvent(event, result, await raceOf(event.id, event.type, day)) } : ride;
}

/** A personal ride, or the rider's result at an event, as one record. */
export const loadOuting = (outing: OutingRef, day?: string): Promise<OutingRecord> =>
  outing.isEvent ? loadResult(outing.eventId, day) : loadRide(outing.rideId, day);
