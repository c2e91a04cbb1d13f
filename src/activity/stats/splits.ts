import { kmh } from './axis';
import { CLIMB_STEP_M, type ElevPoint, LONGEST_STEP_S, secondsBetween, SLOWEST_KMH } from './rideStats';

export type KmSplit = {
  /** From 1. A kilometre with too few points has no split, and its number is skipped. */
  km: number;
  /** Without the pauses. */
  sec: number;
  kmh: number;
  gain: number;
  hr: number | null;
  /** Seconds spent standing. */
  stop: number;
};

const SHORTEST_RIDE_M = 1500;
const SHORTEST_SPLIT_M = 100;

function splitOf(points: readonly ElevPoint[], first: number, last: number, km: number): KmSplit | null {
  if (last - first < 2) return null;
  let sec = secondsBetween(points[first]!, points[last]!);
  let [gain, stop, beats, samples] = [0, 0, 0, 0];
  for (let i = first + 1; i <= last; i++) {
    const before = points[i - 1]!;
    const point = points[i]!;
    const seconds = secondsBetween(before, point);
    if (point.hr) {
      beats += point.hr;
      samples++;
    }
    if (point.brk === 'pause') {
      if (seconds > 0) sec -= seconds;
      continue;
    }
    if (point.ele - before.ele > CLIMB_STEP_M) gain += point.ele - before.ele;
    const isTimed = seconds > 0 && seconds <= LONGEST_STEP_S;
    if (isTimed && kmh(point.d - before.d, seconds) < SLOWEST_KMH) stop += seconds;
  }
  const metres = points[last]!.d - points[first]!.d;
  if (!(sec > 0) || metres < SHORTEST_SPLIT_M) return null;
  const hr = samples ? Math.round(beats / samples) : null;
  return { km, sec, kmh: kmh(metres, sec), gain: Math.round(gain), hr, stop: Math.round(stop) };
}

export function kmSplits(elevPts: readonly ElevPoint[]): KmSplit[] | null {
  const end = elevPts.at(-1);
  if (!end || elevPts.length < 6 || end.ts === null || end.d < SHORTEST_RIDE_M) return null;
  const splits: KmSplit[] = [];
  for (let km = 1, next = 0; (km - 1) * 1000 < end.d; km++) {
    const first = next;
    while (next < elevPts.length && elevPts[next]!.d < km * 1000) next++;
    const split = splitOf(elevPts, first, next - 1, km);
    if (split) splits.push(split);
  }
  return splits.length >= 2 ? splits : null;
}
