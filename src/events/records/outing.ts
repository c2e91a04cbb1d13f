import { type Id, type Sent } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';

/** The decoration of a friendly ride or a training. */
export type OutingInfo = Sent<{
  cover: string;
  tagline: string;
  rows: { title: string; text: string }[];
  levels: string[];
}>;

/** The event's record has the points at the top, the route's own answer inside `gpxData`. */
export type FriendlyRoute = Sent<{
  name: string;
  points: LatLng[];
  gpxData: { points: LatLng[] };
  distanceKm: number;
}>;

/** Whether the rider was at a friendly ride: with a track, by a mark, or not. */
export type Attendance = { kind: 'rode' | 'manual' | 'no'; km?: number | null };

export type InvitedClub = { id: Id } & Sent<{
  name: string;
  logoUrl: string;
  responded: number;
  members: number;
}>;
