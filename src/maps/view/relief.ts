/*
 * Builds the polygons of a raised ribbon from a track: points are filtered, thinned, then paired,
 * and each pair gives one quad with its height `h`.
 */
import { type Feature, type Polygon, type Position } from 'geojson';

import { isOnEarth } from '@/geo/place';
import { isBrk } from '@/geo/track';

import { feature } from './features';
import { type MapPoint } from './types';

const FEWEST = 20;
const SEGMENTS = 350;
/**
 * About 6.7 m, so the ribbon is some 13 m wide.
 */
const HALF_WIDTH = 0.00006; // degrees of latitude

type Raised = MapPoint & { ele: number };
const isRaised = (point: MapPoint): point is Raised => Number.isFinite(point.ele) && isOnEarth(point);

/** A ribbon along the track that stands at the height ridden there, measured from the track's lowest point. */
export function elevationBand(points: readonly MapPoint[]): Feature<Polygon>[] {
  const raised = points.filter(isRaised);
  if (raised.length < FEWEST) return [];
  // Rounded down, so more may remain: 1000 points give step 2 and 500 kept.
  const step = Math.max(1, Math.floor(raised.length / SEGMENTS));
  // Breaks survive thinning, or the ribbon would bridge the gap.
  const kept = raised.filter((point, i) => i % step === 0 || isBrk(point));
  let lowest = Infinity;
  for (const { ele } of kept) lowest = Math.min(lowest, ele);

  const band: Feature<Polygon>[] = [];
  for (let i = 1; i < kept.length; i++) {
    const a = kept[i - 1]!;
    const b = kept[i]!;
    // Heights 410 and 420 over a lowest 300 give 115.
    const h = Math.round((a.ele + b.ele) / 2 - lowest);
    if (isBrk(b) || h < 2) continue;
    band.push(feature({ type: 'Polygon', coordinates: [aroundSegment(a, b)] }, { h }));
  }
  return band;
}

function aroundSegment(a: MapPoint, b: MapPoint): Position[] {
  const east = b.lng - a.lng;
  const north = b.lat - a.lat;
  // Two equal points would otherwise divide by zero.
  const length = Math.hypot(east, north) || 1;
  // Degrees of longitude shrink with latitude; at 60 the offset doubles.
  const dLng = ((-north / length) * HALF_WIDTH) / Math.cos((a.lat * Math.PI) / 180);
  const dLat = (east / length) * HALF_WIDTH;
  const start = [a.lng + dLng, a.lat + dLat];
  return [
    start,
    [b.lng + dLng, b.lat + dLat],
    [b.lng - dLng, b.lat - dLat],
    [a.lng - dLng, a.lat - dLat],
    start,
  ];
}
