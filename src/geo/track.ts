import { type LatLng } from './distance';

/** `brk` stands on the first point after a break: "pause" or "lost". */
export type LinePoint = LatLng & { brk?: string | null };

const MOST_POINTS = 3000;
const RECENT_POINTS = 200;

// The first test spares a long track the others: hardly a point has anything there.
export const isBrk = ({ brk }: Pick<LinePoint, 'brk'>): boolean =>
  Boolean(brk) && (brk === 'pause' || brk === 'lost');

// Plain loops: a list of 100 000 points is prepared while the rider rides, and callbacks cost it several times as much.

/**
 * A long track is drawn with every k-th point, and all its breaks. Its end stays as it was ridden, up to the last
 * point: a map that follows the rider shows it from near, where the chords of a thinned line would cut across the woods.
 */
export function thin<P extends LinePoint>(points?: readonly P[] | null): readonly P[] {
  if (!points) return [];
  if (points.length <= MOST_POINTS) return points;
  const step = Math.ceil(points.length / MOST_POINTS);
  const end = points.length - RECENT_POINTS;
  const kept: P[] = [];
  for (let i = 0, next = 0; i < end; i++) {
    const point = points[i]!;
    if (i === next) next += step;
    else if (!isBrk(point)) continue;
    kept.push(point);
  }
  return kept.concat(points.slice(end));
}

/**
 * `thin` for a track that is still being ridden: takes the new points and gives the line to draw, at a cost that does
 * not grow with the track. Whenever the line gets too long, every second point of it goes.
 */
export function growingLine<P extends LinePoint>(): (added: readonly P[]) => readonly P[] {
  let kept: { point: P; index: number }[] = [];
  let recent: P[] = [];
  let [step, passed] = [1, 0];
  const stays = ({ point, index }: (typeof kept)[0]) => index % step === 0 || isBrk(point);
  return (added) => {
    recent = recent.concat(added);
    for (const point of recent.splice(0, recent.length - RECENT_POINTS)) {
      const old = { point, index: passed++ };
      if (stays(old)) kept.push(old);
      if (passed / step <= MOST_POINTS - RECENT_POINTS) continue;
      step *= 2;
      kept = kept.filter(stays);
    }
    return kept.map(({ point }) => point).concat(recent);
  };
}

/**
 * The pieces between the breaks. Where the phone lost its position, a gap joins the two ends; a pause leaves the
 * ground between them empty.
 */
export function splitByBrk<P extends LinePoint>(points: readonly P[]): { pieces: P[][]; gaps: [P, P][] } {
  const pieces: P[][] = [];
  const gaps: [P, P][] = [];
  let start = 0;
  for (let i = 1; i <= points.length; i++) {
    const point = points[i];
    if (point && !isBrk(point)) continue;
    if (i - start > 1) pieces.push(points.slice(start, i));
    if (point?.brk === 'lost') gaps.push([points[i - 1]!, point]);
    start = i;
  }
  return { pieces, gaps };
}
