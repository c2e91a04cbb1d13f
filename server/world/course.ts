import { type LatLng } from '@/geo/distance';
import { type CheckpointType, type QualificationTrack } from '@/race/course/records';

import { EVENT } from './events';
import { at } from './time';
import { trail } from './valley';

export type RouteRow = {
  id: number;
  eventId: string;
  day: number;
  name: string;
  classIds: string[];
  points: (LatLng & { t?: string })[];
  /** The app is told the address of a file in place of the points. */
  asFile: boolean;
  createdAt: string;
};

type PointRow = {
  /** No two points share one, of a race or of a qualification. */
  id: number;
  eventId: string;
  type: CheckpointType;
  lat: number | null;
  lng: number | null;
  marshalId: number | null;
};
/** Belongs to its day, not to a route: it outlives a track that is replaced. Without classes it counts for all. */
export type CheckpointRow = PointRow & { day: number; name: string; order: number; classIds: string[] };
export type QualificationPointRow = PointRow & { name: string | null; position: number };

export type Qualification = { laps: number; track: QualificationTrack | null };

/** The ids of the seeded points: of today's race on both days, of its qualification, and of the past race. */
export const POINT = {
  day1: { start: 11, cp1: 12, cp2: 13, finish: 14 },
  day2: { start: 21, cp1: 22, cp2: 23, finish: 24 },
  qualification: { start: 31, cp1: 32, cp2: 33, finish: 34 },
  past: { start: 41, cp1: 42, cp2: 43, finish: 44 },
} as const;

const TYPES = ['START', 'CP', 'CP', 'FINISH'] as const;
const { today, past } = EVENT.race;

/** A start, two checkpoints and a finish at even steps along a trail. */
function pointsAlong(
  eventId: string,
  name: string,
  firstId: number,
  marshals: (number | null)[],
): PointRow[] {
  const { points } = trail(name);
  return TYPES.map((type, i) => {
    const { lat, lng } = points[Math.round(((points.length - 1) * i) / 3)]!;
    return { id: firstId + i, eventId, type, lat, lng, marshalId: marshals[i] ?? null };
  });
}

const ofDay = (day: number, names: string[], points: PointRow[]): CheckpointRow[] =>
  points.map((point, i) => ({
    ...point,
    day,
    classIds: [],
    ...(point.type === 'CP' ? { order: i, name: `КП-${i} ${names[i - 1]}` } : { order: 0, name: point.type }),
  }));

const route = (id: number, eventId: string, day: number, name: string, classes: number[]): RouteRow => ({
  id,
  eventId,
  day,
  name,
  points: trail(name).points,
  asFile: false,
  createdAt: at(-40, 15),
  classIds: classes.map((one) => `${eventId}${one}`),
});

/** The race that lies ahead has no course yet. */
export const newCourse = () => ({
  lastId: 100,
  routes: [
    route(1, today, 1, 'Каменная река', [1, 2]),
    { ...route(2, today, 1, 'Каменная река', [3]), asFile: true },
    route(3, today, 2, 'Хребтовая тропа', [1, 2, 3]),
    route(4, past, 1, 'Каменная река', [1, 2, 3]),
  ],
  checkpoints: [
    ...ofDay(1, ['Брод', 'Седловина'], pointsAlong(today, 'Каменная река', POINT.day1.start, [3, 37, 38, 3])),
    ...ofDay(
      2,
      ['Курумник', 'Мост'],
      pointsAlong(today, 'Хребтовая тропа', POINT.day2.start, [3, 37, null, 3]),
    ),
    ...ofDay(1, ['Ручей', 'Вырубка'], pointsAlong(past, 'Каменная река', POINT.past.start, [])),
  ],
  qualifications: new Map<string, Qualification>([
    [
      today,
      {
        laps: 1,
        track: { filename: 'Пролог.gpx', points: trail('Пьяная берёза').points, createdAt: at(-5) },
      },
    ],
  ]),
  qualificationPoints: pointsAlong(today, 'Пьяная берёза', POINT.qualification.start, [3, 37, 38, 3]).map(
    (point, i): QualificationPointRow => ({
      ...point,
      name: i === 1 ? 'Брёвна' : null,
      position: point.type === 'CP' ? i - 1 : 0,
    }),
  ),
});
export type Course = ReturnType<typeof newCourse>;

const rank = ({ type }: PointRow) => TYPES.indexOf(type);

/** A day's points in riding order: all of them, or those that a class has to pass. */
export const checkpointsOf = (course: Course, eventId: string, day: number, classId?: string | null) =>
  course.checkpoints
    .filter((point) => point.eventId === eventId && point.day === day)
    .filter(({ classIds }) => !classId || !classIds.length || classIds.includes(classId))
    .sort((a, b) => rank(a) - rank(b) || a.order - b.order);

export const qualificationPointsOf = (course: Course, eventId: string) =>
  course.qualificationPoints
    .filter((point) => point.eventId === eventId)
    .sort((a, b) => rank(a) - rank(b) || a.position - b.position);

export const routeOf = (course: Course, eventId: string, day: number, classId: string | null | undefined) =>
  course.routes.findLast(
    (one) =>
      one.eventId === eventId &&
      one.day === day &&
      (!classId || !one.classIds.length || one.classIds.includes(classId)),
  );
