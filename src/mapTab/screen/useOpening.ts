import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { sameId } from '@/core/api/record';
import { type AppEvents, track } from '@/core/session/appEvents';
import { useUnifiedMap } from '@/core/session/unifiedMap';
import { type LatLng } from '@/geo/distance';
import { aroundRider, firstFrame, hasCentre } from '@/trails/framing';
import { readTrack } from '@/trails/readTrack';
import { type Spot, startOf } from '@/trails/records';

import { useCovered } from '../dockHeight';
import { type MapProvider } from '../records';
import { pressed, type Tab } from '../tab';
import { useTopCovered } from './TopBar';

/** Longer the first look does not wait for the places' signs. */
const WAIT_MS = 2000;

type Link = { layer?: string; track?: string; spot?: string };

/**
 * Where the map looks first: at what a link names, else around the rider, else where most is ridden. `spots` is null
 * when they could not be had, `providers` while they are still to come.
 */
export function useOpening(
  tab: Tab,
  spots: readonly Spot[] | null,
  providers: readonly MapProvider[] | null,
  position: LatLng | null | undefined,
): void {
  const { layer, track: trackId, spot: spotId } = useLocalSearchParams<Link>();
  const navigation = useNavigation<{ setParams(params: Link): void }>();

  // A link may open the tab before the server has said that its use is counted.
  const isCounted = useUnifiedMap();
  const [from] = useState<AppEvents['map_open']['from']>(
    layer === 'events' ? 'calendar' : trackId ? 'track' : 'dock',
  );
  useEffect(() => {
    if (isCounted) track('map_open', { from });
  }, [isCounted, from]);

  // The tab stays mounted: left in its address, what a link has named would do nothing a second time.
  const forget = useEffectEvent((name: keyof Link) => navigation.setParams({ [name]: undefined }));
  useEffect(() => {
    if (layer !== 'events') return;
    tab.showLayer('events');
    const timer = setTimeout(() => forget('layer')); // the tabs themselves may just be opening
    return () => clearTimeout(timer);
  }, [tab, layer]);

  const { width, height } = useWindowDimensions();
  const [top, bottom] = [useTopCovered(), useCovered()];
  const lookAtSpots = useEffectEvent((spots: readonly Spot[], rider: LatLng | null) => {
    const room = { width, height, top, bottom };
    tab.moveTo(firstFrame({ spots, others: providers ?? [], rider, room }), false);
  });
  const [hasWaited, setWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setWaited, WAIT_MS, true);
    return () => clearTimeout(timer);
  }, []);
  const isReady = providers !== null || hasWaited;
  useEffect(() => {
    if (tab.state.get().target || position === undefined) return;
    if (!spots) {
      if (position) tab.moveTo(aroundRider(position), false);
    } else if (isReady && spots.length && !trackId && !spotId) {
      lookAtSpots(spots, position);
    }
  }, [tab, trackId, spotId, spots, isReady, position]);

  useEffect(() => {
    if (!trackId) return;
    let current = true;
    const animate = tab.state.get().target !== null;
    readTrack(trackId).then(
      (reply) => {
        if (!current) return;
        forget('track');
        const start = startOf(reply?.track);
        if (!reply?.track || !start?.lat) return;
        tab.showLayer('trails');
        tab.moveTo({ ...start, zoom: 12.5 }, animate);
        tab.openTrail(pressed(reply.track));
      },
      () => void (current && forget('track')), // the map looks where it would without the link
    );
    return () => {
      current = false;
    };
  }, [tab, trackId]);

  const showSpot = useEffectEvent(() => {
    if (!spotId || !spots?.length) return;
    forget('spot');
    const spot = spots.find(({ id }) => sameId(id, spotId));
    if (spot && hasCentre(spot)) tab.moveTo({ ...spot.center, zoom: 11 }, tab.state.get().target !== null);
  });
  useEffect(() => showSpot(), [spotId, spots?.length]);
}
