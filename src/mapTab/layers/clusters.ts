import { type LatLng } from '@/geo/distance';
import { fromPixel, type Pixel, toPixel } from '@/geo/pixels';

// Which pins lie too close on the screen to be told apart.

const REACH_PX = 56;
const TOO_NEAR_PX = 44;
const CLEAR_PX = 48;

/** Only pins of one `class` gather. */
export type Pin<T> = LatLng & { item: T; class?: string | null };
/** It stands at the mean of its members. */
export type Cluster<T> = LatLng & { members: [T, ...T[]] };

type Growing<T> = Pixel & { order: number; members: [T, ...T[]]; latSum: number; lngSum: number };
/** The clusters by the square, one reach wide, that holds their first pin: only nine squares can reach a pin. */
type Grid<T> = Map<number, Growing<T>[]>;

const squareAt = (column: number, row: number) => column * 2 ** 26 + row;

function earliestNear<T>(grid: Grid<T>, { x, y }: Pixel, column: number, row: number) {
  let earliest: Growing<T> | undefined;
  for (let i = column - 1; i <= column + 1; i++) {
    for (let j = row - 1; j <= row + 1; j++) {
      const square = grid.get(squareAt(i, j));
      if (!square) continue;
      for (const one of square) {
        const isNear = (one.x - x) ** 2 + (one.y - y) ** 2 < REACH_PX ** 2;
        if (isNear && !(earliest && earliest.order < one.order)) earliest = one;
      }
    }
  }
  return earliest;
}

/** In the given order, each pin joins the earliest cluster whose first pin is within reach, or begins one. */
export function clusters<T>(pins: readonly Pin<T>[], zoom: number): Cluster<T>[] {
  const grids = new Map<Pin<T>['class'], Grid<T>>();
  const made: Growing<T>[] = [];
  for (const pin of pins) {
    let grid = grids.get(pin.class);
    if (!grid) grids.set(pin.class, (grid = new Map()));
    const at = toPixel(pin, zoom);
    const column = Math.floor(at.x / REACH_PX);
    const row = Math.floor(at.y / REACH_PX);
    const near = earliestNear(grid, at, column, row);
    if (near) {
      near.members.push(pin.item);
      near.latSum += pin.lat;
      near.lngSum += pin.lng;
      continue;
    }
    const { x, y } = at;
    const own: Growing<T> = {
      x,
      y,
      order: made.length,
      members: [pin.item],
      latSum: pin.lat,
      lngSum: pin.lng,
    };
    made.push(own);
    const square = grid.get(squareAt(column, row));
    if (square) square.push(own);
    else grid.set(squareAt(column, row), [own]);
  }
  return made.map(({ members, latSum, lngSum }) => ({
    members,
    lat: latSum / members.length,
    lng: lngSum / members.length,
  }));
}

/** Pushes each badge away from the others in their turn, so that it can be pressed. */
export function keptClear<T extends LatLng>(badges: T[], others: readonly LatLng[], zoom: number): T[] {
  if (!badges.length) return badges;
  const obstacles = others.map((other) => toPixel(other, zoom));
  return badges.map((badge) => {
    const start = toPixel(badge, zoom);
    let at = start;
    for (const { x, y } of obstacles) {
      const [dx, dy] = [at.x - x, at.y - y];
      const gap = Math.sqrt(dx * dx + dy * dy);
      if (gap >= TOO_NEAR_PX) continue;
      at = gap < 1 ? { x, y: y - CLEAR_PX } : { x: x + (dx / gap) * CLEAR_PX, y: y + (dy / gap) * CLEAR_PX };
    }
    return at === start ? badge : { ...badge, ...fromPixel(at, zoom) };
  });
}
