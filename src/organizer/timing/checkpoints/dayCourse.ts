import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { noConnection } from '@/core/api/error';
import { type Id, listOf, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { swallow } from '@/core/swallow';
import { type EventClass } from '@/events/records/race';
import { type CheckpointType, type RaceCheckpoint, type RaceRoute } from '@/race/course/records';

import { courseOf, routeOfClass, usualLabel } from '../course';
import { readEvent, readRoutes, routesPath } from '../reading';
import {
  buildCpName,
  type Draft,
  extractExtraName,
  type MarshalRequest,
  placeOf,
  postedMarshals,
  readRecentMarshals,
  rebasedPoint,
} from './points';

// The points of a race day, read from the server and changed there.

export type RaceDay = { eventId: string; day: number; classes: EventClass[] };

export async function loadDay(eventId: string, day: number) {
  const [event, routes, recent] = await Promise.all([
    readEvent(eventId),
    readRoutes(eventId, day),
    readRecentMarshals(apiPath`/events/${eventId}/recent-marshals`),
  ]);
  const course = courseOf(routes);
  const posts = [...listOf(routes.globalCps), ...course.cps].flatMap(({ marshals }) => listOf(marshals));
  return { event, course, recentMarshals: recent ?? postedMarshals(posts.map(({ marshal }) => marshal)) };
}

export function draftOf({ id, type, name, order, isGlobal, classIds, ...at }: RaceCheckpoint): Draft {
  return {
    id,
    type,
    ...placeOf(at),
    place: order ?? 0,
    extraName: extractExtraName(name, order),
    // One for all has been given those of its route to be shown with.
    classIds: isGlobal || !classIds?.length ? undefined : classIds.map(String),
  };
}

const nameOf = (type: CheckpointType, order: number, extra = '') =>
  type === 'CP' ? buildCpName(order, extra) : type;

/** The route of the event's first class, where new points are created. */
async function getOrCreateRoute({ eventId, day, classes: [first] }: RaceDay): Promise<RaceRoute | undefined> {
  const { routes } = await readRoutes(eventId, day);
  if (!first) return listOf(routes)[0];
  const known = routeOfClass(routes, first.id);
  if (known) return known;
  const answer = await write.post<{ route?: RaceRoute } | null>(routesPath(eventId), {
    classId: first.id,
    day,
    name: `Маршрут ${usualLabel(first.name)} (День ${day})`,
    allowedDeviation: 50,
    penaltySeconds: 60,
  });
  if (!answer?.route) throw noConnection();
  return answer.route;
}

/** All, if none are named. The ids go back as the server has given them, numbers or texts. */
function chooseClasses({ eventId, classes }: RaceDay, id: Id, chosen?: string[]): Promise<unknown> {
  const classIds = classes.map((one) => one.id).filter((one) => chosen?.includes(String(one)) ?? true);
  const isGlobal = classIds.length === classes.length;
  return write.post(apiPath`/checkpoints/${id}/classes`, { classIds, eventId, isGlobal });
}

/** null when there is no route to put it on. The start and the finish have the order 0. */
export async function createPoint(
  raceDay: RaceDay,
  type: CheckpointType,
  order: number,
): Promise<Draft | null> {
  const route = await getOrCreateRoute(raceDay);
  if (!route) return null;
  const isEnd = type !== 'CP';
  const { eventId, day } = raceDay;
  const body = {
    routeId: route.id,
    eventId,
    type,
    name: nameOf(type, order),
    order,
    isGlobal: isEnd,
    shared: isEnd,
  };
  const point = await arrivalsAt(routesPath(eventId, day))({
    what: body,
    async send() {
      const answer = await write.post<{ checkpoint?: RaceCheckpoint } | null>('/checkpoints', body);
      if (!answer?.checkpoint) throw noConnection();
      return answer.checkpoint;
    },
    async read() {
      const { start, cps, finish } = courseOf(await readRoutes(eventId, day));
      return [start, ...cps, finish].flatMap((one) => one ?? []);
    },
    isIt: (one) => one.type === type && (isEnd || one.order === order),
    wantsAnother: false, // nothing is typed before the press
  });
  // The server has given it the classes of its route. It stays, also when its sheet is closed unsaved.
  if (!isEnd) await chooseClasses(raceDay, point.id).catch((error) => swallow(error, 'new checkpoint'));
  return { ...draftOf(point), type, place: order, extraName: '', classIds: undefined, isNew: true };
}

/** One request at a time. One that fails is passed over: the next reading shows what the server holds. */
export async function reorderCps(cps: readonly RaceCheckpoint[]): Promise<void> {
  for (const [i, { id, name, order }] of cps.entries()) {
    const renamed = { order: i + 1, name: buildCpName(i + 1, extractExtraName(name, order)) };
    await write.post(apiPath`/checkpoints/${id}/update`, renamed).catch(() => {});
  }
}

export async function deleteCp(cps: readonly RaceCheckpoint[], cp: RaceCheckpoint): Promise<void> {
  await write.delete(apiPath`/checkpoints/${cp.id}`);
  await reorderCps(cps.filter(({ id }) => id !== cp.id));
}

export async function moveCp(cps: readonly RaceCheckpoint[], index: number, step: number): Promise<void> {
  const moved = [...cps];
  if (!moved[index] || !moved[index + step]) return;
  [moved[index], moved[index + step]] = [moved[index + step]!, moved[index]!];
  await reorderCps(moved);
}

const readCourse = async ({ eventId, day }: RaceDay) => courseOf(await readRoutes(eventId, day));

/** The checkpoints by now: another organiser may have named or moved them. */
export const readCps = async (raceDay: RaceDay) => (await readCourse(raceDay)).cps;

export async function overNewest(raceDay: RaceDay, opened: Draft, filled: Draft): Promise<Draft> {
  const { start, cps, finish } = await readCourse(raceDay);
  const newest = [start, ...cps, finish].find((one) => one && sameId(one.id, filled.id));
  if (!newest) return filled;
  const point = rebasedPoint(opened, filled, draftOf(newest));
  return filled.isNew ? { ...point, classIds: filled.classIds } : point;
}

/** The classes are sent even when the place was not taken. */
export async function savePoint(raceDay: RaceDay, point: Draft): Promise<void> {
  const { id, type, place, extraName, lat, lng, classIds: chosen } = point;
  try {
    await write.post(apiPath`/checkpoints/${id!}/update`, { name: nameOf(type, place, extraName), lat, lng });
  } finally {
    if (type === 'CP') await chooseClasses(raceDay, id!, chosen);
  }
}

export function setMarshal({ id }: RaceCheckpoint, marshal: MarshalRequest | null): Promise<unknown> {
  const path = apiPath`/checkpoints/${id}/marshal`;
  return marshal ? write.post(path, marshal) : write.delete(path);
}
