/*
 * Sorts lines into lists for separate layers, with breaks already cut out by linesOf. Trail pieces
 * are skipped, and the main track goes last into `single`, without a look of its own.
 */
import { type Feature } from 'geojson';

import { C } from '@/ui/theme';

import { feature } from './features';
import { linesOf } from './trackLines';
import { type MapLine, type MapPoint } from './types';

const WIDTH = 3;

/** The lines of the map, by the layers that draw them. */
export function trackFeatures(tracks: readonly MapLine[], main: readonly MapPoint[]) {
  const solid: Feature[] = [];
  const dashed: Feature[] = [];
  const above: Feature[] = [];
  for (const { points, color = C.acc, width = WIDTH, casing, dashed: isDashed, onTop, trail } of tracks) {
    if (trail || !points) continue;
    const { lines, gaps } = linesOf(points);
    const look = { color, width, ...(casing && { casing }) };
    // Being dashed outweighs `onTop`.
    if (lines) (isDashed ? dashed : onTop ? above : solid).push(feature(lines, look));
    // Dashes over the gaps of a dashed line would pass for the line itself.
    if (gaps && !isDashed) dashed.push(feature(gaps, look));
  }
  const { lines, gaps } = linesOf(main);
  if (gaps) dashed.push(feature(gaps, { color: C.acc, width: WIDTH }));
  return { solid, dashed, single: lines ? [...above, feature(lines)] : above };
}
