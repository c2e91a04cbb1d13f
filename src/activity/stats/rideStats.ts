import { type LatLng } from '@/geo/distance';

import { type OutingRecord, type RidePoint } from '../records';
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
  /** The metres climbed up to each of `elevPts`. */
  climbed: Float64Array;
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
  /** A longer step says nothing of what the rider did meanwhile. */
  longestS: 180,
  /** Metres a second: 2 km/h. */
  slowest: 2 / 3.6,
};
export const FEWEST_SAMPLES = 5;

/** What a ride's record says of who measured its heights. */
export type HeightsBy = Pick<OutingRecord, 'source' | 'eleSource'>;

/** A smaller change of height is noise. It counts once it has added up. */
const CLIMB_M = 3;
/** The heights of a phone itself wander. The ride screen counts so, too, and its summary is what the rider has seen first. */
const PHONE_CLIMB_M = 12;

function climbOf({ length, ele, brk }: Axis, { source, eleSource }: HeightsBy) {
  const leastM = source === 'APP' && !eleSource ? PHONE_CLIMB_M : CLIMB_M;
  const climbed = new Float64Array(length);
  let gain = 0;
  let loss = 0;
  /** The last height that counted. */
  let from = ele[0]!;
  for (let i = 1; i < length; i++) {
    const change = ele[i]! - from;
    if (brk[i] === BRK.pause) from = ele[i]!;
    else if (Math.abs(change) >= leastM) {
      if (change > 0) gain += change;
      else loss -= change;
      from = ele[i]!;
    }
    climbed[i] = gain;
  }
  return { gain: Math.round(gain), loss: Math.round(loss), climbed };
}

const placeAt = ({ points }: Axis, i: number): LatLng => ({ lat: points[i]!.lat, lng: points[i]!.lng });

function heightsOf(elevPts: ElevPoints, by: HeightsBy) {
  const { length, ele } = elevPts;
  let lowest = 0;
  let highest = 0;
  for (let i = 1; i < length; i++) {
    if (ele[i]! < ele[lowest]!) lowest = i;
    if (ele[i]! > ele[highest]!) highest = i;
  }
  const haveEle = length > 0;
  return {
    ...climbOf(elevPts, by),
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

/** In less time the receiver's noise is a good part of the way. */
const SPEED_S = 8;

/** Without recorded speeds, over several steps at a time, and over no leap: a stray fix must not set a record. */
function fastestBySteps(axis: Axis): FastestPoint | null {
  const { length, d, ts, brk } = axis;
  let fastest: FastestPoint | null = null;
  let steps: { metres: number; seconds: number }[] = [];
  let [metres, seconds] = [0, 0];
  for (let i = 1; i < length; i++) {
    const step = { metres: d[i]! - d[i - 1]!, seconds: (ts[i]! - ts[i - 1]!) / 1000 };
    if (brk[i] || !(step.seconds > 0 && step.seconds <= 60)) continue;
    if (kmh(step.metres, step.seconds) >= IMPOSSIBLE_KMH.reckoned) {
      steps = [];
      [metres, seconds] = [0, 0];
      continue;
    }
    steps.push(step);
    metres += step.metres;
    seconds += step.seconds;
    while (steps.length > 2 && seconds - steps[0]!.seconds >= SPEED_S) {
      const first = steps.shift()!;
      metres -= first.metres;
      seconds -= first.seconds;
    }
    const speed = kmh(metres, seconds);
    if (steps.length < 2 || seconds < SPEED_S || speed <= (fastest?.kmh ?? 0)) continue;
    fastest = { ...placeAt(axis, i), kmh: speed };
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
export function deriveStats(
  points: readonly RidePoint[],
  heightsBy: HeightsBy = {},
  axis = axisOf(points),
): RideStats {
  const maxSpdPt = fastestOf(axis);
  return {
    maxKmh: Math.round(maxSpdPt?.kmh ?? 0),
    ...heightsOf(pointsWith(axis, 'ele'), heightsBy),
    ...pulseOf(pointsWith(axis, 'hr')),
    maxSpdPt,
    ...motionOf(axis),
  };
}
