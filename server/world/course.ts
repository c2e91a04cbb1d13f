import { type TrackPoint } from '@/recording/records';

export type RaceRoute = {
  id: number;
  eventId: string;
  name: string;
  day: number;
  classes: { id: string }[];
  gpxData: { points: TrackPoint[] };
  allowedDeviation: number;
  penaltySeconds: number;
  checkpoints: never[];
  createdAt: string;
};

export const newCourse = () => ({
  routes: [] as RaceRoute[],
  /** By event: there is one for all classes. */
  qualificationTracks: new Map<string, { filename: string; points: TrackPoint[]; recordedAt: string }>(),
});
