import { useEffect, useEffectEvent, useState } from 'react';

import { type MapCamera } from '@/platform/map/surface.types';
import { onNetworkChange } from '@/platform/network/network';

import { type StoredPack } from '../offline/packs';
import { degreesOutside, packInView } from '../offline/packStyles';

/** Half the width of a phone's screen, in degrees, at zoom 0. */
const HALF_VIEW_DEGREES = 140;

/** While the phone has no network: the pack that shows what the map looks at. It stays until another lies nearer. */
export function usePackInView(
  view: Pick<MapCamera, 'center' | 'zoom'> | null,
  offlineKey?: string | null,
): string | null {
  const [pack, setPack] = useState<StoredPack | null>(null);
  const [changes, setChanges] = useState(0);
  useEffect(
    () =>
      onNetworkChange((online) => {
        if (online) setPack(null);
        setChanges((n) => n + 1);
      }),
    [],
  );

  const look = useEffectEvent(async () => {
    const [lng, lat] = view!.center!;
    if (pack && degreesOutside(pack, [lat, lng], offlineKey) === 0) return pack;
    return packInView([lat, lng], HALF_VIEW_DEGREES / 2 ** (view!.zoom ?? 0), offlineKey);
  });
  const place = view?.center?.map((degrees) => degrees.toFixed(2)).join();
  useEffect(() => {
    if (!place) return;
    let current = true;
    void look().then((found) => current && found && setPack(found));
    return () => {
      current = false;
    };
  }, [place, changes]);
  return pack && pack.eventId;
}
