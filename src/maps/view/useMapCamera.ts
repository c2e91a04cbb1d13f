/*
 * Decides where one map's camera looks. A store holds the state, and effects, gestures and buttons
 * change it through the functions from the camera module; declaredCamera derives the camera to
 * show from that state and the props. One-off moves such as a fit or a tilt go through `move`
 * instead. Timers bring the camera back after a gesture and delay the tilt, and they are cleared
 * when the hook unmounts.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { createStore, useStore } from '@/core/state/store';
import { type LatLng } from '@/geo/distance';
import { flatDistanceM, isOnEarth, isPlaced } from '@/geo/place';
import { type Box, type MapView, type Padding } from '@/platform/map/surface.types';
import { showToast } from '@/ui/sheets';

import {
  armed,
  declaredCamera,
  driftEnded,
  FIRST_CAMERA,
  fitted,
  followedAnew,
  modeChanged,
  moveBegan,
  moveEnded,
  RELIEF_PITCH,
  tilted,
  toggled,
  unpinned,
} from './camera';
import { startFrame } from './frames';
import { createMoves } from './moves';
import { type Scale, scaleOf } from './scale';
import { type OstraMapProps } from './types';
import { useOwnPosition } from './useOwnPosition';

const RETURN_MS = 5000;
const ARM_MS = 900;
const PITCH_MS = 1200;
const PITCH_AFTER_STYLE_MS = 150;
const MOVED_M = 30;

type CameraProps = Omit<OstraMapProps, 'spotBadges' | 'onSpotPress'>;
type Around = {
  content: Box | null;
  /** What the fit button shows. */
  fitBox: Box | null;
  /** The route with the rider, in the overview. */
  overview: Box | null;
  hasTrails: boolean;
};

/** The camera of one map: what it shows by itself, what gestures do to it, and what the buttons do. */
export function useMapCamera(props: CameraProps, { content, fitBox, overview, hasTrails }: Around) {
  const {
    manualCamera: follows = false,
    overviewMode = false,
    posMarker = false,
    showUserLocation = false,
  } = props;
  const { recenterTo, initialRegion, focusBounds, followResetKey, userDrifted = false } = props;
  // Made once for each mounted map. Callbacks read the store directly, since `state` is only as
  // fresh as the last render.
  const [store] = useState(() => createStore(FIRST_CAMERA));
  const state = useStore(store);
  const [scale, setScale] = useState<Scale | null>(null);
  const [height, setHeight] = useState(0);
  const { position, allow, find } = useOwnPosition(showUserLocation, !(posMarker && follows));

  const target = isPlaced(recenterTo) ? recenterTo : null;
  const camera = declaredCamera(state, {
    follows,
    target,
    overview,
    start: startFrame(initialRegion, content),
    animated: Boolean(initialRegion?.animate),
    headingUp: Boolean(props.headingUp),
    bearing: props.bearing ?? null,
    covered: props.followPadBottom ?? 0,
    height,
  });

  const [{ move, attach, ready }] = useState(createMoves);
  const fit = (box: Box, padding: Padding) => {
    store.set(fitted);
    move({ box, padding, duration: 500 });
  };

  // Following, and the way back to it.
  const resumed = useEffectEvent(() => {
    store.set(driftEnded);
    props.onUserResume?.();
  });
  // Counting `gestures` among the dependencies starts the 5 seconds anew: gestures at 0 and 3
  // seconds bring the return at 8.
  useEffect(() => {
    if (!state.returning) return;
    const timer = setTimeout(() => resumed(), RETURN_MS);
    return () => clearTimeout(timer);
  }, [state.returning, state.gestures]);
  useEffect(() => store.set(modeChanged), [store, follows]);
  useEffect(() => {
    if (!userDrifted || overviewMode) store.set(driftEnded);
  }, [store, userDrifted, overviewMode]);
  useEffect(() => {
    if (followResetKey) store.set(followedAnew);
  }, [store, followResetKey]);
  // Counted from the first position on: with a new one every second, a count from the last might never end.
  const isPlaceKnown = target !== null;
  // Runs until the state is armed. Losing the place or leaving the follow mode earlier cancels the
  // count.
  useEffect(() => {
    if (!follows || state.armed || !isPlaceKnown) return;
    const timer = setTimeout(() => store.set(armed), ARM_MS);
    return () => clearTimeout(timer);
  }, [store, follows, state.armed, isPlaceKnown]);

  // A free map.
  useEffect(() => store.set(unpinned), [store, initialRegion?.lat, initialRegion?.lng, initialRegion?.zoom]);
  // The effect below depends on the key alone, so new bounds under an old key move nothing. Both
  // corners must lie on earth, and the caller's padding replaces the defaults side by side.
  const focus = useEffectEvent(() => {
    if (focusBounds?.bounds?.length !== 4) return;
    const [west, south, east, north] = focusBounds.bounds;
    if (![south, north].every((lat, i) => isOnEarth({ lat, lng: i ? east : west }))) return;
    fit(focusBounds.bounds, { top: 80, bottom: 120, left: 60, right: 60, ...focusBounds.padding });
  });
  useEffect(() => focus(), [focusBounds?.key]);

  // The tilt of the relief comes when its style stands, or when that takes too long.
  const pitch = useRef<{ to: number; timer: ReturnType<typeof setTimeout> } | null>(null);
  // Emptying the ref first makes a tilt happen once, whichever timer was set last.
  const tilt = () => {
    if (!pitch.current) return;
    clearTimeout(pitch.current.timer);
    const { to } = pitch.current;
    pitch.current = null;
    store.set((now) => tilted(now, to));
    move({ pitch: to, duration: 600 });
  };
  // A new tilt replaces the one that waits: relief switched on and off within the delay ends in
  // the last angle only.
  const tiltIn = (ms: number, to: number) => {
    clearTimeout(pitch.current?.timer);
    pitch.current = { to, timer: setTimeout(tilt, ms) };
  };
  useEffect(() => () => clearTimeout(pitch.current?.timer), []);

  // Comes in to zoom 12 at least but never zooms out: 9 becomes 12, 15 stays.
  const goTo = ({ lat, lng }: LatLng) =>
    move({ center: [lng, lat], zoom: Math.max(store.get().last?.zoom ?? 0, 12), duration: 600 });

  async function centerOnUser() {
    // While following, ending the drift is enough, and no permission is asked for. With no place
    // known the press does nothing.
    if (follows) {
      if (position ?? target) store.set(driftEnded);
      return;
    }
    const known = position;
    try {
      if (!(await allow())) {
        showToast('Нет доступа к геопозиции. Разрешите его в настройках телефона');
        return;
      }
      // Moves to the known position at once, then again only if the fresh one is over 30 m away. A
      // failed search is reported only when there was nothing to show.
      if (known) goTo(known);
      const fresh = await find();
      if (!known || flatDistanceM(known, fresh) > MOVED_M) goTo(fresh);
    } catch {
      if (!known) showToast('Не удалось определить положение');
    }
  }

  return {
    state,
    camera,
    scale,
    position,
    attach,
    onLayout: setHeight,
    onMoveStart: (byHand: boolean) => store.set((now) => moveBegan(now, byHand)),
    onMoveEnd(view: MapView, byHand: boolean) {
      // moveEnded decides whether the move counts as a gesture. Comparing the count before and
      // after tells the caller about a drift only when it did.
      const before = store.get().gestures;
      const inOverview = overviewMode;
      const around = { follows, target, inOverview, hasArrow: posMarker, hasTrails };
      store.set((now) => moveEnded(now, view, byHand, around));
      setScale(scaleOf(view));
      props.onZoomChange?.(view.zoom, view.center);
      if (store.get().gestures !== before) props.onUserDrift?.();
    },
    onStyle() {
      ready();
      // With the style in place, a waiting tilt needs no more than 150 ms; without one, nothing
      // tilts.
      if (pitch.current) tiltIn(PITCH_AFTER_STYLE_MS, pitch.current.to);
    },
    onFail: ready,
    centerOnUser,
    centerOnPoints() {
      if (!fitBox) return;
      // Shares of the height keep the margins from filling a low map: 400 pixels give 48 and 100,
      // 1000 give the full 80 and 200. Before the first layout the height is 0 and the full
      // margins apply.
      const top = height ? Math.min(80, Math.round(0.12 * height)) : 80;
      const bottom = height ? Math.min(200, Math.round(0.25 * height)) : 200;
      fit(fitBox, { top, bottom, left: 40, right: 40 });
    },
    toggleBasemap(which: '3d' | 'sat') {
      // Queued before the switch, so that the tilt is already waiting when the new style reports.
      // The satellite layer leaves the tilt alone.
      if (which === '3d') tiltIn(PITCH_MS, state.relief ? 0 : RELIEF_PITCH);
      store.set((now) => toggled(now, which === '3d' ? 'relief' : 'satellite'));
    },
  };
}
