/*
 * Gathers what a map draws and does for a ride into one record, from a snapshot of the ride's
 * state, the panel's cover and the screen's insets. useOverlay derives lines, markers and buttons
 * with memos, adds press handlers, and sends the record through sameRecords, so a render that
 * changes no field hands out the earlier object. Beside this it follows others in an event and
 * turns on a short overview when the app comes back.
 */
import { useEffect, useMemo, useState } from 'react';
import { AppState } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { markerName } from '@/maps/view/markerName';
import { type MapMarker, type TrailInfo } from '@/maps/view/types';
import { haptic } from '@/platform/device/haptics';
import { showToast } from '@/ui/sheets';

import { watchingEvent } from '../context';
import { useSteady } from '../panel/steady';
import { type Ride, type RideState } from '../ride';
import { type PanelCover } from '../state';
import { GuideButtons } from './buttons';
import { passedLines, rideLines, rideMarkers } from './content';
import { type RideMapOverlay } from './overlay';
import { openTrail } from './presses';
import { followPeers, useOfflineStyle } from './surroundings';
import { useHeading } from './useOwnPlace';

const OVERVIEW_MS = 2000;

export type RideOnMap = {
  ride: Ride;
  now: RideState;
  embedded: boolean;
  live: boolean;
  unified: boolean;
  landscape: boolean;
  cover: PanelCover;
  headingUp: boolean;
  onToggleMode: () => void;
};

/** Where the rider is shown. */
export const placeOf = ({ reading, region }: RideState) => reading.position ?? reading.line.at(-1) ?? region;

/** Who takes the phone out of his pocket first sees how far he has come. */
function useOverview(): boolean {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return;
      setOn(true);
      // A second return within the time starts it anew: active at 0 ms and again at 1500 ms ends
      // the overview at 3500 ms, not at 2000 ms.
      clearTimeout(timer);
      timer = setTimeout(setOn, OVERVIEW_MS, false);
    });
    return () => {
      subscription.remove();
      clearTimeout(timer);
    };
  }, []);
  return isOn;
}

/** Gives the record of the last time again, while all its fields are the same. */
function sameRecords<T extends object>(): (next: T) => T {
  let last: T | undefined;
  return (next) => {
    // Compares by identity, and only the keys of `next`. On the first call there is no `last`, so
    // the new record is kept and returned.
    const isSame = (Object.keys(next) as (keyof T)[]).every((key) => Object.is(next[key], last?.[key]));
    return isSame && last ? last : (last = next);
  };
}

/** What the ride wants of a map, be it its own or the tab's. */
export function useOverlay(given: RideOnMap): RideMapOverlay {
  const { ride, now, embedded, live, unified, landscape, cover, headingUp, onToggleMode } = given;
  const { reading, route, guide, update, context } = now;
  const insets = useSafeAreaInsets();
  const place = placeOf(now);
  const offlineStyle = useOfflineStyle(reading.position ?? now.region, {
    ...reading,
    eventId: context.eventId,
  });

  // In a race nobody is shown where the others are.
  const company = live && context.eventType !== 'RACE' ? watchingEvent(now.kind, context) : null;
  // What followPeers returns is the effect's cleanup: a change of ride or event ends the former
  // following before another begins. With null nothing starts.
  useEffect(() => (company ? followPeers(ride, company) : undefined), [ride, company]);

  const [userDrifted, setDrifted] = useState(false);
  // A count, not a flag: a press on locate gives a new value even when no drift was set.
  const [followResetKey, setResets] = useState(0);
  const presses = useSteady({
    onTrailPress: (trail: TrailInfo) => openTrail(ride, trail, unified),
    onCheckpointPress: (marker: MapMarker) =>
      showToast({ text: markerName(marker) || 'Точка', tone: 'info' }),
    onUserDrift: () => setDrifted(true),
    onUserResume: () => setDrifted(false),
    onLocatePress() {
      setDrifted(false);
      setResets((count) => count + 1);
      haptic('selection');
    },
  });

  // The guide changes in place: its key tells when the ridden ground has grown.
  const covKey = update?.covKey;
  const passed = useMemo(() => (covKey ? passedLines(guide) : []), [guide, covKey]);
  // A boolean instead of `update` itself, so that a new update does not rebuild the buttons while
  // the guide goes on leading.
  const isLed = update !== null;

  // React calls sameRecords as the initialiser, so the state is the comparing function, which
  // keeps its `last` between renders.
  const [same] = useState(sameRecords<RideMapOverlay>);
  // Hooks run inside this literal, so no return may come before it. Arrays and elements need their
  // own memo here: a single fresh one per render and the record would never count as the same.
  // Upright, the larger of inset and cover wins: 34 and 220 give a bottomInset of 220.
  return same({
    ...presses,
    gpxTracks: useMemo(() => rideLines(reading.line, route.pts, passed), [reading.line, route.pts, passed]),
    checkpoints: useMemo(() => rideMarkers(place, route.cps), [place, route.cps]),
    riders: now.riders,
    recenterTo: place,
    heading: useHeading(ride, live, reading.recording),
    bearing: reading.course?.bearing ?? null,
    headingUp,
    followResetKey,
    userDrifted,
    overviewMode: useOverview(),
    followPadBottom: cover.bottom,
    bottomInset: landscape ? insets.bottom : Math.max(insets.bottom, cover.bottom),
    wrapRight: cover.right,
    mapStyle: embedded && !reading.offline ? null : offlineStyle,
    controlsTop: useMemo(
      () =>
        isLed ? <GuideButtons headingUp={headingUp} square={embedded} onToggleMode={onToggleMode} /> : null,
      [isLed, headingUp, embedded, onToggleMode],
    ),
  });
}
