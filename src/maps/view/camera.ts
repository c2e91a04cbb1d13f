import { type LatLng } from '@/geo/distance';
import { flatDistanceM } from '@/geo/place';
import { type Box, type LngLat, type MapCamera, type MapView } from '@/platform/map/surface.types';

// Where the camera stands. A free map frames its content; a following map keeps the rider in view, lets the rider look
// around, and takes over again some seconds after the last gesture.

const FOLLOW_ZOOM = 16;
export const RELIEF_PITCH = 55;
/** A pan that ends so near to the rider, in degrees, was no wish to look elsewhere. */
const STILL_HERE = 0.0004;
const ANCHOR_STEP_M = 150;

export type CameraState = {
  /** The map was taken away from the rider whom it follows. */
  drift: boolean;
  /** A finger is on it: the map must not slip away beneath. */
  held: boolean;
  /** Following returns by itself some seconds after the gesture of this number. */
  returning: boolean;
  gestures: number;
  /** Follows for a while: from now on the zoom is the rider's choice. */
  armed: boolean;
  followZoom: number;
  /** As last reported. */
  last: MapView | null;
  /** Holds the view while the style changes underneath. */
  pinned: MapView | null;
  /** In steps: what depends on it need not follow every pinch. */
  zoom: number | null;
  bearing: number;
  /** The place that trail icons gather around. */
  anchor: LatLng | null;
  /** The tilt that the relief has brought. null: none was asked for. */
  pitch: number | null;
  relief: boolean;
  satellite: boolean;
};

export const FIRST_CAMERA: CameraState = {
  drift: false,
  held: false,
  returning: false,
  gestures: 0,
  armed: false,
  followZoom: FOLLOW_ZOOM,
  last: null,
  pinned: null,
  zoom: null,
  bearing: 0,
  anchor: null,
  pitch: null,
  relief: false,
  satellite: false,
};

/** What the view's owner wants of the camera. */
export type CameraWish = {
  follows: boolean;
  /** The rider, when the position is known. */
  target: LatLng | null;
  /** The whole route with the rider, while that is asked for. */
  overview: Box | null;
  /** Where a map starts that follows nobody. */
  start: { center: LngLat; zoom: number };
  animated: boolean;
  headingUp: boolean;
  bearing: number | null;
  /** Pixels at the bottom that a panel covers, and the height of the whole view. */
  covered: number;
  height: number;
};

/** The camera that holds now. null: the map stays where the rider has put it. */
export function declaredCamera(state: CameraState, wish: CameraWish): MapCamera | null {
  const { follows, target, overview, start, covered } = wish;
  const pitch = state.relief ? RELIEF_PITCH : 0;
  if (state.pinned && !follows && !overview) {
    const { center, zoom, padding } = state.pinned;
    return { center, zoom, padding, pitch, duration: 0 };
  }
  if (overview) {
    const padding = { top: 80, bottom: Math.max(200, covered + 24), left: 40, right: 40 };
    return { box: overview, padding, bearing: 0, pitch, duration: 700 };
  }
  if (!follows) return { ...start, pitch, duration: wish.animated ? 650 : 300 };
  if (state.drift || state.held) return null;
  if (!target) return { ...start, duration: 300 };
  const above = wish.headingUp ? Math.round(Math.max(0, wish.height - covered) * 0.3) : 0;
  return {
    center: [target.lng, target.lat],
    zoom: state.armed ? state.followZoom : FOLLOW_ZOOM,
    bearing: wish.headingUp && Number.isFinite(wish.bearing) ? wish.bearing! : 0,
    padding: { top: above, bottom: covered, left: 0, right: 0 },
    // The next position would cut the tilt short, and leave the map half upright.
    ...(state.pitch !== null && { pitch: state.pitch }),
    duration: state.armed ? 300 : 700,
  };
}

const looksAround = (state: CameraState): CameraState => ({
  ...state,
  drift: true,
  returning: true,
  gestures: state.gestures + 1,
});

export const moveBegan = (state: CameraState, byHand: boolean): CameraState =>
  byHand ? { ...state, held: true, returning: false } : state;

type Surroundings = Pick<CameraWish, 'follows' | 'target'> & {
  inOverview: boolean;
  hasArrow: boolean;
  hasTrails: boolean;
};

/** `gestures` has grown when the rider has taken the map away. */
export function moveEnded(
  state: CameraState,
  view: MapView,
  byHand: boolean,
  around: Surroundings,
): CameraState {
  const { follows, target, inOverview, hasArrow, hasTrails } = around;
  const { zoom, bearing } = view;
  const [lng, lat] = view.center;
  const center = { lat, lng };
  const next = { ...state, held: false, last: view };
  if ((follows || hasArrow) && Math.abs(bearing - state.bearing) > 1) next.bearing = bearing;
  if (hasTrails && !(state.anchor && flatDistanceM(state.anchor, center) <= ANCHOR_STEP_M))
    next.anchor = center;
  // A follow move cut short by the next one reports a zoom on the way: it is nobody's choice.
  if (state.armed && !inOverview && (byHand || state.drift)) next.followZoom = zoom;
  if (state.zoom === null || Math.abs(zoom - state.zoom) >= 0.25) next.zoom = zoom;

  if (!byHand || !follows || inOverview) return next;
  const still =
    target && Math.abs(target.lat - lat) <= STILL_HERE && Math.abs(target.lng - lng) <= STILL_HERE;
  // Once away, every gesture starts the wait anew, also one that ends near the rider: or following would never return.
  return still && !state.drift ? next : looksAround(next);
}

export const driftEnded = (state: CameraState): CameraState =>
  state.drift || state.returning ? { ...state, drift: false, returning: false } : state;

export const followedAnew = (state: CameraState): CameraState => ({
  ...driftEnded(state),
  followZoom: FOLLOW_ZOOM,
});

/** Following begins, or ends. */
export const modeChanged = (state: CameraState): CameraState => ({
  ...followedAnew(state),
  armed: false,
  held: false,
});

/** A button has shown something else than the rider: it stays in view until following is asked for again. */
export const fitted = (state: CameraState): CameraState => ({ ...state, drift: true, returning: false });

export const armed = (state: CameraState): CameraState => ({ ...state, armed: true });

export const unpinned = (state: CameraState): CameraState =>
  state.pinned ? { ...state, pinned: null } : state;

export const tilted = (state: CameraState, pitch: number): CameraState => ({ ...state, pitch });

export const toggled = (state: CameraState, what: 'relief' | 'satellite'): CameraState => ({
  ...state,
  pinned: state.last ?? state.pinned,
  [what]: !state[what],
});
