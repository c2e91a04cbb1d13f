import { placeName } from '@/events/page/placeName';
import { type EventRecord } from '@/events/records/event';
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

/** The venue follows the point for as long as it is empty, or the name of the point before. What was typed stays. */
export function withPlace(location: PickedLocation, now: { location: PickedLocation | null; venue: string }) {
  const isTyped = now.venue.trim() !== '' && now.venue !== now.location?.name;
  return { location, venue: isTyped ? now.venue : (location.name ?? '') };
}
