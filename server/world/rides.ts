import { type DeviceSnapshot, type TrackPoint } from '@/recording/records';

export type RideRecord = {
  /** The id that the phone gave the recording: a track that comes again is known by it. */
  id: string;
  ownerId: number;
  eventId: string | null;
  note: string | null;
  startedAt: string;
  endedAt: string;
  distanceM: number;
  durationS: number;
  movingTimeS: number | null;
  points: TrackPoint[];
  source: 'APP' | 'IMPORT';
  device: DeviceSnapshot | null;
};

export const newRides = (): RideRecord[] => [];
