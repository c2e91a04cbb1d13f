import { useCallback, useEffect, useState } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';
import { type LatLng } from '@/geo/distance';
import { type Fix, locationService } from '@/platform/location/location';

const EVERY_MS = 1000;

const placeOf = ({ coords }: Fix): LatLng => ({ lat: coords.latitude, lng: coords.longitude });

/** The rider's position while a map shows it: asked for once, then kept up to date. Refusals and failures are quiet. */
export function useOwnPosition(shown: boolean, live: boolean) {
  const [position, setPosition] = useState<LatLng | null>(null);
  const [allowed, setAllowed] = useState(false);

  useEffect(() => {
    if (!shown) return;
    const ask = async () => {
      if (!(await locationService.inUse.ask())) return;
      setAllowed(true);
      setPosition(placeOf(await locationService.current('balanced')));
    };
    ask().catch(() => {});
  }, [shown]);

  // Only in focus: a tab, or a screen below another, stays mounted, and its map must not keep the GPS on.
  const keepUp = useCallback(() => {
    if (!allowed || !shown || !live) return;
    const watch = locationService.watch(EVERY_MS, (fix) => setPosition(placeOf(fix)));
    watch.catch(() => {});
    return () => void watch.then((end) => end()).catch(() => {});
  }, [allowed, shown, live]);
  useScreenFocus(keepUp);

  return {
    position,
    async allow() {
      const granted = await locationService.inUse.ask();
      if (granted) setAllowed(true);
      return granted;
    },
    async find() {
      const place = placeOf(await locationService.current('balanced'));
      setPosition(place);
      return place;
    },
  };
}
