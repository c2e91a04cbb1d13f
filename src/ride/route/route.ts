import { listOf, type Id, type Sent } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';
import { type MapPoint } from '@/maps/view/types';

/** A checkpoint of a race's course. */
export type RouteCheckpoint = { id: Id } & Sent<LatLng & { type: string; name: string }>;

/** The one route that the ride screen shows. Where it came from decides what may replace it. */
export type RideRoute = {
  pts: readonly MapPoint[];
  cps: readonly RouteCheckpoint[];
  src: 'event' | 'community' | 'ride' | 'gpx' | null;
};

export const NO_ROUTE: RideRoute = { pts: [], cps: [], src: null };

export const hasRoute = ({ pts }: Pick<RideRoute, 'pts'>): boolean => pts.length > 1;

/** The line of a published track or of a ride, its pieces parted by pauses. null when there is nothing to follow. */
export function routeToOverlay(
  track: Sent<{ route: LatLng[][]; points: LatLng[] }> | null | undefined,
): MapPoint[] | null {
  const pieces = listOf(track?.route);
  const pts = pieces.length
    ? pieces.flatMap((piece, n) =>
        listOf(piece).map((point, i): MapPoint => (n > 0 && i === 0 ? { ...point, brk: 'pause' } : point)),
      )
    : listOf(track?.points);
  return hasRoute({ pts }) ? pts : null;
}
