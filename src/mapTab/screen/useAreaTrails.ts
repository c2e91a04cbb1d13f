import { useEffect, useEffectEvent, useState } from 'react';

import { type LatLng } from '@/geo/distance';
import { type AreaLayer, cellOf, getAreaLayer } from '@/maps/offline/areaLayer';

const FROM_ZOOM = 9;

/** The trails around the middle of the map, asked for once a cell. Without an answer the last ones stay. */
export function useAreaTrails(centre: LatLng | null, zoom: number): AreaLayer['tracks'] {
  const [area, setArea] = useState<AreaLayer | null>(null);
  // Remembered while the map is far out: coming nearer at the same place needs no request.
  const [cell, setCell] = useState<string | null>(null);
  const here = centre && zoom >= FROM_ZOOM ? cellOf(centre.lat, centre.lng).join('_') : cell;
  if (here !== cell) setCell(here);

  const read = useEffectEvent(() => centre && getAreaLayer(centre.lat, centre.lng));
  useEffect(() => {
    if (!cell) return;
    let current = true;
    void read()?.then((answer) => current && answer && setArea(answer));
    return () => {
      current = false;
    };
  }, [cell]);
  return area?.tracks;
}
