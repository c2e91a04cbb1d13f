/*
 * Answers the app's questions about position, permissions, compass and addresses through
 * expo-location. Each permission is made of a read and a request, and the exact one puts a
 * stricter reading over the same pair that `inUse` has. Watches resolve with the function that
 * ends them, and lookups that find nothing give null.
 */
import * as Location from 'expo-location';
import { AppState } from 'react-native';

import { askUnlessGranted } from '../native/askUnlessGranted';
import { type Accuracy, type LocationService, type Permission } from './location.types';

export { type Fix } from './location.types';

const ACCURACY: Record<Accuracy, Location.LocationAccuracy> = {
  best: Location.LocationAccuracy.BestForNavigation,
  balanced: Location.LocationAccuracy.Balanced,
};

type Ask = () => Promise<{ granted: boolean }>;

/**
 * Nothing is remembered here: each call reads the permission anew, so a change made in the phone's
 * settings is seen.
 */
const permission = (read: Ask, request: Ask): Permission => ({
  granted: async () => (await read()).granted,
  ask: () => askUnlessGranted(read, request),
});

/**
 * An approximate grant counts as none, which makes `ask` go on to request the exact one. Where
 * `android` is missing, as on iOS, `granted` alone decides.
 */
const exactly = (ask: () => Promise<Location.LocationPermissionResponse>) => async () => {
  const { granted, android } = await ask();
  return { granted: granted && android?.accuracy !== 'coarse' };
};

export const locationService: LocationService = {
  inUse: permission(Location.getForegroundPermissionsAsync, Location.requestForegroundPermissionsAsync),
  exact: permission(
    exactly(Location.getForegroundPermissionsAsync),
    exactly(Location.requestForegroundPermissionsAsync),
  ),
  always: permission(Location.getBackgroundPermissionsAsync, Location.requestBackgroundPermissionsAsync),
  switchedOn: () => Location.hasServicesEnabledAsync(),
  onSwitchedOn(listener) {
    // The system's shade takes the focus from an app, but leaves it in front.
    const isOn = () => Location.hasServicesEnabledAsync().catch(() => true);
    // Begins as switched on, so a focus with no blur before it tells nothing.
    let wasOn = Promise.resolve(true);
    AppState.addEventListener('blur', () => (wasOn = isOn()));
    AppState.addEventListener('focus', async () => {
      // Only off at the blur and on at the focus calls the listener. The promise itself is kept,
      // so a quick return still waits for the answer from the blur.
      if (!(await wasOn) && (await isOn())) listener();
    });
  },
  current: (accuracy) => Location.getCurrentPositionAsync({ accuracy: ACCURACY[accuracy] }),
  lastKnown: (maxAge) => Location.getLastKnownPositionAsync({ maxAge }),
  async watch(everyMs, onFix) {
    const options = { accuracy: ACCURACY.best, timeInterval: everyMs, distanceInterval: 0 };
    const subscription = await Location.watchPositionAsync(options, onFix);
    return () => subscription.remove();
  },
  async watchHeading(onHeading) {
    const subscription = await Location.watchHeadingAsync(({ trueHeading, magHeading, accuracy }) => {
      // The true north is known only where the phone knows its position.
      const degrees = trueHeading >= 0 ? trueHeading : magHeading;
      // A true heading of -1 with a magnetic one of 90 gives 90; when both are negative, nothing
      // is told.
      if (degrees >= 0 && accuracy >= 0) onHeading(degrees);
    });
    return () => subscription.remove();
  },
  async placeOf({ lat, lng }) {
    const [place] = await Location.reverseGeocodeAsync({ latitude: lat, longitude: lng });
    return place ? { city: place.city, subregion: place.subregion, region: place.region } : null;
  },
  async find(address) {
    // Android looks nothing up for an app that may not know its own position.
    if (!(await locationService.inUse.ask())) return null;
    // Of several matches only the first is used; an empty list gives null.
    const [first] = await Location.geocodeAsync(address);
    return first ? { lat: first.latitude, lng: first.longitude } : null;
  },
};
