import { type MapLine } from '@/maps/view/types';

import { type RidePoint } from '../records';
import { type Axis, axisOf, BRK, isPulse, isZoomed, kmh, type ViewWindow } from './axis';
import {
  ACCENT,
  NO_VALUE,
  OUT_OF_WINDOW,
  pickColor,
  scaleFor,
  techAt,
  type TechByKm,
  type TrackMode,
} from './scales';

type Colouring = {
  pts: readonly RidePoint[];
  trackMode: TrackMode;
  hrMax: number | null;
  mapWin: ViewWindow;
  techByKm: TechByKm | null;
  axis?: Axis;
};

/** Shorter runs would flicker with the receiver's noise. */
const RUN_M = 40;
const LONGEST_TIMED_STEP_S = 600;

/** The value of the run from one point to a later one, NaN without one. Its first point is the run's before it. */
type Measure = (first: number, last: number) => number;

function meanOver(values: Float64Array, counts = (value: number) => !Number.isNaN(value)): Measure {
  return (first, last) => {
    let sum = 0;
    let count = 0;
    for (let i = first + 1; i <= last; i++) {
      if (!counts(values[i]!)) continue;
      sum += values[i]!;
      count++;
    }
    return sum / count;
  };
}

function speedMeasure({ d, ts, v }: Axis): Measure {
  const recorded = meanOver(v);
  return (first, last) => {
    const mean = recorded(first, last);
    if (!Number.isNaN(mean)) return mean;
    let time = 0;
    for (let i = first + 1; i <= last; i++) {
      const seconds = (ts[i]! - ts[i - 1]!) / 1000;
      if (seconds > 0 && seconds < LONGEST_TIMED_STEP_S) time += seconds;
    }
    return time > 0 ? kmh(d[last]! - d[first]!, time) : NaN;
  };
}

/** Asked run after run, in their order: the last known height carries on, though not across a break. */
function gradeMeasure({ d, ele, brk }: Axis): Measure {
  let baseline = NaN;
  return (first, last) => {
    if (first === 0 || brk[first]) baseline = ele[first]!;
    let climb = 0;
    for (let i = first + 1; i <= last; i++) {
      if (Number.isNaN(ele[i])) continue;
      if (!Number.isNaN(baseline)) climb += ele[i]! - baseline;
      baseline = ele[i]!;
    }
    const metres = d[last]! - d[first]!;
    return metres > 0 ? (climb / metres) * 100 : NaN;
  };
}

function measureFor({ trackMode, hrMax, techByKm }: Colouring, axis: Axis): Measure {
  if (trackMode === 'speed') return speedMeasure(axis);
  if (trackMode === 'tech') return (first, last) => techAt(techByKm, (axis.d[first]! + axis.d[last]!) / 2);
  if (trackMode !== 'hr') return gradeMeasure(axis);
  const pulse = meanOver(axis.hr, isPulse);
  return (first, last) => (hrMax ? (pulse(first, last) / hrMax) * 100 : NaN);
}

/** The track as coloured lines, grey outside the chart's window. null while the plain track says it all. */
export function buildColoredRuns(colouring: Colouring): MapLine[] | null {
  const { pts, trackMode, mapWin } = colouring;
  const zoomed = isZoomed(mapWin);
  if ((!trackMode && !zoomed) || pts.length < 2) return null;
  const axis = colouring.axis ?? axisOf(pts);
  const { d } = axis;
  const total = d[pts.length - 1] || 1;
  const scale = scaleFor(trackMode);
  const measure = measureFor(colouring, axis);

  function colorAt(metres: number, value: number): string {
    if (zoomed && (metres < mapWin.from * total || metres > mapWin.to * total)) return OUT_OF_WINDOW;
    if (!trackMode) return ACCENT;
    return Number.isNaN(value) ? NO_VALUE : pickColor(scale, value);
  }

  const lines: MapLine[] = [];
  /** The line that the next run may join. */
  let open: { first: number; last: number; color: string } | null = null;
  function endLine() {
    if (!open) return;
    lines.push({ id: `seg${lines.length}`, points: pts.slice(open.first, open.last + 1), color: open.color });
    open = null;
  }
  function addRun(first: number, last: number) {
    if (last === first) return;
    const color = colorAt((d[first]! + d[last]!) / 2, measure(first, last));
    if (open?.color !== color) endLine();
    open ??= { first, last, color };
    open.last = last;
  }

  let first = 0;
  for (let i = 1; i < pts.length; i++) {
    const brk = axis.brk[i];
    if (!brk && d[i]! - d[first]! < RUN_M && i < pts.length - 1) continue;
    addRun(first, brk ? i - 1 : i);
    first = i;
    if (brk) endLine();
    if (brk !== BRK.lost) continue;
    const points = [pts[i - 1]!, pts[i]!].map(({ lat, lng }) => ({ lat, lng }));
    lines.push({ id: `gap${lines.length}`, dashed: true, color: colorAt(d[i]!, NaN), points });
  }
  endLine();
  return lines;
}

/** In the order to draw them: on a trail that was ridden twice, the grey lap would cover the one in the window. */
export const greyBelow = (lines: MapLine[] | null): MapLine[] | null =>
  lines && [
    ...lines.filter(({ color }) => color === OUT_OF_WINDOW),
    ...lines.filter(({ color }) => color !== OUT_OF_WINDOW),
  ];
