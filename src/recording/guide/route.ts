import { type LatLng } from '@/geo/distance';
import { isOnEarth } from '@/geo/place';

import { type Boxes, boxesAround, nearestPoint, type Segment } from './nearest';

// The route as a line on flat ground, in metres, and where on it a rider is. An arc position `s` on the line is the
// way from the start of the route, in metres.

const METRES_A_DEGREE = 111_320;
const LEAST_ROUTE_M = 20;
const LEAST_SEGMENT_M = 0.01;
const LOOP_LENGTH_M = 600;
const LOOP_GAP_M = 150;
const WINDOW_M = 400;
const TOLERANCE_M = 20;
const SAME_DEGREES = 1e-7;

/** A point that carries `brk` begins a new piece of the route. */
export type RoutePoint = LatLng & { brk?: string | null };

export type GuideRoute = {
  segs: Segment[];
  boxes: Boxes;
  /** The whole length. */
  L: number;
  /** How much narrower a degree of longitude is here. */
  k: number;
  isLoop: boolean;
};

const toPlane = ({ lat, lng }: LatLng, k: number) =>
  [lng * METRES_A_DEGREE * k, lat * METRES_A_DEGREE] as const;

/** null for a route that is too short to follow. */
export function buildRoute(points: readonly RoutePoint[]): GuideRoute | null {
  const origin = points.find(isOnEarth);
  if (!origin) return null;
  const k = Math.cos((origin.lat * Math.PI) / 180);

  const segs: Segment[] = [];
  let L = 0;
  for (let i = 1; i < points.length; i++) {
    const [a, b] = [points[i - 1]!, points[i]!];
    if (b.brk || !isOnEarth(a) || !isOnEarth(b)) continue;
    const [ax, ay] = toPlane(a, k);
    const [bx, by] = toPlane(b, k);
    const len = Math.hypot(bx - ax, by - ay);
    if (len < LEAST_SEGMENT_M) continue;
    segs.push({ ax, ay, bx, by, s0: L, len });
    L += len;
  }

  const [first, last] = [segs[0], segs.at(-1)];
  if (!first || !last || L < LEAST_ROUTE_M) return null;
  const gap = Math.hypot(last.bx - first.ax, last.by - first.ay);
  return { segs, boxes: boxesAround(segs), L, k, isLoop: L >= LOOP_LENGTH_M && gap <= LOOP_GAP_M };
}

/** The way from one arc position to another, below 0 against the order of the points. On a loop the short way. */
export function wayTo({ isLoop, L }: GuideRoute, from: number, to: number): number {
  const way = to - from;
  return isLoop ? way - L * Math.round(way / L) : way;
}

/**
 * The rider's place on the route: distance to it, its arc position and the bearing to it. Where the route passes
 * the same ground twice, `nearS`, the last known arc position, keeps the rider on the stretch that they are on.
 */
export function project(
  route: GuideRoute,
  lat: number,
  lng: number,
  nearS?: number,
): { d: number; s: number; brg: number } {
  const [x, y] = toPlane({ lat, lng }, route.k);
  const inWindow = (fromS: number, toS: number) =>
    (fromS <= nearS! && nearS! <= toS) ||
    Math.abs(wayTo(route, nearS!, fromS)) <= WINDOW_M ||
    Math.abs(wayTo(route, nearS!, toS)) <= WINDOW_M;

  const onward = nearS === undefined ? null : nearestPoint(route, x, y, inWindow);
  // Nothing can be nearer by more than the tolerance than what is within it.
  const nearest = onward && onward.d <= TOLERANCE_M ? onward : nearestPoint(route, x, y)!;
  const foot = onward && onward.d <= nearest.d + TOLERANCE_M ? onward : nearest;
  const degrees = (Math.atan2(foot.x - x, foot.y - y) * 180) / Math.PI;
  return { d: foot.d, s: foot.s, brg: (degrees + 360) % 360 };
}

/** The points of the route between two arc positions. A gap of the route stays one: the next piece carries `brk`. */
export function sliceRoute(route: GuideRoute | null, fromS: number, toS: number): RoutePoint[] {
  if (!route || !(toS > fromS)) return [];
  const slice: RoutePoint[] = [];
  let last: LatLng | null = null;
  for (let i = firstReaching(route.segs, fromS); i < route.segs.length; i++) {
    const { ax, ay, bx, by, s0, len } = route.segs[i]!;
    if (s0 > toS) break;
    const at = (s: number): LatLng => {
      const t = Math.max(0, Math.min(1, (s - s0) / len));
      return {
        lat: (ay + t * (by - ay)) / METRES_A_DEGREE,
        lng: (ax + t * (bx - ax)) / (METRES_A_DEGREE * route.k),
      };
    };
    const start = at(fromS);
    if (!last || !isSame(last, start)) slice.push(slice.length ? { ...start, brk: 'pause' } : start);
    last = at(toS);
    slice.push(last);
  }
  return slice;
}

const isSame = (a: LatLng, b: LatLng) =>
  Math.abs(a.lat - b.lat) <= SAME_DEGREES && Math.abs(a.lng - b.lng) <= SAME_DEGREES;

/** The first segment that does not end before an arc position. */
function firstReaching(segs: readonly Segment[], s: number): number {
  let [low, high] = [0, segs.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (segs[middle]!.s0 + segs[middle]!.len < s) low = middle + 1;
    else high = middle;
  }
  return low;
}
