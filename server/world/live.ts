import { type DeviceSnapshot } from '@/recording/records';
import { type PositionReport } from '@/recording/state';

import { type Account, riders } from './accounts';
import { EVENT } from './events';

/** Who records now, and where the riders of an event are. */
export const newLive = () => ({
  /** Whether phones that have the native live engine are told to use it. */
  source: false,
  /** Account → what its phone said of the running recording. */
  recordings: new Map<number, Record<string, unknown>>(),
  /** Event → account → where the rider was last, and when the server heard it. */
  positions: new Map<string, Map<number, LiveRider>>(),
  /** Where those positions have come to a race's checkpoint. */
  passes: [] as CheckpointPass[],
  /** Event → the accounts that are out on its trail whenever anybody looks. */
  company: {
    [EVENT.friendly.today]: [4, 2, 10, 12],
    [EVENT.training.today]: [6, ...riders(37, 40)],
    [EVENT.tour.today]: [19, 15, 16, 28, 35],
  } as Record<string, number[]>,
});

export type CheckpointPass = {
  id: number;
  registrationId: string;
  checkpointId: number;
  at: string;
  distanceM: number;
};

export type LiveRider = {
  rider: Account;
  position: Partial<PositionReport> & { lat: number; lng: number; t: string };
  device: Partial<DeviceSnapshot>;
  heardAt: number;
};
