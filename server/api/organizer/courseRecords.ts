/*
 * Turns the rows of a course into the records that the app reads. Marshals and class names are
 * looked up by id at each call, and the rows themselves are not changed.
 */
import {
  type Marshal,
  type QualificationCheckpoint,
  type RaceCheckpoint,
  type RaceRoute,
} from '@/race/course/records';
import { ORIGIN } from '@server/http/api';
import { type World } from '@server/world';
import {
  type CheckpointRow,
  checkpointsOf,
  type QualificationPointRow,
  type RouteRow,
} from '@server/world/course';

import { rowOf } from '../ask';

// The rows of a course, as the app is told of them.

export function marshalOf(world: World, userId: number): Marshal {
  // Only these two fields of the account are passed on.
  const { name, phone } = rowOf(world.accounts, userId);
  return { name, phone };
}

export const raceCheckpointOf = (world: World, { marshalId, ...point }: CheckpointRow): RaceCheckpoint => ({
  ...point,
  isGlobal: !point.classIds.length,
  marshals: marshalId ? [{ marshal: marshalOf(world, marshalId) }] : [],
  ordinal: point.type === 'CP' ? point.order : null,
});

/**
 * Unlike a race checkpoint, the marshal here is spread over flat fields; with nobody posted, name
 * and phone are undefined.
 */
export function qualificationCheckpointOf(world: World, row: QualificationPointRow): QualificationCheckpoint {
  const { marshalId, eventId, ...point } = row;
  const marshal = marshalId ? marshalOf(world, marshalId) : {};
  return { ...point, marshal_user_id: marshalId, marshal_name: marshal.name, marshal_phone: marshal.phone };
}

export function raceRouteOf(world: World, row: RouteRow): RaceRoute {
  const { classIds, points, asFile, eventId, ...route } = row;
  const classes = world.events.rows.find(({ id }) => id === eventId)?.classes ?? [];
  // An empty list on either side stands for all classes. A point for 1 and 2 counts on a route for
  // 2 and 3, but not on one for 3 alone.
  const counts = (point: CheckpointRow) =>
    !point.classIds.length || !classIds.length || point.classIds.some((id) => classIds.includes(id));
  // A route kept as a file gives a link instead of its points; one with neither file nor points
  // gets neither field.
  return {
    ...route,
    classes: classIds.map((id) => ({ id, name: classes.find((one) => one.id === id)?.name })),
    ...(asFile
      ? { gpxUrl: `${ORIGIN}/api/routes/${row.id}/track.gpx` }
      : points.length && { gpxData: { points } }),
    checkpoints: checkpointsOf(world.course, eventId, row.day)
      .filter((point) => point.type === 'CP')
      // A point whose classes have no route yet must still be found by the organiser.
      .filter((point) => counts(point) || !isListed(world, point))
      .map((point) => raceCheckpointOf(world, point)),
  };
}

/**
 * When no route of that day serves any of the point's classes, the point is shown on each route of
 * the day.
 */
const isListed = ({ course }: World, point: CheckpointRow) =>
  course.routes.some(
    ({ eventId, day, classIds }) =>
      eventId === point.eventId && day === point.day && classIds.some((id) => point.classIds.includes(id)),
  );
