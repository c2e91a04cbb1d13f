import { type TrackPoint } from '@/recording/records';

import { EVENT } from './events';
import { trail } from './valley';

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

function courseAlong(name: string) {
  const { points } = trail(name);
  const names = ['Старт', 'Брод', 'Седловина', 'Финиш'];
  const types = ['START', 'CP', 'CP', 'FINISH'];
  const checkpoints = names.map((name, i) => {
    const { lat, lng } = points[Math.round(((points.length - 1) * i) / 3)]!;
    return { id: i + 1, type: types[i], name, lat, lng };
  });
  return { points, checkpoints };
}

export const newCourse = () => ({
  routes: [] as RaceRoute[],
  /** By event: what riders are shown where the organiser has recorded no route. */
  marked: new Map<string, ReturnType<typeof courseAlong>>([[EVENT.race.today, courseAlong('Каменная река')]]),
  /** By event: there is one for all classes. */
  qualificationTracks: new Map<string, { filename: string; points: TrackPoint[]; recordedAt: string }>(),
});
