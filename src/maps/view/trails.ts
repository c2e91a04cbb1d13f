/*
 * Prepares community trails for the map in two separate ways. trailFeatures makes one line feature
 * for each drawable piece, while trailGroups gathers pieces by trail and trailIcons picks the
 * spots for their icons. Icon distances are worked out in metres on a flat plane with the place
 * looked at as its origin, then turned back into coordinates.
 */
import { type Feature, type LineString } from 'geojson';

import { type LatLng } from '@/geo/distance';
import { metresAPixel, planeAround } from '@/geo/place';

import { feature, positions } from './features';
import { type MapLine, type MapPoint, type TrailInfo } from './types';

// Community trails: their lines, and the icons that stand on them near the place that the rider looks at.

const ICONS = 20;
const REACH_PX = 520;
const APART_PX = 44;
const UNDER_THE_RIDER_M = 60;
const MOVED_ON_M = 150;

type TrailPiece = MapLine & { trail: 'wide' | 'thin' };
const isTrail = (line: MapLine): line is TrailPiece => Boolean(line.trail);
const isLine = (piece: TrailPiece): piece is TrailPiece & { points: readonly MapPoint[] } =>
  (piece.points?.length ?? 0) > 1;

/**
 * The id becomes text, so pieces with `trailId` 7 and "7" join the same trail.
 */
const infoOf = ({ trail, trailId, id, title, difficulty, vehicleType }: TrailPiece): TrailInfo => ({
  kind: trail,
  id: String(trailId ?? id),
  title: title || '',
  diff: difficulty || 0,
  vt: vehicleType || '',
});

const geometries = new WeakMap<readonly MapPoint[], LineString>();

/**
 * The same array gives the same geometry object. Points changed in place would keep the old line.
 */
function lineOf(points: readonly MapPoint[]): LineString {
  let line = geometries.get(points);
  if (!line) geometries.set(points, (line = { type: 'LineString', coordinates: positions(points) }));
  return line;
}

export const trailFeatures = (lines: readonly MapLine[]): Feature[] =>
  lines
    .filter(isTrail)
    .filter(isLine)
    .map((piece) => feature(lineOf(piece.points), infoOf(piece)))
    .filter(({ geometry }) => geometry.coordinates.length > 1);

export type Trail = { info: TrailInfo; pieces: (readonly MapPoint[])[]; iconAt: LatLng | null };

/**
 * The first piece gives the trail its title and look, the last `iconAt` wins. A piece without a
 * line still makes a group, so that its icon place counts.
 */
export function trailGroups(lines: readonly MapLine[]): Trail[] {
  const groups = new Map<string, Trail>();
  for (const piece of lines.filter(isTrail)) {
    const info = infoOf(piece);
    let group = groups.get(info.id);
    if (!group) groups.set(info.id, (group = { info, pieces: [], iconAt: null }));
    if (isLine(piece)) group.pieces.push(piece.points);
    if (piece.iconAt) group.iconAt = piece.iconAt;
  }
  return [...groups.values()];
}

export type TrailIcon = { trail: TrailInfo; at: LatLng };

/** One icon a trail at most: near the place looked at, never one on another, never under the rider. */
export function trailIcons(trails: readonly Trail[], around: LatLng, zoom: number): TrailIcon[] {
  // A zoom of 0 is read as unset and becomes 15.
  const pixel = metresAPixel(around.lat, zoom || 15);
  const plane = planeAround(around);
  const candidates = trails
    .flatMap(({ info, pieces, iconAt }) => {
      // The trail's own icon place serves only when none of its pieces has a line.
      const spot = pieces.length
        ? nearestSpot(pieces.map((points) => points.map(plane.to)))
        : iconAt && spotAt(plane.to(iconAt));
      return spot ? [{ trail: info, ...spot }] : [];
    })
    .filter(({ away }) => away <= REACH_PX * pixel)
    .sort((a, b) => a.away - b.away);

  const taken: typeof candidates = [];
  for (const one of candidates) {
    if (taken.length === ICONS) break;
    // Candidates come nearest first, so of two that collide the nearer stays. Reach and order go
    // by `away`, but this check uses the spots where the icons really stand.
    if (taken.every((other) => Math.hypot(one.x - other.x, one.y - other.y) >= APART_PX * pixel))
      taken.push(one);
  }
  return taken.map(({ trail, x, y }) => ({ trail, at: plane.from({ x, y }) }));
}

type Metres = { x: number; y: number };
/** `away` is how far the trail passes, also when its icon has moved on. */
type Spot = Metres & { away: number };

const spotAt = ({ x, y }: Metres): Spot => ({ x, y, away: Math.hypot(x, y) });

function nearestSpot(pieces: Metres[][]): Spot | null {
  let best: { spot: Spot; piece: Metres[]; next: number } | null = null;
  for (const piece of pieces) {
    for (let next = 1; next < piece.length; next++) {
      const a = piece[next - 1]!;
      const b = piece[next]!;
      const dx = b.x - a.x;
      const dy = b.y - a.y;
      // Projects the origin onto the stretch and clamps it to the ends. From (-10, 3) to (10, 3)
      // it gives 200 / 400 = 0.5, so the spot is (0, 3). Two equal points would divide by 0; the 1
      // makes the share 0 instead.
      const along = Math.min(1, Math.max(0, -(a.x * dx + a.y * dy) / (dx * dx + dy * dy || 1)));
      const spot = spotAt({ x: a.x + along * dx, y: a.y + along * dy });
      if (!best || spot.away < best.spot.away) best = { spot, piece, next };
    }
  }
  if (!best || best.spot.away > UNDER_THE_RIDER_M) return best && best.spot;
  // Keeps the distance from before the shift; otherwise a trail right under the rider would rank
  // behind others.
  return { ...movedOn(best.spot, best.piece, best.next), away: best.spot.away };
}

/**
 * Walks along the piece towards its end. With 40 m to the next point and 200 m after it, 110 m
 * remain and the share is 0.55. `left` stays above 0, so a repeated point never divides by 0. A
 * piece that ends sooner puts the icon on its last point.
 */
function movedOn(from: Metres, piece: Metres[], next: number): Metres {
  let left = MOVED_ON_M;
  let here = from;
  for (const point of piece.slice(next)) {
    const step = Math.hypot(point.x - here.x, point.y - here.y);
    if (step >= left) {
      const share = left / step;
      return { x: here.x + (point.x - here.x) * share, y: here.y + (point.y - here.y) * share };
    }
    left -= step;
    here = point;
  }
  return here;
}
