/** Degrees. */
export type LatLng = { lat: number; lng: number };

const EARTH_DIAMETER_M = 12_742_000;
const RADIANS = Math.PI / 180;

/** The distance over the ground, in metres: the one measure of the recorder, the maps and the ride's analysis. */
export function haversineM(a: LatLng, b: LatLng): number {
  const halfLat = Math.sin(((b.lat - a.lat) * RADIANS) / 2);
  const halfLng = Math.sin(((b.lng - a.lng) * RADIANS) / 2);
  const h = halfLat ** 2 + Math.cos(a.lat * RADIANS) * Math.cos(b.lat * RADIANS) * halfLng ** 2;
  return EARTH_DIAMETER_M * Math.asin(Math.min(1, Math.sqrt(h)));
}
