import { type DeviceSnapshot, type LiveStats, type RecordingTarget, type TrackPoint } from './records';

/** What delivery needs of the recorder, which stands above it and registers itself. */
export type Recorder = {
  /** null when nothing records. */
  getRecordingMeta(): { id: string; target: RecordingTarget; owner: string | null } | null;
  getLiveTrack(): TrackPoint[];
  getLiveStats(): LiveStats | null;
  /** Takes over, once, what the phone's location sources have collected. Called before the track is copied. */
  drainNativeSources(): Promise<void>;
  stopLiveTransmission(): Promise<void>;
  getDeviceSnapshot(): Promise<DeviceSnapshot>;
  /** Tells the server what it could not be told when a ride ended. */
  sendFarewells(): Promise<void>;
};

const none: Recorder = {
  getRecordingMeta: () => null,
  getLiveTrack: () => [],
  getLiveStats: () => null,
  drainNativeSources: async () => {},
  stopLiveTransmission: async () => {},
  getDeviceSnapshot: () => Promise.reject(new Error('no recorder')),
  sendFarewells: async () => {},
};

let connected = none;
export const recorder = (): Recorder => connected;

/** Called once, at the start. */
export const connectRecorder = (recorder: Recorder): void => {
  connected = recorder;
};
