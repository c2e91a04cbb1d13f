import { idle, permission, phone } from '../phone';

const TASK_EVENT = 'TaskManager.executeTask';

/** Northwards from the edge of Миасс. */
export const fixAt = (metres: number) => ({
  coords: {
    latitude: 55 + metres / 111_320,
    longitude: 60.1,
    accuracy: 5,
    altitude: 320,
    speed: 10,
    heading: 0,
  },
  timestamp: Date.now(),
});

/** Hands a fix to whatever listens. Out of sight, the task gets it only while its service runs. */
export function deliver(location: ReturnType<typeof fixAt>): void {
  const inFront = phone.appState === 'active';
  if (!phone.locationOn) return;
  if (phone.task && phone.taskListens && (phone.service || inFront)) wakeTask(location);
  if (!inFront) return;
  for (const watchId of phone.watches)
    phone.modules.ExpoLocation!.emit('Expo.locationChanged', { watchId, location });
}

/** One of the few fixes that the system grants a task without a service. */
export function wakeTask(location: ReturnType<typeof fixAt>): void {
  const executionInfo = { eventId: String(location.timestamp), taskName: phone.task };
  phone.modules.ExpoTaskManager!.emit(TASK_EVENT, {
    data: { locations: [location] },
    error: null,
    executionInfo,
  });
}

export const expoModules = {
  ExpoLocation: {
    getForegroundPermissionsAsync: permission('location'),
    requestForegroundPermissionsAsync: permission('location'),
    getBackgroundPermissionsAsync: permission('backgroundLocation'),
    requestBackgroundPermissionsAsync: permission('backgroundLocation'),
    hasServicesEnabledAsync: async () => phone.locationOn,
    getCurrentPositionAsync: async () => fixAt(0),
    getLastKnownPositionAsync: async () => fixAt(0),
    reverseGeocodeAsync: async () => [{ city: 'Миасс', subregion: null, region: 'Челябинская область' }],
    geocodeAsync: async () => [fixAt(0).coords],
    watchPositionImplAsync: async (id: number) => void phone.watches.add(id),
    removeWatchAsync: async (id: number) => void phone.watches.delete(id),
    ...idle('watchDeviceHeading', 'enableNetworkProviderAsync'),
    async startLocationUpdatesAsync(name: string) {
      if (phone.appState !== 'active') throw new Error('A foreground service cannot start in the background');
      phone.task = name;
      phone.service = true;
      phone.taskListens = phone.locationOn;
    },
    async stopLocationUpdatesAsync() {
      phone.task = null;
      phone.service = false;
    },
    hasStartedLocationUpdatesAsync: async (name: string) => phone.task === name,
  },
  ExpoTaskManager: {
    EVENT_NAME: TASK_EVENT,
    isAvailableAsync: async () => true,
    ...idle('notifyTaskFinishedAsync', 'unregisterTaskAsync'),
  },
};
