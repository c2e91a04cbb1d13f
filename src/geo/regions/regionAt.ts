import { locationService } from '@/platform/location/location';

import { findRegion } from './regions';

/** The region of a point, as the phone's own maps name it. null where they do not know: at sea, abroad, offline. */
export async function regionAt(point: { lat: number; lng: number }): Promise<string | null> {
  const place = await locationService.placeOf(point);
  return findRegion(place?.region ?? '')?.name ?? findRegion(place?.city ?? '')?.name ?? null;
}
