import { type LatLng } from './distance';

// Where a place lies on the map of the whole world, in pixels of the screen at a zoom.

export type Pixel = { x: number; y: number };

/** The poles lie endlessly far up and down. */
const LAST_LATITUDE = 89.9;
const RADIANS = Math.PI / 180;

const worldSize = (zoom: number) => 512 * 2 ** zoom;

export function toPixel({ lat, lng }: LatLng, zoom: number): Pixel {
  const size = worldSize(zoom);
  const sin = Math.sin(Math.max(-LAST_LATITUDE, Math.min(LAST_LATITUDE, lat)) * RADIANS);
  return { x: ((lng + 180) / 360) * size, y: (0.5 - Math.log((1 + sin) / (1 - sin)) / (4 * Math.PI)) * size };
}

export function fromPixel({ x, y }: Pixel, zoom: number): LatLng {
  const size = worldSize(zoom);
  const lat = Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / size))) / RADIANS;
  return { lat, lng: (x / size) * 360 - 180 };
}
