import { getBounds, zoomForBounds } from '@/geo/bounds';
import { metresAPixel, planeAround } from '@/geo/place';
import { type MapLine } from '@/maps/view/types';

import { type Frame } from './framing';

const MARGIN_PIXELS = 16;

/** Left to itself a map frames its lines for a whole screen: in a page's low strip a trail would lose both ends. */
export function pageFrame(lines: readonly MapLine[], width: number, height: number): Frame | null {
  const box = getBounds(...lines.map(({ points }) => points ?? []));
  if (!box) return null;
  const [west, south, east, north] = box;
  const centre = { lat: (south + north) / 2, lng: (west + east) / 2 };
  const half = planeAround(centre).to({ lat: north, lng: east });
  const needed = Math.max(half.x / (width / 2 - MARGIN_PIXELS), half.y / (height / 2 - MARGIN_PIXELS));
  return { ...centre, zoom: Math.min(zoomForBounds(box), Math.log2(metresAPixel(centre.lat, 0) / needed)) };
}
