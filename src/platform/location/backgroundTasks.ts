/*
 * Hands background location and push work to Expo's task manager. A name ties the calls together:
 * a task is defined under it, then started, stopped and asked about by it. The handlers reduce
 * what the system delivers to plain arguments before they call `run`.
 */
import * as Location from 'expo-location';
import * as Notifications from 'expo-notifications';
import * as TaskManager from 'expo-task-manager';

import { type BackgroundTasks } from './backgroundTasks.types';

export const backgroundTasks: BackgroundTasks = {
  defineLocation(name, run) {
    TaskManager.defineTask<{ locations?: Location.LocationObject[] }>(name, async ({ data, error }) => {
      // A delivery without data gives an empty list, one without an error gives null. The await
      // holds the task open until `run` has finished.
      await run(data?.locations ?? [], error?.message ?? null);
    });
  },
  // No distance is required between fixes, so a rider who stands still is measured too, and iOS
  // may not pause the updates at a rest.
  startLocation: (name, { accuracy, everyMs, notice }) =>
    Location.startLocationUpdatesAsync(name, {
      accuracy:
        accuracy === 'best'
          ? Location.LocationAccuracy.BestForNavigation
          : Location.LocationAccuracy.Balanced,
      timeInterval: everyMs,
      distanceInterval: 0,
      deferredUpdatesInterval: 0,
      activityType: Location.LocationActivityType.AutomotiveNavigation,
      pausesUpdatesAutomatically: false,
      showsBackgroundLocationIndicator: true,
      foregroundService: {
        notificationTitle: notice.title,
        notificationBody: notice.body,
        notificationColor: notice.color,
        killServiceOnDestroy: false, // the recording outlives the app's window
      },
    }),
  stopLocation: (name) => Location.stopLocationUpdatesAsync(name),
  locationRuns: (name) => Location.hasStartedLocationUpdatesAsync(name),
  definePush(name, run) {
    TaskManager.defineTask(name, async ({ error }) => {
      await run(error?.message ?? null);
    });
    // Without Google's services there are no pushes, and nothing to register.
    Notifications.registerTaskAsync(name).catch(() => {});
  },
  onPushType(listener) {
    // The subscription is not handed back, so a listener stays for good: register it once. A push
    // without data tells undefined.
    Notifications.addNotificationReceivedListener(({ request }) => listener(request.content.data?.type));
  },
};
