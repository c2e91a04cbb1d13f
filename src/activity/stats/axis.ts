import { haversineM, type LatLng } from '@/geo/distance';
import { type Break } from '@/recording/records';

import { type RidePoint } from '../records';

const isNumber = (value: unknown): value is number => Number.isFinite(value);

export function brkOf(point?: Pick<RidePoint, 'brk'> | null): Break | null {
  const brk = point?.brk;
  return brk === 'pause' || brk === 'lost' ? brk : null;
}

/** Kilometres an hour. */
const ptSpeed = ({ spd, speedKmh }: RidePoint): number | null =>
  isNumber(spd) ? spd * 3.6 : isNumber(speedKmh) ? speedKmh : null;

export const isPulse = (hr: number): boolean => hr > 30 && hr < 240;

export const kmh = (metres: number, seconds: number): number => (metres / seconds) * 3.6;

/** What `Axis.brk` holds for a break; 0 is none. */
export const BRK = { pause: 1, lost: 2 } as const satisfies Record<Break, number>;

/**
 * Points of a ride as columns. A day's ride has a hundred thousand, and a record for each would cost several times
 * all the arithmetic on them. What a point lacks is NaN: no comparison holds for it, nor for the steps beside it.
 */
export type Axis = {
  length: number;
  points: readonly LatLng[];
  /** Metres from the start. A pause adds nothing; where the position was lost, the straight line counts. */
  d: Float64Array;
  /** Milliseconds. */
  ts: Float64Array;
  ele: Float64Array;
  /** As sent, believable or not. */
  hr: Float64Array;
  /** The recorded speed, km/h. */
  v: Float64Array;
  /** Between this point and the one before it: a `BRK`. In bytes, as a list of texts takes longer to make than to fill. */
  brk: Uint8Array;
};

function emptyAxis(points: readonly LatLng[]): Axis {
  const { length } = points;
  const column = () => new Float64Array(length);
  const brk = new Uint8Array(length);
  return { length, points, d: column(), ts: column(), ele: column(), hr: column(), v: column(), brk };
}

export function axisOf(points: readonly RidePoint[]): Axis {
  const axis = emptyAxis(points);
  const { d, ts, ele, hr, v, brk } = axis;
  for (let i = 0; i < points.length; i++) {
    const point = points[i]!;
    if (i > 0) {
      const broke = brkOf(point);
      if (broke) brk[i] = BRK[broke];
      d[i] = d[i - 1]! + (broke === 'pause' ? 0 : haversineM(points[i - 1]!, point));
    }
    ts[i] = point.t ? Date.parse(point.t) : NaN;
    ele[i] = isNumber(point.ele) ? point.ele : NaN;
    hr[i] = isNumber(point.hr) ? point.hr : NaN;
    v[i] = ptSpeed(point) ?? NaN;
  }
  return axis;
}

/** Those that have a height, or a pulse. The break of a point that is left out passes to the next, and a pause wins. */
export function pointsWith(axis: Axis, what: 'ele' | 'hr'): Axis {
  const values = axis[what];
  const has = (i: number) => (what === 'hr' ? isPulse(values[i]!) : !Number.isNaN(values[i]));
  let complete = 0;
  while (complete < axis.length && has(complete)) complete++;
  if (complete === axis.length) return axis;

  const kept = emptyAxis(axis.points.filter((_, i) => has(i)));
  let pending = 0;
  for (let i = 0, k = 0; i < axis.length; i++) {
    if (pending !== BRK.pause) pending = axis.brk[i] || pending;
    if (!has(i)) continue;
    kept.d[k] = axis.d[i]!;
    kept.ts[k] = axis.ts[i]!;
    kept.ele[k] = axis.ele[i]!;
    kept.hr[k] = axis.hr[i]!;
    kept.v[k] = axis.v[i]!;
    if (k > 0) kept.brk[k] = pending;
    pending = 0;
    k++;
  }
  return kept;
}

/** The visible part of the axis, as fractions of the whole ride. */
export type ViewWindow = { from: number; to: number };

export const WHOLE_RIDE: ViewWindow = { from: 0, to: 1 };
const FULL = 0.995;

export function isZoomed({ from, to }: ViewWindow): boolean {
  'worklet';
  return to - from < FULL;
}

export function centreOf({ from, to }: ViewWindow): number {
  'worklet';
  return (from + to) / 2;
}
