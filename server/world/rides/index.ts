import { type CoachMessage } from '@/activity/outing/coach/coach';
import { type RidePoint, type RideSourceKind } from '@/activity/records';
import { type DeviceSnapshot } from '@/recording/records';

export type TimedPoint = RidePoint & { t: string };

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
  points: TimedPoint[];
  source: RideSourceKind;
  device: DeviceSnapshot | null;
  hrSource?: 'watch';
  eleSource?: 'watch' | 'dem';
  /** "MOTO", "QUAD" … */
  vehicleType?: string;
  /** Of a ride that was merged from several recordings. */
  sources?: { id: string; source: RideSourceKind; filename?: string }[];
  communityTrackId?: string;
  boundAfterPublish?: boolean;
};

/** What has come in since the server started. */
export const newRides = (): RideRecord[] => [];

/** "account ride" → what was said about it. */
export const newCoachTalks = (): Record<string, CoachMessage[]> => ({});

export type WithRides = { earlierRides: RideRecord[]; rides: RideRecord[] };

/** The seeded and the delivered rides alike, oldest first. */
export const allRides = ({ earlierRides, rides }: WithRides): RideRecord[] =>
  [...earlierRides, ...rides].sort((a, b) => Date.parse(a.startedAt) - Date.parse(b.startedAt));

export const ridesOf = (world: WithRides, userId: number): RideRecord[] =>
  allRides(world).filter(({ ownerId }) => ownerId === userId);
