/*
 * Prepares the profile for the display thread and turns a place on the ride, a fraction from 0 to
 * 1, into the texts under the chart. `readoutTable` runs once per profile; `readoutAt` then runs
 * for each move.
 */
import { speedAt } from '../profile';
import { type ElevPoints } from '../rideStats';

/** The profile as lists of numbers, which cross to the display thread in one copy each. */
export type ReadoutTable = Record<'fr' | 'dd' | 'el' | 'vv' | 'hh', Float64Array>;

/**
 * Gaps become plain numbers: -1 for no speed, as 0 is a real one, and 0 for no pulse. A ride of no
 * length has all its fractions at 0.
 */
export const readoutTable = (elevPts: ElevPoints, maxD: number): ReadoutTable => ({
  fr: elevPts.d.map((d) => (maxD ? d / maxD : 0)),
  dd: elevPts.d,
  el: elevPts.ele,
  vv: elevPts.v.map((_, i) => speedAt(elevPts, i) ?? -1),
  hh: elevPts.hr.map((hr) => hr || 0),
});

/** In an ascending list; of two equally near the earlier. */
export function nearestIdx(fr: ArrayLike<number>, f: number): number {
  'worklet';
  let low = 0;
  let high = fr.length - 1;
  // Halves the range until `low` and `high` are neighbours around `f`; a place beyond either end
  // gives the end point.
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (fr[middle]! < f) low = middle;
    else high = middle;
  }
  return Math.abs(fr[low]! - f) <= Math.abs(fr[high]! - f) ? low : high;
}

export function readoutAt({ fr, dd, el, vv, hh }: ReadoutTable, place: number) {
  'worklet';
  if (!fr.length || place < 0) return { where: '', speed: '', pulse: '' };
  const i = nearestIdx(fr, place);
  return {
    where: `${(dd[i]! / 1000).toFixed(2)} км · ${Math.round(el[i]!)} м`,
    speed: vv[i]! < 0 ? '' : `${Math.round(vv[i]!)} км/ч`,
    pulse: hh[i] ? `${hh[i]} уд/мин` : '',
  };
}

export function axisText(fraction: number, maxD: number): string {
  'worklet';
  return `${((fraction * maxD) / 1000).toFixed(1)} км`;
}
