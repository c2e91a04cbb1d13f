/*
 * Cuts the profile into kilometres and sums up time, climb, pulse and standing for each.
 * `kmSplits` walks the distances once and hands the index range of each kilometre to `splitOf`,
 * which returns null for one too thin to judge.
 */
import { BRK, kmh } from './axis';
import { type RideStats, STEP } from './rideStats';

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

type Climb = Pick<RideStats, 'elevPts' | 'climbed'>;

function splitOf(
  { elevPts: { d, ts, hr, brk }, climbed }: Climb,
  first: number,
  last: number,
  km: number,
): KmSplit | null {
  if (last - first < 2) return null;
  const { longestS, slowest } = STEP;
  const { pause } = BRK;
  let sec = (ts[last]! - ts[first]!) / 1000;
  let [stop, beats, samples] = [0, 0, 0];
  for (let i = first + 1; i <= last; i++) {
    const seconds = (ts[i]! - ts[i - 1]!) / 1000;
    if (hr[i]) {
      beats += hr[i]!;
      samples++;
    }
    if (brk[i] === pause) {
      if (seconds > 0) sec -= seconds;
      continue;
    }
    if (seconds > 0 && seconds <= longestS && d[i]! - d[i - 1]! < slowest * seconds) stop += seconds;
  }
  const metres = d[last]! - d[first]!;
  if (!(sec > 0) || metres < SHORTEST_SPLIT_M) return null;
  // Reckoned from the point before, so a climb across the border falls to the later kilometre. The
  // first one starts from 0.
  const gain = climbed[last]! - (climbed[first - 1] ?? 0);
  const pulse = samples ? Math.round(beats / samples) : null;
  return { km, sec, kmh: kmh(metres, sec), gain: Math.round(gain), hr: pulse, stop: Math.round(stop) };
}

export function kmSplits(stats: Climb): KmSplit[] | null {
  const { length, d, ts } = stats.elevPts;
  const total = d[length - 1] ?? 0;
  if (length < 6 || Number.isNaN(ts[length - 1]) || total < SHORTEST_RIDE_M) return null;
  const splits: KmSplit[] = [];
  for (let km = 1, next = 0; (km - 1) * 1000 < total; km++) {
    const first = next;
    // In a kilometre without points `next` stays put, the last index falls below the first, and
    // `splitOf` refuses the range.
    while (next < length && d[next]! < km * 1000) next++;
    const split = splitOf(stats, first, next - 1, km);
    if (split) splits.push(split);
  }
  return splits.length >= 2 ? splits : null;
}
