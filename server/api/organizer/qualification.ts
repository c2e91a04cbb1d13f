/*
 * Keeps the course of an event's qualification: one config with laps and track, held in a map by
 * event id, and the points, which lie in a list shared by all events. Config changes go through
 * configure, so the laps and the track can be set in either order without losing each other. Point
 * changes are made on the stored rows themselves.
 */
import { decoded } from '@server/http/files';
import { type Qualification, type QualificationPointRow, qualificationPointsOf } from '@server/world/course';
import { now } from '@server/world/time';

import { type Ask, type Family, remove, rowOf } from '../ask';
import { hireMarshal, importedTrack, ownRace, recentMarshals } from './courseEdits';
import { qualificationCheckpointOf } from './courseRecords';

function configure({ world, params }: Ask, changed: Partial<Qualification>): Qualification {
  // The order of the spreads matters: defaults, then what is stored, then the change. Setting 3
  // laps keeps an existing track, and a first track on an event without a config gets 1 lap.
  const config = { laps: 1, track: null, ...world.course.qualifications.get(params.id!), ...changed };
  world.course.qualifications.set(params.id!, config);
  return config;
}

/**
 * Searches only the points of the race ownRace returns, so a point id from another event isn't
 * found.
 */
const ownPoint = (ask: Ask) =>
  rowOf(qualificationPointsOf(ask.world.course, ownRace(ask).id), ask.params.pointId, 'КП не найден');

/** The track, the laps and the points of a qualification. */
export const qualificationCourse: Family = {
  'GET /events/:id/qualification/config': ({ world, params }) => ({
    config: world.course.qualifications.get(params.id!) ?? null,
  }),
  'POST /events/:id/qualification/config'(ask) {
    ownRace(ask);
    return { config: configure(ask, { laps: ask.body.laps }) };
  },

  'POST /events/:id/qualification/track'(ask) {
    const { filename, points } = ask.body;
    return { track: configure(ask, { track: { filename, points, recordedAt: now() } }).track };
  },
  async 'POST /events/:id/qualification/track/import'(ask) {
    // The check comes before the import is awaited.
    ownRace(ask);
    // The facts go back with the answer but aren't stored in the config.
    const { points, facts } = await importedTrack(ask);
    const track = { filename: decoded(ask.files[0]!.name), points, createdAt: now() };
    configure(ask, { track });
    return { track, ...facts };
  },
  'DELETE /events/:id/qualification/track'(ask) {
    ownRace(ask);
    // Only the track is cleared; the laps stay.
    configure(ask, { track: null });
    return { ok: true };
  },

  'GET /events/:id/qualification/recent-marshals': recentMarshals,
  'GET /events/:id/qualification/checkpoints': ({ world, params }) => ({
    checkpoints: qualificationPointsOf(world.course, params.id!).map((point) =>
      qualificationCheckpointOf(world, point),
    ),
  }),

  'POST /events/:id/qualification/checkpoints'(ask) {
    const { course } = ask.world;
    const eventId = ownRace(ask).id;
    const { type, name, lat, lng, position } = ask.body;
    // An event may have many points of type CP but one of each other type, so a new one replaces
    // the old.
    if (type !== 'CP')
      remove(course.qualificationPoints, (old) => old.eventId === eventId && old.type === type);
    const point: QualificationPointRow = {
      id: ++course.lastId,
      eventId,
      type,
      name,
      lat,
      lng,
      position,
      marshalId: null,
    };
    course.qualificationPoints.push(point);
    return { checkpoint: qualificationCheckpointOf(ask.world, point) };
  },

  'PATCH /events/:id/qualification/checkpoints/:pointId'(ask) {
    const point = ownPoint(ask);
    const { body } = ask;
    // The keys present in the body decide what changes. A null marshal_user_id is handled after
    // hiring, so it wins if both are sent.
    if ('phone' in body || 'ostraId' in body) point.marshalId = hireMarshal(ask, point.eventId);
    if (body.marshal_user_id === null) point.marshalId = null;
    // Name and coordinates change together: a body with lat must also bring name and lng, or those
    // are overwritten with undefined.
    if ('lat' in body) Object.assign(point, { name: body.name, lat: body.lat, lng: body.lng });
    // A missing or null position keeps the present one; 0 is a value and is stored.
    point.position = body.position ?? point.position;
    return { checkpoint: qualificationCheckpointOf(ask.world, point) };
  },

  'DELETE /events/:id/qualification/checkpoints/:pointId'(ask) {
    const point = ownPoint(ask);
    remove(ask.world.course.qualificationPoints, (one) => one === point);
    return { ok: true };
  },
};
