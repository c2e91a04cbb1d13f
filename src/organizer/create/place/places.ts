import { api } from '@/core/api/client';
import { type Id, type Sent } from '@/core/api/record';
import { createStore } from '@/core/state/store';
import { type LatLng } from '@/geo/distance';
import { isOnEarth } from '@/geo/place';
import { type MapSpotBadge } from '@/maps/view/types';
import { type LightSpot } from '@/trails/records';

/** A base or a rental point. */
export type ServicePlace = LatLng & { id: Id } & Sent<{ name: string }>;

/** Kept for the run of the app; null until the list has come. */
export const knownPlaces = createStore<ServicePlace[] | null>(null);
export const knownSpots = createStore<LightSpot[] | null>(null);

/** A list that does not come (nor does it from a public Wi-Fi's page) is asked for at the next opening. */
export function loadPlaces(): void {
  const ignore = () => {};
  if (!knownPlaces.get())
    api
      .get<Sent<{ places: ServicePlace[] }> | null>('/providers/places')
      .then((reply) => reply && knownPlaces.set(reply.places ?? []), ignore);
  if (!knownSpots.get())
    api
      .get<Sent<{ spots: LightSpot[] }> | null>('/spots/light')
      .then((reply) => reply && knownSpots.set(reply.spots ?? []), ignore);
}

const SAME_PLACE_DEG = 0.01;

/** A spot at a base gives way to the base's badge. */
export function badgesOf(places: readonly ServicePlace[], spots: readonly LightSpot[]): MapSpotBadge[] {
  const isAtBase = (spot: LightSpot) =>
    places.some(
      ({ lat, lng }) =>
        Math.abs(lat - Number(spot.lat)) < SAME_PLACE_DEG &&
        Math.abs(lng - Number(spot.lng)) < SAME_PLACE_DEG,
    );
  return [
    ...spots
      .filter((spot) => !isAtBase(spot))
      .map(({ id, lat, lng, name, tracks }) => ({ id: `sp_${id}`, lat, lng, name, count: tracks || 1 })),
    ...places.map(({ id, lat, lng, name }) => ({
      id,
      kind: 'base',
      lat,
      lng,
      name: (name || 'База').replace(/\(.*$/s, '').trimEnd(),
    })),
  ];
}

/** Of the smallest spot whose area holds the point. */
export function spotNameAt(spots: readonly LightSpot[], { lat, lng }: LatLng): string | undefined {
  let smallest = { size: Infinity, name: undefined as string | undefined };
  for (const { bbox, name } of spots) {
    if (!Array.isArray(bbox) || bbox.length < 4) continue;
    const [west, south, east, north] = bbox;
    const size = Math.abs((east - west) * (north - south));
    const holds = west <= lng && lng <= east && south <= lat && lat <= north;
    if (holds && size < smallest.size) smallest = { size, name: name ?? undefined };
  }
  return smallest.name;
}

const PAIR = /^(-?\d{1,2}(?:[.,]\d+)?) *[,; ] *(-?\d{1,3}(?:[.,]\d+)?)$/;

/** «44.58, 39.13» or «44,58 39,13»; null for any other text, and for a place that is not on Earth. */
export function readCoordinates(text: string): LatLng | null {
  const found = PAIR.exec(text.trim());
  if (!found) return null;
  const [lat, lng] = [found[1]!, found[2]!].map((part) => Number(part.replace(',', '.'))) as [number, number];
  return isOnEarth({ lat, lng }) ? { lat, lng } : null;
}
