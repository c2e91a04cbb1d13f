/*
 * Makes up a recorded ride from a trail's line. `weave` turns each leg into close-set places, and
 * `ridden` walks through them in order, carrying a clock and a pulse from point to point. Nothing
 * is random, so the same riding and start give the same points.
 */
import { haversineM } from '@/geo/distance';
import { planeAround } from '@/geo/place';

import { trail } from '../valley';
import { type TimedPoint } from './index';

export type Riding = {
  trail: string;
  /** Along the trail, back again, and so on. */
  legs: number;
  /** On the flat. */
  kmh: number;
  hasPulse?: boolean;
  /** One pause and one loss of the position. */
  hasBreaks?: boolean;
};

const STEP_M = 25;
const STOP_EVERY = 120;

type Place = { lat: number; lng: number; ele: number };

/** The trail in short steps that weave around its line, each leg in a way of its own. */
function weave(line: Place[], leg: number): Place[] {
  return line.slice(1).flatMap((to, i) => {
    const from = line[i]!;
    const plane = planeAround(from);
    const { x, y } = plane.to(to);
    // Two equal points would give 0 and a division by it below; 1 yields a single step instead.
    const length = Math.hypot(x, y) || 1;
    const steps = Math.ceil(length / STEP_M);
    return Array.from({ length: steps }, (_, step) => {
      const part = step / steps;
      // The sine is zero at both ends of a segment, so the segments still join. The swing is at
      // most 11 metres.
      const aside = (Math.sin(part * Math.PI * 2) * 11 * Math.sin(i / 4 + leg * 1.7)) / length;
      const { lat, lng } = plane.from({ x: x * part - y * aside, y: y * part + x * aside });
      const ele = from.ele + (to.ele - from.ele) * part;
      return { lat: Number(lat.toFixed(6)), lng: Number(lng.toFixed(6)), ele: Number(ele.toFixed(1)) };
    });
  });
}

/** A made-up recording: slower on slopes and towards the evening, with stops. The same every time. */
export function ridden(
  { trail: name, legs, kmh, hasPulse, hasBreaks }: Riding,
  startedAt: string,
): TimedPoint[] {
  const line = trail(name).points;
  const way = Array.from({ length: legs }, (_, leg) => weave(leg % 2 ? line.toReversed() : line, leg)).flat();
  const [pausedAt, lostAt] = hasBreaks ? [Math.floor(way.length * 0.45), Math.floor(way.length * 0.7)] : [];
  const points: TimedPoint[] = [];
  let clock = Date.parse(startedAt);
  let pulse = 96;

  function add(place: Place, seconds: number, speed: number, effort: number, brk?: TimedPoint['brk']) {
    clock += Math.round(seconds * 1000);
    // The pulse lags behind the effort: 10 seconds at 128 lift 96 to 104.
    pulse += (effort - pulse) * Math.min(1, seconds / 40);
    points.push({
      ...place,
      t: new Date(clock).toISOString(),
      speedKmh: Number(speed.toFixed(1)),
      ...(hasPulse && { hr: Math.round(pulse) }),
      ...(brk && { brk }),
    });
  }

  add(way[0]!, 0, 0, pulse);
  for (let i = 1; i < way.length; i++) {
    const [before, place] = [way[i - 1]!, way[i]!];
    const metres = haversineM(before, place);
    const grade = metres ? (place.ele - before.ele) / metres : 0;
    const mood = 1 + 0.4 * Math.sin(i / 23) + 0.2 * Math.sin(i / 7) - (0.15 * i) / way.length;
    // At 30 km/h and a mood of 1, a grade of 0.1 gives about 17.6 uphill and 23.1 downhill.
    const speed = Math.max(4, (kmh * mood) / (1 + Math.abs(grade) * (grade > 0 ? 7 : 3)));
    const seconds = (metres / speed) * 3.6;
    if (i === pausedAt) add(place, 1500, 0, 92, 'pause');
    else if (i === lostAt) add(way[(i += 10)]!, seconds * 11, speed, pulse, 'lost');
    else add(place, seconds, speed, Math.min(182, 128 + grade * (grade > 0 ? 260 : 60)));
    if (i % STOP_EVERY) continue;
    // In half minutes: step 120 waits 2.5 minutes, step 360 waits 8.
    const halfMinutes = [2, 5, 3, 16][(i / STOP_EVERY) % 4]!;
    for (let waited = 0; waited < halfMinutes; waited++) add(place, 30, 0, 98);
  }
  return points;
}
