import { haversineM } from '@/geo/distance';
import { type Break } from '@/recording/records';

import { type RidePoint } from '../records';

export const isNumber = (value: unknown): value is number => Number.isFinite(value);

export function brkOf(point?: Pick<RidePoint, 'brk'> | null): Break | null {
  const brk = point?.brk;
  return brk === 'pause' || brk === 'lost' ? brk : null;
}

/** Kilometres an hour. */
export const ptSpeed = ({ spd, speedKmh }: RidePoint): number | null =>
  isNumber(spd) ? spd * 3.6 : isNumber(speedKmh) ? speedKmh : null;

export const isPulse = (hr: unknown): hr is number => isNumber(hr) && hr > 30 && hr < 240;

export const kmh = (metres: number, seconds: number): number => (metres / seconds) * 3.6;

/** Where and when each point of a ride lies. It is the dear part of every figure, so they all share one. */
export type Axis = {
  /** Metres from the start. A pause adds nothing; where the position was lost, the straight line counts. */
  d: Float64Array;
  /** Milliseconds. NaN without a time: no comparison holds for the steps beside such a point. */
  ts: Float64Array;
};

export function axisOf(points: readonly RidePoint[]): Axis {
  const d = new Float64Array(points.length);
  const ts = new Float64Array(points.length);
  for (let i = 0; i < points.length; i++) {
    const point = points[i]!;
    if (i > 0) d[i] = d[i - 1]! + (point.brk === 'pause' ? 0 : haversineM(points[i - 1]!, point));
    ts[i] = point.t ? Date.parse(point.t) : NaN;
  }
  return { d, ts };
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
