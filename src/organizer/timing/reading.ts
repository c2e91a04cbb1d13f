import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { type EventRecord } from '@/events/records/event';
import { type DayRoutes, type QualificationCheckpoint } from '@/race/course/records';

// What several screens of a race's course ask the server for.

export async function readEvent(eventId: string): Promise<EventRecord> {
  const answer = await readFresh<EventRecord & { event?: EventRecord }>(apiPath`/events/${eventId}`);
  return answer.event ?? answer;
}

export const routesPath = (eventId: string, day?: number): string =>
  apiPath`/events/${eventId}/routes` + (day ? apiPath`?day=${day}` : '');

/** Any other failure stays one: shown as a course that is not laid yet, it would be laid a second time. */
export const readIfAny = <T extends object>(path: string): Promise<Partial<T>> =>
  readFresh<T>(path).catch((error: ApiError) => {
    if (error.status !== 404) throw error;
    return {};
  });

/** Without a day, those of the whole race. */
export const readRoutes = (eventId: string, day?: number): Promise<DayRoutes> =>
  readIfAny<DayRoutes>(routesPath(eventId, day));

export const readQualificationPoints = (eventId: string): Promise<QualificationCheckpoint[]> =>
  readIfAny<{ checkpoints: QualificationCheckpoint[] }>(
    apiPath`/events/${eventId}/qualification/checkpoints`,
  ).then(({ checkpoints }) => listOf(checkpoints));
