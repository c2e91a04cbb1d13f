import { useEffect, useState } from 'react';

import { type LatLng } from '@/geo/distance';
import { locationService } from '@/platform/location/location';

const WAIT_MS = 2000;

async function lastPosition(): Promise<LatLng | null> {
  const fix = (await locationService.inUse.granted()) ? await locationService.lastKnown() : null;
  return fix && { lat: fix.coords.latitude, lng: fix.coords.longitude };
}

/** Where the phone was last, without asking the rider: undefined for at most two seconds, null when it is not known. */
export function useLastPosition(): LatLng | null | undefined {
  const [position, setPosition] = useState<LatLng | null>();
  useEffect(() => {
    const timer = setTimeout(() => setPosition((known) => known ?? null), WAIT_MS);
    lastPosition().then(setPosition, () => setPosition(null));
    return () => clearTimeout(timer);
  }, []);
  return position;
}
