/*
 * Edits the reference routes and the checkpoints of a race day, and hands routes out as GPX. Rows
 * in world.course are changed in place and returned in the app's form by raceRouteOf and
 * raceCheckpointOf. Routes and points draw their ids from one counter, course.lastId. Adding a
 * route takes its classes away from earlier routes of the same day, so a class has at most one.
 */
import { gpxOf } from '@/geo/gpx';
import { type DayRoutes } from '@/race/course/records';
import { type CheckpointRow, type RouteRow } from '@server/world/course';
import { now } from '@server/world/time';

import { type Ask, Bytes, type Family, remove, rowOf } from '../ask';
import { hireMarshal, importedTrack, ownRace, recentMarshals } from './courseEdits';
import { raceCheckpointOf, raceRouteOf } from './courseRecords';

/**
 * The average gap between points, in metres, above which an import carries a warning; the track is
 * saved all the same.
 */
const SPARSE_TRACK_M = 200;

/** The class leaves the route that it had on that day; a route that nobody rides any more goes. */
function addRoute({ world: { course }, params, body }: Ask, track: Pick<RouteRow, 'points' | 'asFile'>) {
  const route: RouteRow = {
    id: ++course.lastId,
    eventId: params.id!,
    day: Number(body.day ?? 1),
    name: body.name,
    classIds: body.classId == null ? [] : [String(body.classId)],
    createdAt: now(),
    ...track,
  };
  // The test itself edits the old routes. If one serves classes 1 and 2 and the new one serves 2,
  // the old keeps 1; a later route for 1 removes it. Routes that never had classes are kept. This
  // must run before the push, or the new route would lose its own classes and go too.
  remove(course.routes, (old) => {
    if (old.eventId !== route.eventId || old.day !== route.day || !old.classIds.length) return false;
    remove(old.classIds, (id) => route.classIds.includes(id));
    return !old.classIds.length;
  });
  course.routes.push(route);
  return route;
}

function ownPoint(ask: Ask): CheckpointRow {
  const point = rowOf(ask.world.course.checkpoints, ask.params.id, 'КП не найден');
  // The path holds the point's id, so the event to check comes from the point.
  ownRace(ask, point.eventId);
  return point;
}

/**
 * The role is checked before the change is worked out, and if that throws, the point stays as it
 * was.
 */
function change(ask: Ask, changed: (point: CheckpointRow) => Partial<CheckpointRow>) {
  const point = ownPoint(ask);
  return { checkpoint: raceCheckpointOf(ask.world, Object.assign(point, changed(point))) };
}

/** The reference routes of a race day, and its points. */
export const course: Family = {
  'GET /events/:id/routes'({ world, params, query }): DayRoutes {
    // Without a day in the query, all days of the event match.
    const isAsked = ({ eventId, day }: { eventId: string; day: number }) =>
      eventId === params.id && (!query.get('day') || day === Number(query.get('day')));
    return {
      routes: world.course.routes.filter(isAsked).map((route) => raceRouteOf(world, route)),
      globalCps: world.course.checkpoints
        .filter((point) => isAsked(point) && point.type !== 'CP')
        .map((point) => raceCheckpointOf(world, point)),
    };
  },

  'POST /events/:id/routes'(ask) {
    // A link to a route's own file is not fetched: the number in it finds that route, and its
    // points are shared with the new one. Otherwise the points come from the body, or there are
    // none.
    const fileOf = /\/routes\/(\d+)\/track\.gpx$/.exec(ask.body.gpxUrl ?? '')?.[1];
    const points = fileOf ? rowOf(ask.world.course.routes, fileOf).points : (ask.body.gpxData?.points ?? []);
    return { route: raceRouteOf(ask.world, addRoute(ask, { points, asFile: Boolean(fileOf) })) };
  },

  async 'POST /events/:id/tracks/import'(ask) {
    ownRace(ask);
    const { points, facts } = await importedTrack(ask);
    addRoute(ask, { points, asFile: false });
    // 50,000 m over 200 points is 250 m a point and warns; over 400 points it is 125 m and does
    // not.
    const isSparse = facts.distanceM / facts.pointCount > SPARSE_TRACK_M;
    return {
      track: facts,
      warnings: isSparse
        ? ['Точки трека стоят слишком редко: сверка может найти срезки там, где их нет.']
        : [],
    };
  },

  'open GET /routes/:id/track.gpx'({ world, params }) {
    const { name, points } = rowOf(world.course.routes, params.id);
    return new Bytes(new TextEncoder().encode(gpxOf(name, points)), 'application/gpx+xml');
  },

  'DELETE /routes/:id'(ask) {
    const route = rowOf(ask.world.course.routes, ask.params.id);
    ownRace(ask, route.eventId);
    remove(ask.world.course.routes, (one) => one === route);
    return { ok: true };
  },

  'GET /events/:id/recent-marshals': recentMarshals,

  'POST /checkpoints'(ask) {
    const { course } = ask.world;
    const { eventId, day, classIds } = rowOf(course.routes, ask.body.routeId, 'Маршрут не найден');
    ownRace(ask, eventId);
    const { type, name, order, isGlobal } = ask.body;
    // The classes are copied because addRoute edits a route's list in place, which would otherwise
    // change the point too. An empty list means that the point is for all classes.
    const point: CheckpointRow = {
      id: ++course.lastId,
      eventId,
      day,
      type,
      name,
      order,
      lat: null,
      lng: null,
      classIds: isGlobal ? [] : [...classIds],
      marshalId: null,
    };
    course.checkpoints.push(point);
    return { checkpoint: raceCheckpointOf(ask.world, point) };
  },

  'POST /checkpoints/:id/update'(ask) {
    const { name, order, lat, lng } = ask.body;
    // The presence of order tells the two forms of edit apart, and with it coordinates are
    // ignored. Object.assign copies undefined as well, so the sender must give each field of its
    // form.
    return change(ask, () => (order === undefined ? { name, lat, lng } : { name, order }));
  },
  'POST /checkpoints/:id/classes': (ask) =>
    change(ask, () => ({ classIds: ask.body.isGlobal ? [] : ask.body.classIds.map(String) })),
  'POST /checkpoints/:id/marshal': (ask) =>
    change(ask, ({ eventId }) => ({ marshalId: hireMarshal(ask, eventId) })),
  'DELETE /checkpoints/:id/marshal': (ask) => change(ask, () => ({ marshalId: null })),

  'DELETE /checkpoints/:id'(ask) {
    const point = ownPoint(ask);
    remove(ask.world.course.checkpoints, (one) => one === point);
    return { ok: true };
  },
};
