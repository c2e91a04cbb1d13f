import { apiPath } from '@/core/api/apiPath';
import { apiRequest } from '@/core/api/client';
import { ApiError } from '@/core/api/error';

import { type DeliveredTrack, type PendingTrack, type TrackKind } from './records';

/** What the server says of a track that it has got: at least one of them. */
const SAYS: Partial<Record<TrackKind, string[]>> = {
  ride: ['id', 'saved', 'distanceM', 'durationS'],
  route: ['route', 'saved'],
};

/** A stranger's "{}" or "ok" must not take the phone's one copy. */
function isAnswer(kind: TrackKind, reply: unknown): reply is DeliveredTrack {
  const names = typeof reply === 'object' && !Array.isArray(reply) ? Object.keys(reply ?? {}) : [];
  // An event need not name the ride that it takes, and one that no answer frees would hold up the queue.
  return SAYS[kind]?.some((name) => names.includes(name)) ?? names.length > 0;
}

/** One request, by what the track was recorded for. Fails when another rider than `sender` is signed in. */
export async function postTrack(track: PendingTrack, sender: string | null): Promise<DeliveredTrack> {
  const { id, kind = 'ride', points, startedAt, endedAt, movingTimeS, classId, day, name } = track;
  const event = String(track.eventId);
  const note = track.note ?? null;
  const device = track.device ?? null;
  const post = (path: string, body: object) =>
    apiRequest<DeliveredTrack | null>(path, {
      method: 'POST',
      body: JSON.stringify(body),
      ownAnswer: true,
      sender,
    });
  const send = {
    ride: () => post('/rides', { id, points, startedAt, endedAt, note, movingTimeS, device }),
    participant: () => post(apiPath`/events/${event}/participant-track`, { points, id, device }),
    route: () =>
      post(apiPath`/events/${event}/routes`, {
        classId,
        gpxData: { points },
        day,
        name: name || 'Записанный трек',
        allowedDeviation: 50,
        penaltySeconds: 60,
      }),
    qualification: () =>
      post(apiPath`/events/${event}/qualification/track`, { filename: 'recorded.gpx', points }),
  };
  if (!Object.hasOwn(send, kind)) throw new Error(`Неизвестный тип трека: ${kind}`);
  const reply = await send[kind]();
  // Like a gateway's failure it holds up no other track. Should this one have arrived, it is there once: see `hasArrived`.
  if (!isAnswer(kind, reply)) throw new ApiError('Сервер не подтвердил трек', 502);
  return reply;
}

type RouteRecord = {
  classes?: { id: string | number }[];
  gpxData?: { points?: { lat: number; lng: number }[] } | null;
};

/**
 * Whether a track from the queue is on the server although its last answer was lost. A ride carries its id, and an
 * event has one qualification track: sent twice, they are there once. A route has neither, so we look for it.
 */
export async function hasArrived({ kind, eventId, classId, day, points }: PendingTrack): Promise<boolean> {
  if (kind !== 'route') return false;
  const ofEvent = apiPath`/events/${String(eventId)}/routes`;
  const path = day == null ? ofEvent : ofEvent + apiPath`?day=${day}`;
  const { routes = [] } =
    (await apiRequest<{ routes?: RouteRecord[] } | null>(path, { ownAnswer: true })) ?? {};
  return routes.some(({ classes = [], gpxData }) => {
    const there = gpxData?.points ?? [];
    const same = (i: number) => there[i]?.lat === points[i]?.lat && there[i]?.lng === points[i]?.lng;
    const ofClass = classId == null || classes.some(({ id }) => String(id) === String(classId));
    return ofClass && same(0) && same(points.length - 1); // a full disk may have kept the beginning only
  });
}
