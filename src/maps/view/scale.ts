/*
 * Picks the label and the pixel width of the map's scale bar from the latitude and zoom of the
 * view.
 */
import { metresAPixel } from '@/geo/place';
import { type MapView } from '@/platform/map/surface.types';

export const SCALE_WIDTH = 110; // pixels

const STEPS = [
  20, 50, 100, 200, 250, 500, 1000, 2000, 2500, 5000, 10_000, 20_000, 25_000, 50_000, 100_000, 200_000,
  500_000,
];

export type Scale = { label: string; width: number };

/** The longest round distance that fits into the bar. */
export function scaleOf({ center: [, lat], zoom }: Pick<MapView, 'center' | 'zoom'>): Scale {
  const ground = metresAPixel(lat, zoom) * SCALE_WIDTH;
  // Relies on STEPS being in ascending order. With 600 m of ground the step is 500 and the bar 92
  // pixels wide.
  const step = STEPS.findLast((metres) => metres <= ground) ?? STEPS[0]!;
  return {
    label: step < 1000 ? `${step} м` : `${step / 1000} км`,
    width: Math.round(SCALE_WIDTH * Math.min(1, step / ground)),
  };
}
