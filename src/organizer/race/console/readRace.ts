import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { type EventRecord } from '@/events/records/event';
import { type EventStaffMember, type EventStaffTeam } from '@/events/records/people';
import {
  type DayRoutes,
  type Marshal,
  type QualificationCheckpoint,
  type QualificationConfig,
} from '@/race/course/records';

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
  event: EventRecord & StaffFigures;
  staff: EventStaffMember[];
  days: [DayRoutes, DayRoutes];
  qualification: {
    config: QualificationConfig | null;
    points: QualificationCheckpoint[];
    hasResults: boolean;
  };
  results: RaceResultBrief[];
};

/** All that the console shows. Only the event is needed: whatever else cannot be read counts as not set up. */
export async function readRace(id: string): Promise<Race> {
  const path = apiPath`/events/${id}`;
  const orNothing = <T>(part: string) => api.get<Sent<T> | null>(part).catch(() => null);
  const [event, team, day1, day2, terms, course, qualified, raced] = await Promise.all([
    readFresh<Race['event']>(path),
    orNothing<EventStaffTeam>(`${path}/admins`),
    orNothing<DayRoutes>(`${path}/routes?day=1`),
    orNothing<DayRoutes>(`${path}/routes?day=2`),
    orNothing<{ config: QualificationConfig }>(`${path}/qualification/config`),
    orNothing<{ checkpoints: QualificationCheckpoint[] }>(`${path}/qualification/checkpoints`),
    orNothing<{ results: unknown[] }>(`${path}/qualification/results`),
    orNothing<{ results: RaceResultBrief[] }>(apiPath`/results/event/${id}`),
  ]);
  return {
    event,
    staff: listOf(team?.admins),
    days: [day1 ?? {}, day2 ?? {}],
    qualification: {
      config: terms?.config ?? null,
      points: listOf(course?.checkpoints),
      hasResults: listOf(qualified?.results).length > 0,
    },
    results: listOf(raced?.results),
  };
}
