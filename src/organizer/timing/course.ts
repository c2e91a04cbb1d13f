import { type Id, listOf, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { CLASS_LABELS, classRank } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { type DayRoutes, type RaceCheckpoint, type RaceRoute } from '@/race/course/records';

// How the routes of a day, their points and the classes of the race belong together.

/** On the map, in both appearances. */
export const PIN = { green: '#22c55e', blue: '#3b82f6' };

/** The points of a day in riding order. */
export type Course<Point> = { start?: Point; cps: Point[]; finish?: Point };

/** Each checkpoint once, however many routes list it. One without classes takes those of the first such route. */
export function courseOf({ routes, globalCps }: DayRoutes): Course<RaceCheckpoint> {
  const cps = new Map<string, RaceCheckpoint>();
  for (const route of listOf(routes)) {
    for (const point of listOf(route.checkpoints)) {
      if (point.type !== 'CP' || cps.has(String(point.id))) continue;
      const classIds = point.classIds?.length ? point.classIds : listOf(route.classes).map(({ id }) => id);
      cps.set(String(point.id), { ...point, classIds });
    }
  }
  return {
    start: listOf(globalCps).find(({ type }) => type === 'START'),
    cps: [...cps.values()].sort((a, b) => (a.order ?? 0) - (b.order ?? 0)),
    finish: listOf(globalCps).find(({ type }) => type === 'FINISH'),
  };
}

export const routeOfClass = (routes: RaceRoute[] | null | undefined, classId: Id | undefined) =>
  listOf(routes).find((route) => listOf(route.classes).some(({ id }) => sameId(id, classId)));

/** Here an event's own classes come first … */
export const sortedClasses = (classes: EventClass[] | null | undefined): EventClass[] =>
  [...listOf(classes)].sort((a, b) => classRank(a.name, -1) - classRank(b.name, -1));

/** … and have no label. */
export const usualLabel = (code: string | null | undefined): string => own(CLASS_LABELS, code) ?? '';
