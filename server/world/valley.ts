import { haversineM, type LatLng } from '@/geo/distance';

import VALLEY from '../../assets/map/places.json';

// The made-up valley of the map: whatever the seed places, it places here.

function named<Item extends { name: string }>(items: Item[], name: string): Item {
  const item = items.find((one) => one.name === name);
  if (!item) throw new Error(`The valley has no "${name}".`);
  return item;
}

export function placeAt(name: string): LatLng {
  const [lng, lat] = named(VALLEY.places, name).at;
  return { lat: lat!, lng: lng! };
}

export const lengthM = (points: readonly LatLng[]): number =>
  points.reduce((sum, point, i) => sum + haversineM(points[i - 1] ?? point, point), 0);

/** A trail of the map, with its heights and its length. */
export function trail(name: string) {
  const points = named(VALLEY.trails, name).points.map(([lng, lat, ele]) => ({
    lat: lat!,
    lng: lng!,
    ele: ele!,
  }));
  return { name, points, distanceKm: Math.round(lengthM(points) / 100) / 10 };
}
