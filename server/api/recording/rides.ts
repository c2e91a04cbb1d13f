/*
 * Stores the track a phone delivers after a ride, either on its own or tied to an event. Both
 * routes go through keepRide, which makes sending the same ride again harmless, and both answer a
 * short ride with saved: false and not with an error.
 */
import { trackKm } from '@/recording/queuedTrack';
import { type TrackPoint } from '@/recording/records';
import { type RideRecord } from '@server/world/rides';

import { type Ask, type Family } from '../ask';

const SHORTEST_RIDE_M = 50;

/** Keeps the ride, or finds the one that came before under the same id. null: too short to keep. */
function keepRide({ world, me, body }: Ask, eventId: string | null): RideRecord | null {
  // The phone chooses the id, so the owner is compared too. A repeat returns the first ride
  // unchanged, whatever points it brings.
  const known = world.rides.find((ride) => ride.id === body.id && ride.ownerId === me.id);
  if (known) return known;
  const points = body.points as TrackPoint[];
  const distanceM = Math.round(trackKm(points) * 1000);
  // Distance is already rounded: 49.6 m counts as 50 and is kept, 49.4 m is not. Past this line
  // the first and last points exist, which the default times below rely on.
  if (points.length < 2 || distanceM < SHORTEST_RIDE_M) return null;
  const startedAt = body.startedAt ?? points[0]!.t;
  const endedAt = body.endedAt ?? points.at(-1)!.t;
  const ride: RideRecord = {
    id: body.id,
    ownerId: me.id,
    eventId,
    note: body.note ?? null,
    startedAt,
    endedAt,
    distanceM,
    durationS: Math.round((Date.parse(endedAt) - Date.parse(startedAt)) / 1000),
    movingTimeS: body.movingTimeS ?? null,
    points,
    source: body.source ?? 'APP',
    device: body.device ?? null,
  };
  world.rides.push(ride);
  return ride;
}

const TOO_SHORT = { saved: false, reason: 'too_short' };

/** What a phone delivers after a ride. */
export const rides: Family = {
  'POST /rides'(ask) {
    const ride = keepRide(ask, null);
    return ride
      ? { saved: true, id: ride.id, distanceM: ride.distanceM, durationS: ride.durationS }
      : TOO_SHORT;
  },

  'POST /events/:id/participant-track'(ask) {
    const ride = keepRide(ask, ask.params.id!);
    return ride
      ? { saved: true, rideId: ride.id, distanceM: ride.distanceM, durationS: ride.durationS }
      : TOO_SHORT;
  },
};
