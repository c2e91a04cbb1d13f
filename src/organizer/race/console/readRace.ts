import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { getOwnerId } from '@/core/api/token';
import { daysOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type EventStaffMember, type EventStaffTeam } from '@/events/records/people';
import {
  type DayRoutes,
  type Marshal,
  type QualificationCheckpoint,
  type QualificationConfig,
  type StartList,
} from '@/race/course/records';

import { readEvent, readQualificationPoints, readRoutes } from '../../timing/reading';

/** What the staff is told of an event beside its record. */
export type StaffFigures = Sent<{
  /** Only whether there is any matters. */
  routes: unknown[];
  _count: Sent<{ registrations: number }>;
  regByStatus: Sent<Record<'PENDING' | 'ADMITTED', number>>;
  /** Riders without documents, and documents that wait for a look. */
  docStats: Sent<Record<'missing' | 'pending_review', number>>;
  paymentStats: Sent<Record<'total' | 'paid' | 'pending_confirm', number>>;
  organizer: Sent<{ owner: Sent<{ name: string }>; name: string; ownerId: Id }>;
  /** The one moderator that an event could have before it had a staff. */
  moderator: Marshal;
}>;

export type RaceResultBrief = Sent<{ status: string; result: unknown }>;

export type Race = {
  readAt: number;
  /** Who has asked. */
  me: string | null;
  event: EventRecord & StaffFigures;
  staff: EventStaffMember[];
  days: [DayRoutes, DayRoutes];
  qualification: {
    config: QualificationConfig | null;
    points: QualificationCheckpoint[];
    hasResults: boolean;
  };
  results: RaceResultBrief[];
  /** Of each day, as its organiser sees it. */
  startLists: (StartList | null | undefined)[];
};

/**
 * All that the console shows. Only the event is needed. Whatever else cannot be read stays as it was `before`, so that
 * a weak signal does not undo a course that is laid; without a `before` it counts as not set up.
 */
export async function readRace(id: string, before?: Race): Promise<Race> {
  const part = <T>(path: string) => readFresh<Sent<T>>(apiPath`/events/${id}/` + path);
  const day = (number: 1 | 2) => readRoutes(id, number).catch(() => before?.days[number - 1] ?? {});
  const startList = (number: 1 | 2) =>
    part<{ startList: StartList }>(`start-list?day=${number}`).then(
      (answer) => answer.startList,
      () => before?.startLists[number - 1],
    );
  const asked = readEvent(id);
  const [event, me, staff, day1, day2, config, points, hasResults, results, ...startLists] =
    await Promise.all([
      asked,
      getOwnerId(),
      part<EventStaffTeam>('admins').then(
        ({ admins }) => listOf(admins),
        () => listOf(before?.staff),
      ),
      day(1),
      day(2),
      part<{ config: QualificationConfig }>('qualification/config').then(
        ({ config }) => config ?? null,
        () => before?.qualification.config ?? null,
      ),
      readQualificationPoints(id).catch(() => listOf(before?.qualification.points)),
      part<{ results: unknown[] }>('qualification/results').then(
        ({ results }) => listOf(results).length > 0,
        () => before?.qualification.hasResults ?? false,
      ),
      readFresh<Sent<{ results: RaceResultBrief[] }>>(apiPath`/results/event/${id}`).then(
        ({ results }) => listOf(results),
        () => listOf(before?.results),
      ),
      startList(1),
      asked.then((one) => (daysOf(one) >= 2 ? startList(2) : null)),
    ]);
  return {
    event,
    me,
    staff,
    results,
    startLists,
    readAt: Date.now(),
    days: [day1, day2],
    qualification: { config, points, hasResults },
  };
}
