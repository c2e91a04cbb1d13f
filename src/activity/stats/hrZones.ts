import { FEWEST_SAMPLES, type HrSample, LONGEST_STEP_S, secondsBetween } from './rideStats';
import { HR_ZONES } from './scales';

/** Seconds, in the order of `HR_ZONES`. */
export type HrZoneTimes = { secs: number[]; total: number };

const SHORTEST_TOTAL_S = 60;

export function hrZoneTime(hrPts: readonly HrSample[], hrMax: number | null): HrZoneTimes | null {
  if (hrPts.length < FEWEST_SAMPLES || !hrMax) return null;
  const secs = HR_ZONES.map(() => 0);
  let total = 0;
  for (let i = 1; i < hrPts.length; i++) {
    const seconds = secondsBetween(hrPts[i - 1]!, hrPts[i]!);
    if (!(seconds > 0 && seconds <= LONGEST_STEP_S)) continue;
    // Unlike its colour, a rate on a bound belongs to the zone above.
    const percent = (hrPts[i]!.hr / hrMax) * 100;
    let zone = 0;
    while (zone < secs.length - 1 && percent >= HR_ZONES[zone]!.max) zone++;
    secs[zone]! += seconds;
    total += seconds;
  }
  return total >= SHORTEST_TOTAL_S ? { secs, total } : null;
}
