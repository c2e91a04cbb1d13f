import { type LatLng } from './distance';
import { isOnEarth, planeAround } from './place';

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

/** What a rider on the way cannot see, and a receiver does not know. */
const NARROW_M = 2;

/**
 * A line to follow, without places off the Earth. A long one also loses the points that hardly bend it: none that goes
 * lies farther than some two metres from what stays. Turning points and breaks stay.
 */
export function straightened<P extends LinePoint>(all: readonly P[]): readonly P[] {
  const points: readonly P[] = all.filter(isOnEarth);
  if (points.length <= MOST_POINTS) return points;
  const kept: P[] = [];
  let plane = planeAround(points[0]!);
  // From the point that was kept last: the directions of a straight way that passes all points since near enough.
  let [low, high, farthest] = [-Infinity, Infinity, 0];
  const keep = (point: P) => {
    kept.push(point);
    plane = planeAround(point);
    [low, high, farthest] = [-Infinity, Infinity, 0];
  };
  /** Whether the point goes on in the same direction. If so, that is known a little better. */
  const goesOn = (point: P): boolean => {
    const { x, y } = plane.to(point);
    const way = Math.hypot(x, y);
    if (way < farthest - NARROW_M) return false; // the rider has turned round
    farthest = Math.max(farthest, way);
    if (way <= NARROW_M) return true;
    const middle = high < Infinity ? (low + high) / 2 : 0;
    const full = 2 * Math.PI;
    const bearing = Math.atan2(y, x);
    const angle = bearing - full * Math.round((bearing - middle) / full);
    if (angle < low || angle > high) return false;
    const play = Math.asin(NARROW_M / way);
    [low, high] = [Math.max(low, angle - play), Math.min(high, angle + play)];
    return true;
  };

  keep(points[0]!);
  for (let i = 1; i < points.length; i++) {
    const point = points[i]!;
    const isBreak = isBrk(point);
    if (!isBreak && goesOn(point)) continue;
    if (points[i - 1] !== kept.at(-1)) keep(points[i - 1]!);
    if (isBreak) keep(point);
    else goesOn(point);
  }
  if (kept.at(-1) !== points.at(-1)) kept.push(points.at(-1)!);
  return kept;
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
