/*
 * Fetches the favourites or the rider's own rides and turns both into the same kind of entry for a
 * list. fetchEntries picks the request, then hands the reply to favouriteEntry or rideEntries. The
 * comma flag travels down to the distance text. A failed request is not caught here and rejects
 * for the caller.
 */
import { api } from '@/core/api/client';
import { listOf, type Id, type Sent } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { formatDate } from '@/core/time/dates';
import { fmtDur } from '@/core/time/rideFormat';
import { FAVOURITE_TRACKS } from '@/trails/favourites';
import { type CommunityTrack, type TrackList } from '@/trails/records';

import { decC } from '../figures/tiles';

// The routes that the rider has at hand: his favourites and his own rides.

export type LoadList = 'fav' | 'rides';
export type LoadEntry = { id: Id; title: string; sub: string; difficulty?: number | null };

/** An entry of `GET /rides`, in either spelling. */
export type EarlierRide = { id: Id } & Sent<{
  distance_m: number;
  distanceM: number;
  started_at: string;
  startedAt: string;
  moving_time_s: number;
  duration_s: number;
  note: string;
}>;

const SHORTEST_M = 300;
const MOST_RIDES = 40;

const km = (metres: number, comma: boolean) => `${decC((metres / 1000).toFixed(1), comma)} км`;
/**
 * A recorded 0 is kept, since ?? passes on just null and undefined. With no distance at all the
 * ride counts as 0 m and drops out of the list.
 */
const metresOf = (ride: EarlierRide) => Number(ride.distance_m ?? ride.distanceM ?? 0);

export const favouriteEntry = (track: CommunityTrack, comma: boolean): LoadEntry => ({
  id: track.id,
  title: track.title || 'Трек',
  difficulty: track.difficulty,
  sub: dotted(
    track.distanceM != null && km(track.distanceM, comma),
    track.vehicleType === 'quad' ? 'квадроцикл' : 'мотоцикл',
    track.region,
  ),
});

function rideEntry(ride: EarlierRide, comma: boolean): LoadEntry {
  // An empty string parses to NaN, so a ride without a start time is titled by the general word
  // instead of a day.
  const start = Date.parse(ride.started_at ?? ride.startedAt ?? '');
  const day = Number.isNaN(start)
    ? 'Поездка'
    : formatDate(start, { weekday: 'short', day: 'numeric', month: 'long' });
  // Here || is used so that a moving time of 0 gives way to the full duration.
  const seconds = ride.moving_time_s || ride.duration_s || 0;
  return {
    id: ride.id,
    title: ride.note || day,
    sub: dotted(ride.note && day, km(metresOf(ride), comma), seconds > 0 && fmtDur(seconds)),
  };
}

/**
 * Short rides are dropped before the cut, so they take none of the 40 places. The order of the
 * reply is kept.
 */
export const rideEntries = (rides: readonly EarlierRide[], comma: boolean): LoadEntry[] =>
  rides
    .filter((ride) => metresOf(ride) >= SHORTEST_M)
    .slice(0, MOST_RIDES)
    .map((ride) => rideEntry(ride, comma));

export async function fetchEntries(list: LoadList, comma: boolean): Promise<LoadEntry[]> {
  if (list === 'fav') {
    const reply = await api.get<TrackList | null>(FAVOURITE_TRACKS);
    return listOf(reply?.tracks).map((track) => favouriteEntry(track, comma));
  }
  // The reply may be a bare array or an object that holds one under rides.
  const reply = await api.get<EarlierRide[] | Sent<{ rides: EarlierRide[] }> | null>('/rides');
  return rideEntries(Array.isArray(reply) ? reply : listOf(reply?.rides), comma);
}
