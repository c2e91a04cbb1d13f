import { type LatLng } from '@/geo/distance';
import { type Break } from '@/recording/records';

import { type RidePoint } from '../records';
import { type Axis, axisOf, brkOf, isNumber, isPulse, kmh, ptSpeed } from './axis';

// Plain loops throughout: a day's ride has a hundred thousand points, and the rider waits for them.

/** A point with a height. `d` is in metres, `ts` in milliseconds, `v` in km/h. */
export type ElevPoint = LatLng & {
  d: number;
  ele: number;
  ts: number | null;
  hr: number | null;
  v: number | null;
  /** A break lies between this point and the one with a height before it. */
  brk?: Break;
};
export type HrSample = { d: number; hr: number; ts: number | null };
type FastestPoint = LatLng & { kmh: number };

export type RideStats = {
  maxKmh: number;
  gain: number;
  loss: number;
  haveEle: boolean;
  elevPts: ElevPoint[];
  hrPts: HrSample[];
  avgHr: number | null;
  maxHr: number | null;
  minEle: number | null;
  maxEle: number | null;
  maxSpdPt: FastestPoint | null;
  maxElePt: ElevPoint | null;
  movingSec: number;
};

/** A smaller change of height is the receiver's noise. */
export const CLIMB_STEP_M = 1;
/** A longer step says nothing of what the rider did meanwhile. */
export const LONGEST_STEP_S = 180;
export const SLOWEST_KMH = 2;
export const FEWEST_SAMPLES = 5;

const timeOrNull = (ts: number) => (Number.isNaN(ts) ? null : ts);

function heightsOf(points: readonly RidePoint[], { d, ts }: Axis) {
  const elevPts: ElevPoint[] = [];
  let gain = 0;
  let loss = 0;
  let baseline = NaN;
  let lowest = Infinity;
  let maxElePt: ElevPoint | null = null;
  let pending: Break | null = null;
  for (let i = 0; i < points.length; i++) {
    const point = points[i]!;
    const brk = brkOf(point);
    if (brk && pending !== 'pause') pending = brk;
    if (brk === 'pause') baseline = NaN;
    const { lat, lng, ele, hr } = point;
    if (!isNumber(ele)) continue;
    if (ele - baseline > CLIMB_STEP_M) gain += ele - baseline;
    else if (baseline - ele > CLIMB_STEP_M) loss += baseline - ele;
    baseline = ele;
    const made: ElevPoint = {
      d: d[i]!,
      ele,
      lat,
      lng,
      ts: timeOrNull(ts[i]!),
      hr: isNumber(hr) ? hr : null,
      v: ptSpeed(point),
    };
    if (pending && elevPts.length) made.brk = pending;
    pending = null;
    elevPts.push(made);
    if (ele < lowest) lowest = ele;
    if (!maxElePt || ele > maxElePt.ele) maxElePt = made;
  }
  return {
    gain: Math.round(gain),
    loss: Math.round(loss),
    haveEle: elevPts.length > 0,
    elevPts,
    minEle: maxElePt && Math.round(lowest),
    maxEle: maxElePt && Math.round(maxElePt.ele),
    maxElePt,
  };
}

function pulseOf(points: readonly RidePoint[], { d, ts }: Axis) {
  const hrPts: HrSample[] = [];
  let sum = 0;
  let highest = 0;
  for (let i = 0; i < points.length; i++) {
    const { hr } = points[i]!;
    if (!isPulse(hr)) continue;
    hrPts.push({ d: d[i]!, hr, ts: timeOrNull(ts[i]!) });
    sum += hr;
    if (hr > highest) highest = hr;
  }
  const isEnough = hrPts.length >= FEWEST_SAMPLES;
  return { hrPts, avgHr: isEnough ? Math.round(sum / hrPts.length) : null, maxHr: isEnough ? highest : null };
}

function movingSeconds(points: readonly RidePoint[], { d, ts }: Axis): number {
  let moving = 0;
  for (let i = 1; i < points.length; i++) {
    const { brk } = points[i]!;
    const seconds = (ts[i]! - ts[i - 1]!) / 1000;
    if (brk === 'pause' || !(seconds > 0)) continue;
    const isMoving = seconds <= LONGEST_STEP_S && kmh(d[i]! - d[i - 1]!, seconds) >= SLOWEST_KMH;
    if (isMoving || brk === 'lost') moving += seconds;
  }
  return Math.round(moving);
}

const IMPOSSIBLE_KMH = { recorded: 200, reckoned: 140 };

/** Without recorded speeds, over two steps at a time: one stray fix must not set a record. */
function fastestBySteps(points: readonly RidePoint[], { d, ts }: Axis): FastestPoint | null {
  let fastest: FastestPoint | null = null;
  let metresBefore = NaN;
  let secondsBefore = NaN;
  for (let i = 1; i < points.length; i++) {
    const point = points[i]!;
    const seconds = (ts[i]! - ts[i - 1]!) / 1000;
    if (brkOf(point) || !(seconds > 0 && seconds <= 60)) continue;
    const metres = d[i]! - d[i - 1]!;
    const speed = kmh(metres + metresBefore, seconds + secondsBefore);
    if (speed > (fastest?.kmh ?? 0) && speed < IMPOSSIBLE_KMH.reckoned) {
      fastest = { lat: point.lat, lng: point.lng, kmh: speed };
    }
    metresBefore = metres;
    secondsBefore = seconds;
  }
  return fastest;
}

function fastestOf(points: readonly RidePoint[], axis: Axis): FastestPoint | null {
  let fastest: FastestPoint | null = null;
  let recorded = 0;
  for (let i = 0; i < points.length; i++) {
    const point = points[i]!;
    const speed = ptSpeed(point);
    if (speed === null) continue;
    recorded++;
    if (speed > (fastest?.kmh ?? 0) && speed < IMPOSSIBLE_KMH.recorded) {
      fastest = { lat: point.lat, lng: point.lng, kmh: speed };
    }
  }
  return recorded >= FEWEST_SAMPLES ? fastest : fastestBySteps(points, axis);
}

/** What the phone can tell of a ride beyond the server's totals. */
export function deriveStats(points: readonly RidePoint[], axis = axisOf(points)): RideStats {
  const maxSpdPt = fastestOf(points, axis);
  return {
    maxKmh: Math.round(maxSpdPt?.kmh ?? 0),
    ...heightsOf(points, axis),
    ...pulseOf(points, axis),
    maxSpdPt,
    movingSec: movingSeconds(points, axis),
  };
}

/** NaN when one of the two has no time. */
export const secondsBetween = (before: { ts: number | null }, after: { ts: number | null }): number =>
  before.ts === null || after.ts === null ? NaN : (after.ts - before.ts) / 1000;
