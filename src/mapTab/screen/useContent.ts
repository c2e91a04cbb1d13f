/*
 * Gathers what the map tab shows: spots, providers, events and the trails around the centre.
 * Events and trails are first narrowed by the rider's choice, and the lines, badges and in-view
 * lists are then derived from the narrowed lists. Each step hands the next a stable reference,
 * which is what spares the later work.
 */
import { useMemo } from 'react';

import { useApi } from '@/core/load/useApi';
import { areaLines } from '@/ride/map/content';
import { startsWithin30Days, useMapEvents } from '@/trails/mapEvents';
import { type SpotList } from '@/trails/records';

import { vehOk } from '../choice';
import { badgesOf } from '../layers/badges';
import { inViewLists } from '../layers/inView';
import { type MapCatalogue } from '../records';
import { type TabState } from '../tab';
import { useAreaTrails } from './useAreaTrails';

const KEPT = { maxAgeMs: 300_000 };
/**
 * One shared array: a fresh `[]` in each render would be a new reference and would rerun the memos
 * that depend on it.
 */
const NONE: never[] = [];

/** All that the tab draws and counts. Each list is worked out anew only when its own inputs change. */
export function useContent({ layers, vehicle, period, zoom, centre }: TabState) {
  const spotList = useApi<SpotList>('/spots', KEPT);
  const spots = spotList.data?.spots ?? NONE;
  const catalogue = useApi<MapCatalogue>('/map/providers', KEPT);
  const providers = catalogue.data?.providers ?? NONE;

  const { layer: loaded, loading: loadsEvents } = useMapEvents(layers.events);
  const events = useMemo(() => {
    // The month is counted from the `now` that came with the events, not from the clock at render.
    if (!loaded) return NONE;
    return loaded.events.filter((event) => period === 'all' || startsWithin30Days(event, loaded.now));
  }, [loaded, period]);

  const area = useAreaTrails(centre, zoom);
  // Before the first answer `area` is undefined, which counts like a layer switched off.
  const trails = useMemo(
    () => (layers.trails && area ? area.filter(({ vehicleType }) => vehOk(vehicle, vehicleType)) : NONE),
    [layers.trails, area, vehicle],
  );

  // `awaitsProviders` ends with an error too, so a failed catalogue holds nobody up; `providers`
  // is then empty.
  return {
    spots,
    /** Neither from the server nor from an earlier look. */
    hasNoSpots: !spotList.data && Boolean(spotList.error),
    providers,
    awaitsProviders: !catalogue.data && !catalogue.error,
    loadsEvents,
    lines: useMemo(() => areaLines({ tracks: trails }), [trails]),
    badges: useMemo(
      () => badgesOf({ spots, providers, events }, layers, zoom),
      [spots, providers, events, layers, zoom],
    ),
    inView: useMemo(
      () => inViewLists({ trails, providers, events }, layers, centre, zoom),
      [trails, providers, events, layers, centre, zoom],
    ),
  };
}
