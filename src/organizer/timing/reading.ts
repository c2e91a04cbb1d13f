import { apiPath } from '@/core/api/apiPath';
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

/** Without a day, those of the whole race. Routes that cannot be read count as none. */
export const readRoutes = (eventId: string, day?: number): Promise<DayRoutes> =>
  readFresh<DayRoutes>(routesPath(eventId, day)).catch(() => ({}));

/** Likewise. */
export const readQualificationPoints = (eventId: string): Promise<QualificationCheckpoint[]> =>
  readFresh<{ checkpoints?: QualificationCheckpoint[] }>(
    apiPath`/events/${eventId}/qualification/checkpoints`,
  ).then(
    ({ checkpoints }) => listOf(checkpoints),
    () => [],
  );
