import { type LatLng } from '@/geo/distance';

type Placed = { lat: number; lng: number };
type Place = { lat?: number | null; lng?: number | null };

/** One point elsewhere, of anybody's file or phone, and a map would end the page, or the app. */
export const isOnEarth = <T extends Place>(place: T): place is T & Placed =>
  typeof place.lat === 'number' &&
  typeof place.lng === 'number' &&
  Math.abs(place.lat) <= 90 &&
  Math.abs(place.lng) <= 180;

/** The server leaves a position out, sends null, or 0 for both: no ride of ours begins in the Gulf of Guinea. */
export const isPlaced = <T extends Place>(place: T | null | undefined): place is T & Placed =>
  Boolean(place?.lat && place.lng && isOnEarth(place));

/** Of latitude. */
export const METRES_A_DEGREE = 111_320;

/** Metres east and north of a point, good for the few kilometres that a screen shows. */
export function planeAround(origin: LatLng) {
  const across = METRES_A_DEGREE * Math.cos((origin.lat * Math.PI) / 180);
  return {
    to: ({ lat, lng }: LatLng) => ({
      x: (lng - origin.lng) * across,
      y: (lat - origin.lat) * METRES_A_DEGREE,
    }),
    from: ({ x, y }: { x: number; y: number }): LatLng => ({
      lat: origin.lat + y / METRES_A_DEGREE,
      lng: origin.lng + x / across,
    }),
  };
}

export function flatDistanceM(from: LatLng, to: LatLng): number {
  const { x, y } = planeAround(from).to(to);
  return Math.hypot(x, y);
}

/** The ground under one pixel, in metres. */
export const metresAPixel = (lat: number, zoom: number): number =>
  (78_271.51696 * Math.cos((lat * Math.PI) / 180)) / 2 ** zoom;
