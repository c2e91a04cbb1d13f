import { type DeviceSnapshot } from '@/recording/records';
import { type PositionReport } from '@/recording/state';

import { type Account } from './accounts';

/** Who records now, and where the riders of an event are. */
export const newLive = () => ({
  /** Whether phones that have the native live engine are told to use it. */
  source: false,
  /** Account → what its phone said of the running recording. */
  recordings: new Map<number, Record<string, unknown>>(),
  /** Event → account → where the rider was last, and when the server heard it. */
  positions: new Map<string, Map<number, LiveRider>>(),
});

export type LiveRider = {
  rider: Account;
  position: Partial<PositionReport> & { lat: number; lng: number; t: string };
  device: Partial<DeviceSnapshot>;
  heardAt: number;
};
