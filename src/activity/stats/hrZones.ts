import { FEWEST_SAMPLES, type HrSamples, STEP } from './rideStats';
import { HR_ZONES } from './scales';

/** Seconds, in the order of `HR_ZONES`. */
export type HrZoneTimes = { secs: number[]; total: number };

const SHORTEST_TOTAL_S = 60;

export function hrZoneTime({ length, ts, hr }: HrSamples, hrMax: number | null): HrZoneTimes | null {
  if (length < FEWEST_SAMPLES || !hrMax) return null;
  const { longestS } = STEP;
  const bounds = HR_ZONES.map(({ max }) => max);
  const secs = bounds.map(() => 0);
  let total = 0;
  for (let i = 1; i < length; i++) {
    const seconds = (ts[i]! - ts[i - 1]!) / 1000;
    if (!(seconds > 0 && seconds <= longestS)) continue;
    // Unlike its colour, a rate on a bound belongs to the zone above.
    const percent = (hr[i]! / hrMax) * 100;
    let zone = 0;
    while (zone < secs.length - 1 && percent >= bounds[zone]!) zone++;
    secs[zone]! += seconds;
    total += seconds;
  }
  return total >= SHORTEST_TOTAL_S ? { secs, total } : null;
}
