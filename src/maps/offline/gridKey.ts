import { widened } from '@/geo/bounds';
import { type Box } from '@/platform/map/surface.types';

const GRID_ZOOM = 11;
const TILES = 2 ** GRID_ZOOM;
const MARGIN_DEGREES = 0.03;
/** Where the grid ends. Beyond a pole the formula has no answer. */
const MOST_LATITUDE = 85.06;

const tileAt = (share: number) => Math.min(TILES - 1, Math.max(0, Math.floor(share * TILES)));
const columnOf = (lng: number) => tileAt((lng + 180) / 360);

function rowOf(lat: number): number {
  const angle = (Math.min(MOST_LATITUDE, Math.max(-MOST_LATITUDE, lat)) * Math.PI) / 180;
  return tileAt((1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI) / 2);
}

/** The name of an area's pack, as the server gives it too: "g11z13_1368_628_1369_630". */
export function gridKeyFor([lng1, lat1, lng2, lat2]: Box, maxzoom: number): string {
  const [west, south, east, north] = widened(
    [Math.min(lng1, lng2), Math.min(lat1, lat2), Math.max(lng1, lng2), Math.max(lat1, lat2)],
    MARGIN_DEGREES,
  );
  return `g${GRID_ZOOM}z${maxzoom}_${columnOf(west)}_${rowOf(north)}_${columnOf(east)}_${rowOf(south)}`;
}

/** Any other key is an event's id. */
export const isGridKey = (key: string): boolean => /^g\d+z/.test(key);
