import polygons from '../../../assets/regions/polygons.json';

// Two thirds of a megabyte: screens come here through `regionAt`, which loads it at first use.

export type RegionPolygon = {
  /** As in `RU_REGIONS`. */
  n: string;
  /** The area, in square degrees. */
  a: number;
  /** South, west, north, east. */
  b: number[];
  /** Closed rings without holes: lat, lng, lat, lng … Longitudes go on past 180. */
  r: number[][];
};

export const RU_GEO: readonly RegionPolygon[] = polygons;

/** Inside means that a ray to the east crosses an odd number of edges. */
function inRing(ring: number[], lat: number, lng: number): boolean {
  let isInside = false;
  for (let i = 0, before = ring.length - 2; i < ring.length; before = i, i += 2) {
    const [lat1, lat2] = [ring[i]!, ring[before]!];
    if (lat1 > lat === lat2 > lat) continue;
    const crossing = ring[i + 1]! + ((lat - lat1) / (lat2 - lat1)) * (ring[before + 1]! - ring[i + 1]!);
    if (lng < crossing) isInside = !isInside;
  }
  return isInside;
}

const holds = ({ b: [south, west, north, east], r }: RegionPolygon, lat: number, lng: number) =>
  lat >= south! && lat <= north! && lng >= west! && lng <= east! && r.some((ring) => inRing(ring, lat, lng));

/** The smallest: a city lies inside the region around it too. */
const smallestAt = (lat: number, lng: number) =>
  RU_GEO.filter((region) => holds(region, lat, lng)).sort((one, other) => one.a - other.a)[0];

/** null at sea and abroad. */
export function regionFromCoords(lat: number, lng: number): string | null {
  if (!Number.isFinite(lat) || !Number.isFinite(lng)) return null;
  return (smallestAt(lat, lng) ?? smallestAt(lat, lng + 360) ?? smallestAt(lat, lng - 360))?.n ?? null;
}
