import { type LatLng } from '@/geo/distance';

import { kmh } from './axis';
import { type ElevPoint, secondsBetween } from './rideStats';
import { NO_VALUE, pickColor, scaleFor, techAt, type TechByKm, type TrackMode } from './scales';

/** The profile as paths in a box of `W` × `H`, whose width stands for `maxD` metres. */
export type ElevChartPath = { line: string; area: string; W: number; H: number; maxD: number };
export type ChartBand = { d: string; color: string };
/** The point of the profile that the rider points at. */
export type ChartPin = LatLng & { ele: number; hr: number | null; v: number | null; d: number; frac: number };

const W = 308;
const H = 84;
const MARGIN = 6;
const OUTLINE_POINTS = 120;

function placing(elevPts: readonly ElevPoint[], maxD: number) {
  let lowest = Infinity;
  let highest = -Infinity;
  for (let i = 0; i < elevPts.length; i++) {
    const { ele } = elevPts[i]!;
    if (ele < lowest) lowest = ele;
    if (ele > highest) highest = ele;
  }
  const range = highest - lowest || 1;
  const x = (i: number) => ((elevPts[i]!.d / maxD) * W).toFixed(1);
  const y = (i: number) => (H - MARGIN - ((elevPts[i]!.ele - lowest) / range) * (H - 2 * MARGIN)).toFixed(1);
  return { x, at: (i: number) => `${x(i)},${y(i)}` };
}

export function buildElevChart(elevPts: readonly ElevPoint[]): ElevChartPath | null {
  if (elevPts.length < 2) return null;
  const maxD = elevPts.at(-1)!.d || 1;
  const { at } = placing(elevPts, maxD);
  const step = Math.max(1, Math.floor(elevPts.length / OUTLINE_POINTS));
  const corners: string[] = [];
  for (let i = 0; i < elevPts.length; i += step) corners.push(at(i));
  const line = `M${[...corners, at(elevPts.length - 1)].join(' L')}`;
  return { line, area: `${line} L${W},${H} L0,${H} Z`, W, H, maxD };
}

type Colouring = { hrMax: number | null; techByKm: TechByKm | null };

/** A point's value by the mode, NaN without one. */
const VALUES: Record<
  NonNullable<TrackMode>,
  (point: ElevPoint, before: ElevPoint, by: Colouring) => number
> = {
  hr: ({ hr }, _, { hrMax }) => (hr && hrMax ? (hr / hrMax) * 100 : NaN),
  tech: ({ d }, _, { techByKm }) => techAt(techByKm, d),
  grade: ({ d, ele }, before) => (d - before.d > 5 ? ((ele - before.ele) / (d - before.d)) * 100 : NaN),
  speed(point, before) {
    const seconds = secondsBetween(before, point);
    return point.v ?? (seconds > 0 && seconds <= 60 ? kmh(point.d - before.d, seconds) : NaN);
  },
};

/** The mean of what is known from two points before to two after. */
function smoothed(values: number[], at: number): number {
  let sum = 0;
  let count = 0;
  for (let i = Math.max(0, at - 2); i <= at + 2 && i < values.length; i++) {
    if (Number.isNaN(values[i])) continue;
    sum += values[i]!;
    count++;
  }
  return sum / count;
}

/** The ground under the profile in the colours of the mode. Neighbouring bands share a step, so no seam shows. */
export function paintChart(
  elevChart: ElevChartPath | null,
  elevPts: readonly ElevPoint[],
  trackMode: TrackMode,
  hrMax: number | null,
  techByKm: TechByKm | null,
): ChartBand[] | null {
  if (!elevChart || !trackMode || elevPts.length < 6) return null;
  if ((trackMode === 'hr' && !hrMax) || (trackMode === 'tech' && !techByKm)) return null;
  const [scale, valueOf, by] = [scaleFor(trackMode), VALUES[trackMode], { hrMax, techByKm }];
  const values = elevPts.map((point, i) => valueOf(point, elevPts[i - 1] ?? point, by));
  const colorAt = (i: number) => {
    const value = smoothed(values, i);
    return Number.isNaN(value) ? null : pickColor(scale, value);
  };

  const { x, at } = placing(elevPts, elevChart.maxD);
  const band = (first: number, last: number, color: string): ChartBand => {
    const top = Array.from({ length: last - first + 1 }, (_, i) => at(first + i));
    return { d: `M${top.join(' L')} L${x(last)},${H} L${x(first)},${H} Z`, color };
  };

  const bands: ChartBand[] = [];
  let color = colorAt(1) ?? NO_VALUE;
  let first = 0;
  for (let i = 1; i < elevPts.length; i++) {
    const next = colorAt(i) ?? color;
    if (next === color) continue;
    bands.push(band(first, i, color));
    [first, color] = [i - 1, next];
  }
  bands.push(band(first, elevPts.length - 1, color));
  return bands;
}

/** From here on a speed under the finger is a leap of the receiver. */
const IMPOSSIBLE_KMH = 120;

/** The speed to show at a point of the profile. */
export function speedAt(elevPts: readonly ElevPoint[], i: number): number | null {
  const point = elevPts[i]!;
  const before = elevPts[i - 1] ?? point;
  const seconds = secondsBetween(before, point);
  const speed = point.v ?? (seconds > 0 ? kmh(point.d - before.d, seconds) : null);
  return speed !== null && speed < IMPOSSIBLE_KMH ? speed : null;
}

/** The point of the profile that lies nearest to a fraction of the ride; of equals the earlier. */
export function pointAtFrac(
  elevPts: readonly ElevPoint[],
  elevChart: ElevChartPath | null,
  frac: number,
): ChartPin | null {
  if (!elevPts.length || !elevChart) return null;
  const target = Math.min(1, Math.max(0, frac)) * elevChart.maxD;
  let nearest = 0;
  for (let i = 1; i < elevPts.length && elevPts[i - 1]!.d < target; i++) {
    if (Math.abs(elevPts[i]!.d - target) < Math.abs(elevPts[nearest]!.d - target)) nearest = i;
  }
  const { lat, lng, ele, hr, d } = elevPts[nearest]!;
  return { lat, lng, ele, hr: hr || null, v: speedAt(elevPts, nearest), d, frac: d / elevChart.maxD || 0 };
}
