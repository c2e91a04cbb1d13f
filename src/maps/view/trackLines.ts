/*
 * Turns a list of points into drawable geometry and remembers it by the array's identity, so an
 * unchanged track keeps the same objects.
 */
import { type MultiLineString } from 'geojson';

import { splitByBrk, thin } from '@/geo/track';

import { positions } from './features';
import { type MapPoint } from './types';

type Drawn = { length: number; lines: MultiLineString | null; gaps: MultiLineString | null };
const drawn = new WeakMap<readonly MapPoint[], Drawn>();

function multiLine(pieces: MapPoint[][]): MultiLineString | null {
  // A piece of one point cannot be drawn and is dropped.
  const coordinates = pieces.map(positions).filter((line) => line.length > 1);
  return coordinates.length ? { type: 'MultiLineString', coordinates } : null;
}

/** A list of points is thinned and split once, until it grows. */
export function linesOf(points: readonly MapPoint[]): Drawn {
  // The length catches points pushed onto the same array; a point replaced in place goes
  // unnoticed.
  const known = drawn.get(points);
  if (known?.length === points.length) return known;
  const { pieces, gaps } = splitByBrk(thin(points));
  const made = { length: points.length, lines: multiLine(pieces), gaps: multiLine(gaps) };
  drawn.set(points, made);
  return made;
}
