import { placeName } from '@/events/page/placeName';
import { type EventRecord } from '@/events/records/event';
import { haversineM } from '@/geo/distance';
import { type PickedLocation } from '@/ui/form';

/** "venue | point", without what is empty. */
export const addressOf = (location: PickedLocation | null, venue = ''): string =>
  [venue.trim(), location && (location.name || `${location.lat.toFixed(6)},${location.lng.toFixed(6)}`)]
    .filter(Boolean)
    .join(' | ');

/** The place as the body of a new event has it: what is not known is left out. */
export const placeFields = (location: PickedLocation | null, venue?: string) => ({
  locationLat: location?.lat,
  locationLng: location?.lng,
  address: addressOf(location, venue) || undefined,
});

/** The point of a stored event, with the name that its address begins with. */
export function locationOf({ locationLat, locationLng, address }: EventRecord): PickedLocation | null {
  const [lat, lng] = [Number(locationLat), Number(locationLng)];
  return lat && lng ? { lat, lng, name: placeName(address) } : null;
}

/** Nearer than this to the point before, a new one has only put it right. */
const PUT_RIGHT_M = 1000;
const isPutRight = (point: PickedLocation, before: PickedLocation) => haversineM(point, before) < PUT_RIGHT_M;

/** A point that is only put right keeps its name, unless it brings another. */
export const withName = (point: PickedLocation, before: PickedLocation | null): PickedLocation =>
  !point.name && before?.name && isPutRight(point, before) ? { ...point, name: before.name } : point;

type Place = { location: PickedLocation | null; venue: string };

/** The venue follows the point for as long as it is empty, or the name of the point before. What was typed stays. */
export function withPlace(point: PickedLocation, { location: before, venue }: Place) {
  const isTyped = venue.trim() !== '' && venue !== before?.name;
  if (isTyped) return { location: point, venue };
  const location = venue ? withName(point, before) : point; // a name that was deleted does not come back
  return { location, venue: location.name ?? '' };
}

/** The address of a stored event at its new point, for a form without the venue: nobody would see there that it is old. */
export function addressAt(point: PickedLocation, stored: EventRecord): string {
  const before = locationOf(stored);
  if (before && !isPutRight(point, before)) return addressOf(point);
  // A name alone was tapped: this is how it is left here.
  const [venue = '', name = venue] = (stored.address ?? '').split(' | ').map((part) => placeName(part) ?? '');
  const now = withPlace(point, { venue, location: before && { ...before, name } });
  return addressOf(now.location, now.venue === now.location.name ? '' : now.venue);
}
