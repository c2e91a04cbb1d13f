/*
 * Registers the background location task, starts the screen clock, then hands the recorder's
 * functions to the link as callbacks.
 */
import { startScreenClock } from './device';
import { drainProbe } from './engines';
import { sendFarewells } from './ping';
import {
  getDeviceSnapshot,
  getLiveStats,
  getLiveTrack,
  getRecordingMeta,
  stopLiveTransmission,
} from './recorder';
import { connectRecorder } from './recorderLink';
import { registerBackgroundLocationTask } from './tasks';

/** Once for each start of the app's code, with a screen or without. */
export function startRideEngine(): void {
  registerBackgroundLocationTask();
  startScreenClock();
  connectRecorder({
    getRecordingMeta,
    getLiveTrack,
    getLiveStats,
    // Being async, it turns whatever drainProbe throws into a rejected promise; drainProbe runs
    // only when this is called.
    drainNativeSources: async () => drainProbe(),
    stopLiveTransmission,
    getDeviceSnapshot,
    sendFarewells,
  });
}
