import { boxOfList } from '@/geo/bounds';
import { haversineM, type LatLng } from '@/geo/distance';
import { fromPixel, toPixel } from '@/geo/pixels';
import { isPlaced } from '@/geo/place';
import { type LngLat } from '@/platform/map/surface.types';

import { type Spot } from './records';

// Where a map of spots looks first, and in which steps it follows its camera.

export type Frame = LatLng & { zoom: number };
export type CentredSpot = Spot & { center: LatLng };

const REGION_M = 800_000;
const NEAR_M = 300_000;
const ZOOM_ABOVE: [extentDegrees: number, zoom: number][] = [
  [20, 3.2],
  [10, 4],
  [5, 5],
  [2, 6.2],
  [1, 7.5],
  [0.4, 8.6],
  [0.15, 10],
];

export const hasCentre = (spot: Spot): spot is CentredSpot => isPlaced(spot.center);
export const weightOf = ({ tracks, providers }: Spot): number => (tracks ?? 0) + (providers ?? 0);
export const totalWeight = (spots: readonly Spot[]): number =>
  spots.reduce((sum, spot) => sum + weightOf(spot), 0);

type MaybePoint = { lat?: number | null; lng?: number | null } | null | undefined;

/** The frame that shows these points. `zoom` is for the case that none of them has a position. */
export function frameFor(points: readonly MaybePoint[], zoom = 4.2): Frame {
  const box = boxOfList(
    points.filter((p): p is LatLng => Number.isFinite(p?.lat) && Number.isFinite(p?.lng)),
  );
  if (!box) return { lat: 55.75, lng: 37.6, zoom };
  const [west, south, east, north] = box;
  const lat = (south + north) / 2;
  const extent = Math.max(north - south, (east - west) * Math.cos((lat * Math.PI) / 180));
  return { lat, lng: (west + east) / 2, zoom: ZOOM_ABOVE.find(([above]) => extent > above)?.[1] ?? 11 };
}

export const frameOfSpots = (spots: readonly Spot[], zoom?: number): Frame =>
  frameFor(
    spots.filter(hasCentre).map(({ center }) => center),
    zoom,
  );

const within = (spots: readonly CentredSpot[], point: LatLng, metres: number) =>
  spots.filter(({ center }) => haversineM(center, point) <= metres);

/** The spots around the one with the weightiest surroundings; of equals the earlier. */
function densest(spots: readonly Spot[]): CentredSpot[] {
  const centred = spots.filter(hasCentre);
  let best: CentredSpot[] = [];
  let bestWeight = -1;
  for (const { center } of centred) {
    const group = within(centred, center, REGION_M);
    const weight = totalWeight(group);
    if (weight > bestWeight) [best, bestWeight] = [group, weight];
  }
  return best;
}

export const densestFrame = (spots: readonly Spot[]): Frame => frameOfSpots(densest(spots));

/** The rider with the spots that a day's drive reaches; none when there are no such spots. */
function around(spots: readonly Spot[], rider: LatLng | null): LatLng[] {
  const near = rider ? within(spots.filter(hasCentre), rider, NEAR_M) : [];
  return near.length ? [...near.map(({ center }) => center), rider!] : [];
}

export function nearFrame(spots: readonly Spot[], rider: LatLng | null): Frame | null {
  const near = around(spots, rider);
  if (!near.length) return null;
  const frame = frameFor(near);
  return { ...frame, zoom: Math.min(9.5, Math.max(6.5, frame.zoom)) };
}

/** A map's size in pixels, and how much of it is covered above and below. */
export type Room = Record<'width' | 'height' | 'top' | 'bottom', number>;

/** From a sign's place to its edges. */
const SIGN = { across: 56, up: 40 };

/** The nearest frame, up to `most`, that shows the signs beside the bars and not beneath them. */
function clearFrame(signs: readonly LatLng[], { width, height, top, bottom }: Room, most: number): Frame {
  const [west, south, east, north] = boxOfList(signs)!;
  const from = toPixel({ lat: north, lng: west }, 0);
  const to = toPixel({ lat: south, lng: east }, 0);
  const enlargement = Math.min(
    Math.max(1, width - 2 * SIGN.across) / (to.x - from.x),
    Math.max(1, height - top - bottom - 2 * SIGN.up) / (to.y - from.y),
  );
  const zoom = Math.min(most, Math.floor(Math.log2(enlargement) * 2) / 2);
  const lift = (bottom - top) / 2 / 2 ** zoom;
  return { ...fromPixel({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 + lift }, 0), zoom };
}

type First = {
  spots: readonly Spot[];
  /** Those among which the map looks when the rider is far from all, or nobody knows where he is. */
  atHome?: readonly Spot[];
  /** Whatever else has a sign. */
  others: readonly MaybePoint[];
  rider: LatLng | null;
  room: Room;
};

/** Where a map of spots looks first: around the rider, or where most is ridden. */
export function firstFrame({ spots, atHome = spots, others, rider, room }: First): Frame {
  const near = around(spots, rider);
  const signs = near.length ? near : densest(atHome).map(({ center }) => center);
  const whole = nearFrame(spots, rider) ?? densestFrame(atHome);
  if (!signs.length) return whole;

  const frame = clearFrame(signs, room, whole.zoom);
  const middle = toPixel(frame, frame.zoom);
  const seen = others.filter(isPlaced).filter((place) => {
    const { x, y } = toPixel(place, frame.zoom);
    return Math.abs(x - middle.x) < room.width / 2 && Math.abs(y - middle.y) < room.height / 2;
  });
  return clearFrame([...signs, ...seen], room, frame.zoom);
}

/** Without a network there are no spots: the rider needs the ground around him. */
export const aroundRider = (rider: LatLng): Frame => ({ ...rider, zoom: 12 });

/**
 * A camera's report in steps of half a zoom and 0.005°: what follows the view is worked out anew only at a step. Close
 * by the steps are shorter, or they would lead out of the view.
 */
export function stepped(zoom: number, [lng, lat]: LngLat): Frame {
  const steps = 200 * 2 ** Math.max(0, Math.round(zoom) - 13);
  return {
    lat: Math.round(lat * steps) / steps,
    lng: Math.round(lng * steps) / steps,
    zoom: Math.round(zoom * 2) / 2,
  };
}
