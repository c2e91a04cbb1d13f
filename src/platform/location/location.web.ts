// The package's own watch never calls back in a browser: this speaks with the browser itself.
import { type Fix, type LocationService } from './location.types';
import { playedRider } from './playback.web';

export { type Fix } from './location.types';

/**
 * The browser keeps these values in getters on the prototype, which a spread would miss, so each
 * is read by name.
 */
const toFix = ({ coords, timestamp }: GeolocationPosition): Fix => ({
  coords: {
    latitude: coords.latitude,
    longitude: coords.longitude,
    accuracy: coords.accuracy,
    altitude: coords.altitude,
    speed: coords.speed,
    heading: coords.heading,
  },
  timestamp,
});

const position = (options: PositionOptions) =>
  new Promise<Fix>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition((found) => resolve(toFix(found)), reject, options),
  );

async function state(): Promise<PermissionState> {
  // Comes first: a played ride needs neither the browser's position nor its permission.
  if (playedRider) return 'granted';
  if (!('geolocation' in navigator)) return 'denied';
  return (await navigator.permissions.query({ name: 'geolocation' })).state;
}

const granted = async () => (await state()) === 'granted';

/** A browser asks when a page wants the position. */
async function ask(): Promise<boolean> {
  const now = await state();
  // Only an open question leads to a dialog; a settled one is answered at once.
  if (now !== 'prompt') return now === 'granted';
  try {
    await position({ timeout: 60_000 });
    return true;
  } catch (error) {
    // A timeout or a missing signal is no refusal: only the code for a denied permission gives
    // false.
    return (error as GeolocationPositionError).code !== GeolocationPositionError.PERMISSION_DENIED;
  }
}

export const locationService: LocationService = {
  inUse: { granted, ask },
  exact: { granted, ask },
  // A page has its position only while it is open.
  always: { granted: async () => false, ask: async () => false },
  onSwitchedOn() {},
  switchedOn: async () => true,
  // Without a played ride the left side is undefined, and the browser is asked.
  current: async (accuracy) =>
    playedRider?.current() ?? position({ enableHighAccuracy: accuracy === 'best', timeout: 20_000 }),
  async lastKnown(maxAgeMs = Infinity) {
    if (playedRider) return playedRider.current();
    // Asking for a position without the permission could open the browser's dialog, and this call
    // must stay silent.
    if (!(await granted())) return null;
    // With a timeout of 0 only a remembered position can answer in time; a failure becomes null.
    // By default one of any age will do.
    return position({ maximumAge: maxAgeMs, timeout: 0 }).catch(() => null);
  },
  // The browser offers no interval to set, so fixes come at its own pace.
  async watch(_everyMs, onFix) {
    if (playedRider) return playedRider.watch(onFix);
    const id = navigator.geolocation.watchPosition(
      (found) => onFix(toFix(found)),
      () => {}, // no signal now: the watch goes on
      { enableHighAccuracy: true },
    );
    return () => navigator.geolocation.clearWatch(id);
  },
  watchHeading: async () => () => {},
  placeOf: async () => null,
  find: async () => null,
};
