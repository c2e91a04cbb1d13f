import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { getToken } from '@/core/api/token';
import { poll, usePolling } from '@/core/load/polling';
import { keepingSame } from '@/core/state/same';
import { type LatLng } from '@/geo/distance';
import { type AreaLayer, getAreaLayer } from '@/maps/offline/areaLayer';
import { ensureAreaCached } from '@/maps/offline/autoCache';
import { cacheDarkStyle } from '@/maps/offline/darkStyle';
import { localServerAvailable } from '@/maps/offline/localTiles';
import { styleForPointViaServer } from '@/maps/offline/packStyles';
import { type LivePosition } from '@/maps/view/types';

import { type Ride } from '../ride';

// What is around the rider: the others, the trails and bases, and the map itself for when the network has gone.

const PEERS_MS = { some: 5000, none: 15_000 };
const AREA_RETRY_MS = 20_000;
const AROUND_DEGREES = 0.09;

/** Keeps the ride's list of riders up to date. Returns the function that ends it and empties the list. */
export function followPeers(ride: Ride, eventId: string): () => void {
  let pause = PEERS_MS.none;
  const end = poll(
    async (wanted) => {
      pause = PEERS_MS.none;
      const reply = await api.get<{ positions?: LivePosition[] } | null>(apiPath`/events/${eventId}/peers`);
      if (!wanted() || !Array.isArray(reply?.positions)) return;
      if (reply.positions.length) pause = PEERS_MS.some;
      ride.change({ riders: keepingSame(ride.state.get().riders, reply.positions) });
    },
    () => pause,
  );
  return () => {
    end();
    ride.change({ riders: [] });
  };
}

/** Loaded once: it reaches further than a day's ride. The answer counts although the rider has moved meanwhile. */
export function useAreaLayer(place: LatLng | null, wanted: boolean): AreaLayer | null {
  const [area, setArea] = useState<AreaLayer | null>(null);
  usePolling(wanted && place && !area ? 'area' : null, AREA_RETRY_MS, async () => {
    const found = place && (await getAreaLayer(place.lat, place.lng));
    if (found) setArea(found);
  });
  return area;
}

type Moment = { recording: boolean; offline: boolean; eventId: string | null };

/** Saves the area around a recording, and gives the style that draws it from the phone when there is no network. */
export function useOfflineStyle(
  place: LatLng | null,
  { recording, offline, eventId }: Moment,
): object | null {
  const [style, setStyle] = useState<object | null>(null);
  const canServe = place !== null && localServerAvailable();
  useEffect(() => void cacheDarkStyle(), []);

  const findStyle = useEffectEvent(() => {
    if (style) return;
    styleForPointViaServer(place?.lat, place?.lng, { dark: true, eventId }).then(
      (found) => found && setStyle(found),
      () => {},
    );
  });
  // Again when the network goes: most rides begin with one.
  useEffect(() => {
    if (canServe) findStyle();
  }, [canServe, offline, eventId]);

  const hasCached = useRef(false);
  const cacheArea = useEffectEvent(async () => {
    const { lat, lng } = place!;
    const [west, south] = [lng - AROUND_DEGREES, lat - AROUND_DEGREES];
    const [east, north] = [lng + AROUND_DEGREES, lat + AROUND_DEGREES];
    const { cached } = await ensureAreaCached([west, south, east, north], await getToken(), {
      maxzoom: 13,
      auto: true,
    });
    if (cached) findStyle();
  });
  useEffect(() => {
    if (!recording || !canServe || hasCached.current) return;
    hasCached.current = true;
    cacheArea().catch(() => {});
  }, [recording, canServe]);
  return style;
}
