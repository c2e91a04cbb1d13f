import { type MultiLineString, type Position } from 'geojson';

import { positions } from './features';
import { type MapPoint } from './types';

const MOST_POINTS = 3000;

export const isBrk = ({ brk }: Pick<MapPoint, 'brk'>): boolean => brk === 'pause' || brk === 'lost';

/** A long track keeps every k-th point, and all its breaks. */
export function thin<P extends MapPoint>(points?: readonly P[] | null): readonly P[] {
  if (!points) return [];
  if (points.length <= MOST_POINTS) return points;
  const step = Math.ceil(points.length / MOST_POINTS);
  const kept: P[] = [];
  for (let i = 0, next = 0; i < points.length; i++) {
    const point = points[i]!;
    if (i === next) next += step;
    else if (!isBrk(point)) continue;
    kept.push(point);
  }
  return kept;
}

/**
 * The pieces between the breaks. Where the phone lost its position, a gap joins the two ends; a pause leaves the
 * ground between them empty.
 */
export function splitByBrk<P extends MapPoint>(points: readonly P[]): { pieces: P[][]; gaps: [P, P][] } {
  const pieces: P[][] = [];
  const gaps: [P, P][] = [];
  let piece: P[] = [];
  const close = () => {
    if (piece.length > 1) pieces.push(piece);
  };
  for (const point of points) {
    const last = piece.at(-1);
    if (last && isBrk(point)) {
      close();
      if (point.brk === 'lost') gaps.push([last, point]);
      piece = [];
    }
    piece.push(point);
  }
  close();
  return { pieces, gaps };
}

type Drawn = { length: number; lines: MultiLineString | null; gaps: MultiLineString | null };
const drawn = new WeakMap<readonly MapPoint[], Drawn>();

const multiLine = (coordinates: Position[][]): MultiLineString | null =>
  coordinates.length ? { type: 'MultiLineString', coordinates } : null;

/** A list of points is thinned and split once, until it grows. */
export function linesOf(points: readonly MapPoint[]): Drawn {
  const known = drawn.get(points);
  if (known?.length === points.length) return known;
  const kept = thin(points);
  const end = points.at(-1);
  // The line ends where the rider is, not up to k points behind.
  const { pieces, gaps } = splitByBrk(end && kept.at(-1) !== end ? [...kept, end] : kept);
  const made = {
    length: points.length,
    lines: multiLine(pieces.map(positions)),
    gaps: multiLine(gaps.map(positions)),
  };
  drawn.set(points, made);
  return made;
}
