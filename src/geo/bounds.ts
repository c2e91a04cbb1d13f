import { type Box } from '@/platform/map/surface.types';

import { type LatLng } from './distance';
import { isOnEarth } from './place';

type Point = { lat?: number | null; lng?: number | null };

const MARGIN = 0.004; // degrees

// By a loop: a recorded day has more points than a call can take arguments.
function boxOf(points: readonly Point[]): Box | null {
  let west = Infinity;
  let south = Infinity;
  let east = -Infinity;
  let north = -Infinity;
  for (let i = 0; i < points.length; i++) {
    const point = points[i]!;
    if (!isOnEarth(point)) continue;
    const { lat, lng } = point;
    if (lat < south) south = lat;
    if (lat > north) north = lat;
    if (lng < west) west = lng;
    if (lng > east) east = lng;
  }
  return west <= east && south <= north ? [west, south, east, north] : null;
}

const boxes = new WeakMap<readonly Point[], { length: number; box: Box | null }>();

/** The same list is measured once, until it grows. */
export function boxOfList(points: readonly Point[]): Box | null {
  const known = boxes.get(points);
  if (known?.length === points.length) return known.box;
  const box = boxOf(points);
  boxes.set(points, { length: points.length, box });
  return box;
}

const meet = (a: Box, b: Box) => a[0] <= b[2] && b[0] <= a[2] && a[1] <= b[3] && b[1] <= a[3];

/** Whether a line has a point in the box: perhaps one between two of its own. */
export function crosses(line: readonly LatLng[], box: Box): boolean {
  const around = boxOfList(line);
  if (!around || !meet(around, box)) return false;
  const [west, south, east, north] = box;
  return line.some((to, i) => {
    const from = line[i - 1] ?? to;
    const [across, up] = [to.lng - from.lng, to.lat - from.lat];
    const span: Box = [
      Math.min(from.lng, to.lng),
      Math.min(from.lat, to.lat),
      Math.max(from.lng, to.lng),
      Math.max(from.lat, to.lat),
    ];
    if (!meet(span, box)) return false;
    // It passes by when all corners lie on the same side of it.
    const sides = [west, east].flatMap((lng) =>
      [south, north].map((lat) => Math.sign(across * (lat - from.lat) - up * (lng - from.lng))),
    );
    return Math.max(...sides) >= 0 && Math.min(...sides) <= 0;
  });
}

export function union(parts: readonly (Box | null)[]): Box | null {
  let all: Box | null = null;
  for (const box of parts) {
    if (!box) continue;
    all = all
      ? [
          Math.min(all[0], box[0]),
          Math.min(all[1], box[1]),
          Math.max(all[2], box[2]),
          Math.max(all[3], box[3]),
        ]
      : box;
  }
  return all;
}

export const widened = ([west, south, east, north]: Box, by: number): Box => [
  west - by,
  Math.max(-90, south - by),
  east + by,
  Math.min(90, north + by),
];

/** The box of lists of points, with a margin around; null when there is no point. */
export function getBounds(...lists: (readonly Point[])[]): Box | null {
  const box = union(lists.map(boxOfList));
  return box && widened(box, MARGIN);
}

export function zoomForBounds(box: Box | null): number {
  if (!box) return 9;
  const [west, south, east, north] = box;
  const span = Math.max(east - west, north - south, 0.0001);
  return Math.min(16, Math.max(3, Math.round(Math.log2(360 / span) - 1)));
}
