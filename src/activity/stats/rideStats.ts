import { type LatLng } from '@/geo/distance';

import { type RidePoint } from '../records';
import { type Axis, axisOf, BRK, kmh, pointsWith } from './axis';

// Plain loops throughout: a day's ride has a hundred thousand points, and the rider waits for them.

/** The points that have a height. */
export type ElevPoints = Axis;
/** The points that have a believable pulse. */
export type HrSamples = Axis;
type FastestPoint = LatLng & { kmh: number };

export type RideStats = {
  maxKmh: number;
  gain: number;
  loss: number;
  haveEle: boolean;
  elevPts: ElevPoints;
  hrPts: HrSamples;
  avgHr: number | null;
  maxHr: number | null;
  minEle: number | null;
  maxEle: number | null;
  maxSpdPt: FastestPoint | null;
  maxElePt: (LatLng & { ele: number }) | null;
  movingSec: number;
  /** The metres of the steps that `movingSec` counts, but for impossible ones. */
  movingM: number;
};

/** What counts in the step from one point to the next. */
export const STEP = {
  /** A smaller change of height is the receiver's noise. */
  climbM: 1,
  /** A longer step says nothing of what the rider did meanwhile. */
  longestS: 180,
  /** Metres a second: 2 km/h. */
  slowest: 2 / 3.6,
};
export const FEWEST_SAMPLES = 5;

const placeAt = ({ points }: Axis, i: number): LatLng => ({ lat: points[i]!.lat, lng: points[i]!.lng });

function heightsOf(elevPts: ElevPoints) {
  const { pause } = BRK;
  const { length, ele, brk } = elevPts;
  let gain = 0;
  let loss = 0;
  let lowest = 0;
  let highest = 0;
  for (let i = 1; i < length; i++) {
    if (ele[i]! < ele[lowest]!) lowest = i;
    if (ele[i]! > ele[highest]!) highest = i;
    if (brk[i] === pause) continue;
    const rise = ele[i]! - ele[i - 1]!;
    if (rise > STEP.climbM) gain += rise;
    else if (-rise > STEP.climbM) loss -= rise;
  }
  const haveEle = length > 0;
  return {
    gain: Math.round(gain),
    loss: Math.round(loss),
    haveEle,
    elevPts,
    minEle: haveEle ? Math.round(ele[lowest]!) : null,
    maxEle: haveEle ? Math.round(ele[highest]!) : null,
    maxElePt: haveEle ? { ...placeAt(elevPts, highest), ele: ele[highest]! } : null,
  };
}

function pulseOf(hrPts: HrSamples) {
  const { length, hr } = hrPts;
  let sum = 0;
  let highest = 0;
  for (let i = 0; i < length; i++) {
    sum += hr[i]!;
    if (hr[i]! > highest) highest = hr[i]!;
  }
  const isEnough = length >= FEWEST_SAMPLES;
  return { hrPts, avgHr: isEnough ? Math.round(sum / length) : null, maxHr: isEnough ? highest : null };
}

const IMPOSSIBLE_KMH = { recorded: 200, reckoned: 140 };

function motionOf({ length, d, ts, brk }: Axis): Pick<RideStats, 'movingSec' | 'movingM'> {
  const { pause, lost } = BRK;
  let movingSec = 0;
  let movingM = 0;
  for (let i = 1; i < length; i++) {
    const seconds = (ts[i]! - ts[i - 1]!) / 1000;
    if (brk[i] === pause || !(seconds > 0)) continue;
    const metres = d[i]! - d[i - 1]!;
    const isMoving = seconds <= STEP.longestS && metres >= STEP.slowest * seconds;
    if (!isMoving && brk[i] !== lost) continue;
    movingSec += seconds;
    // One stray fix would add thousands of kilometres.
    if (kmh(metres, seconds) < IMPOSSIBLE_KMH.recorded) movingM += metres;
  }
  return { movingSec: Math.round(movingSec), movingM };
}

/** Without recorded speeds, over two steps at a time: one stray fix must not set a record. */
function fastestBySteps(axis: Axis): FastestPoint | null {
  const { length, d, ts, brk } = axis;
  let fastest: FastestPoint | null = null;
  let metresBefore = NaN;
  let secondsBefore = NaN;
  for (let i = 1; i < length; i++) {
    const seconds = (ts[i]! - ts[i - 1]!) / 1000;
    if (brk[i] || !(seconds > 0 && seconds <= 60)) continue;
    const metres = d[i]! - d[i - 1]!;
    const speed = kmh(metres + metresBefore, seconds + secondsBefore);
    if (speed > (fastest?.kmh ?? 0) && speed < IMPOSSIBLE_KMH.reckoned) {
      fastest = { ...placeAt(axis, i), kmh: speed };
    }
    metresBefore = metres;
    secondsBefore = seconds;
  }
  return fastest;
}

function fastestOf(axis: Axis): FastestPoint | null {
  const { length, v } = axis;
  let top = 0;
  let at = 0;
  let recorded = 0;
  for (let i = 0; i < length; i++) {
    const speed = v[i]!;
    if (!Number.isNaN(speed)) recorded++;
    if (!(speed > top && speed < IMPOSSIBLE_KMH.recorded)) continue;
    top = speed;
    at = i;
  }
  if (recorded < FEWEST_SAMPLES) return fastestBySteps(axis);
  return top ? { ...placeAt(axis, at), kmh: top } : null;
}

/** What the phone can tell of a ride beyond the server's totals. */
export function deriveStats(points: readonly RidePoint[], axis = axisOf(points)): RideStats {
  const maxSpdPt = fastestOf(axis);
  return {
    maxKmh: Math.round(maxSpdPt?.kmh ?? 0),
    ...heightsOf(pointsWith(axis, 'ele')),
    ...pulseOf(pointsWith(axis, 'hr')),
    maxSpdPt,
    ...motionOf(axis),
  };
}
