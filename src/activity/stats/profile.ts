import { type LatLng } from '@/geo/distance';

import { kmh } from './axis';
import { type ElevPoints } from './rideStats';
import { NO_VALUE, pickColor, scaleFor, techAt, type TechByKm, type TrackMode } from './scales';

/** The profile as paths in a box of `W` × `H`, whose width stands for `maxD` metres. */
export type ElevChartPath = { line: string; area: string; W: number; H: number; maxD: number };
/** All the ground of one colour. */
export type ChartBand = { d: string; color: string };
/** The point of the profile that the rider points at. */
export type ChartPin = LatLng & { ele: number; hr: number | null; v: number | null; d: number; frac: number };

const W = 308;
const H = 84;
const MARGIN = 6;
const OUTLINE_POINTS = 120;

function placing({ length, d, ele }: ElevPoints, maxD: number) {
  let lowest = Infinity;
  let highest = -Infinity;
  for (let i = 0; i < length; i++) {
    if (ele[i]! < lowest) lowest = ele[i]!;
    if (ele[i]! > highest) highest = ele[i]!;
  }
  const range = highest - lowest || 1;
  const x = (i: number) => ((d[i]! / maxD) * W).toFixed(1);
  const y = (i: number) => (H - MARGIN - ((ele[i]! - lowest) / range) * (H - 2 * MARGIN)).toFixed(1);
  return { x, at: (i: number) => `${x(i)},${y(i)}` };
}

export function buildElevChart(elevPts: ElevPoints): ElevChartPath | null {
  if (elevPts.length < 2) return null;
  const maxD = elevPts.d[elevPts.length - 1] || 1;
  const { at } = placing(elevPts, maxD);
  const step = Math.max(1, Math.floor(elevPts.length / OUTLINE_POINTS));
  const corners: string[] = [];
  for (let i = 0; i < elevPts.length; i += step) corners.push(at(i));
  const line = `M${[...corners, at(elevPts.length - 1)].join(' L')}`;
  return { line, area: `${line} L${W},${H} L0,${H} Z`, W, H, maxD };
}

type Colouring = { hrMax: number | null; techByKm: TechByKm | null };

/** Recorded, or else that of the step to the point, if it took no longer than so many seconds. NaN without one. */
function speedOf({ d, ts, v }: ElevPoints, i: number, longestS = Infinity): number {
  if (!Number.isNaN(v[i]) || i === 0) return v[i]!;
  const seconds = (ts[i]! - ts[i - 1]!) / 1000;
  return seconds > 0 && seconds <= longestS ? kmh(d[i]! - d[i - 1]!, seconds) : NaN;
}

/** A point's value by the mode, NaN without one. */
const VALUES: Record<NonNullable<TrackMode>, (elevPts: ElevPoints, i: number, by: Colouring) => number> = {
  hr: ({ hr }, i, { hrMax }) => (hr[i] && hrMax ? (hr[i] / hrMax) * 100 : NaN),
  tech: ({ d }, i, { techByKm }) => techAt(techByKm, d[i]!),
  grade({ d, ele }, i) {
    const metres = i > 0 ? d[i]! - d[i - 1]! : 0;
    return metres > 5 ? ((ele[i]! - ele[i - 1]!) / metres) * 100 : NaN;
  },
  speed: (elevPts, i) => speedOf(elevPts, i, 60),
};

/** The mean of what is known from two points before to two after. */
function smoothed(values: Float64Array, at: number): number {
  let sum = 0;
  let count = 0;
  for (let i = Math.max(0, at - 2); i <= at + 2 && i < values.length; i++) {
    if (Number.isNaN(values[i])) continue;
    sum += values[i]!;
    count++;
  }
  return sum / count;
}

/** The ground under the profile in the colours of the mode, one path each. Neighbouring bands share a step, so no seam shows. */
export function paintChart(
  elevChart: ElevChartPath | null,
  elevPts: ElevPoints,
  trackMode: TrackMode,
  hrMax: number | null,
  techByKm: TechByKm | null,
): ChartBand[] | null {
  if (!elevChart || !trackMode || elevPts.length < 6) return null;
  if ((trackMode === 'hr' && !hrMax) || (trackMode === 'tech' && !techByKm)) return null;
  const [scale, valueOf, by] = [scaleFor(trackMode), VALUES[trackMode], { hrMax, techByKm }];
  const values = elevPts.d.map((_, i) => valueOf(elevPts, i, by));
  const colorAt = (i: number) => {
    const value = smoothed(values, i);
    return Number.isNaN(value) ? null : pickColor(scale, value);
  };

  // A day's ride has many points in each column of the chart. What lies within one nobody can see.
  const { x, at } = placing(elevPts, elevChart.maxD);
  const columnAt = (i: number) => (elevPts.d[i]! / elevChart.maxD) * W;
  const columns: number[] = [0];
  const last = elevPts.length - 1;
  for (let i = 1, column = 0; i <= last; i++) {
    const next = Math.floor(columnAt(i));
    if (next === column && i < last) continue;
    column = next;
    // Before a long step the last point counts, too: two colours would share the step.
    if (columnAt(i) - columnAt(i - 1) > 0.5 && columns.at(-1) !== i - 1) columns.push(i - 1);
    columns.push(i);
  }

  const bands = new Map<string, string[]>();
  const paint = (from: number, to: number, color: string) => {
    const top = columns.slice(from, to + 1);
    if (from) top.unshift(columns[from]! - 1);
    const d = `M${top.map(at).join(' L')} L${x(top.at(-1)!)},${H} L${x(top[0]!)},${H} Z`;
    bands.set(color, [...(bands.get(color) ?? []), d]);
  };
  let color = colorAt(1) ?? NO_VALUE;
  let first = 0;
  columns.forEach((i, column) => {
    const next = (column && colorAt(i)) || color;
    if (next === color) return;
    paint(first, column, color);
    [first, color] = [column, next];
  });
  paint(first, columns.length - 1, color);
  return Array.from(bands, ([color, parts]) => ({ color, d: parts.join(' ') }));
}

/** From here on a speed under the finger is a leap of the receiver. */
const IMPOSSIBLE_KMH = 120;

/** The speed to show at a point of the profile. */
export function speedAt(elevPts: ElevPoints, i: number): number | null {
  const speed = speedOf(elevPts, i);
  return speed < IMPOSSIBLE_KMH ? speed : null;
}

/** The point of the profile that lies nearest to a fraction of the ride; of equals the earlier. */
export function pointAtFrac(
  elevPts: ElevPoints,
  elevChart: ElevChartPath | null,
  frac: number,
): ChartPin | null {
  const { length, points, d, ele, hr } = elevPts;
  if (!length || !elevChart) return null;
  const target = Math.min(1, Math.max(0, frac)) * elevChart.maxD;
  let at = 0;
  for (let i = 1; i < length && d[i - 1]! < target; i++) {
    if (Math.abs(d[i]! - target) < Math.abs(d[at]! - target)) at = i;
  }
  const { lat, lng } = points[at]!;
  const v = speedAt(elevPts, at);
  return { lat, lng, ele: ele[at]!, hr: hr[at] || null, v, d: d[at]!, frac: d[at]! / elevChart.maxD || 0 };
}
