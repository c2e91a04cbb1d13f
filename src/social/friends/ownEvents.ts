import { api } from '@/core/api/client';
import { listOf } from '@/core/api/record';
import { dayStart } from '@/core/time/localDay';
import { type EventList, type MyEventsEntry } from '@/events/records/event';

import { instantOf } from '../dates';

const OFFERED = 5;
const WEEK_MS = 7 * 24 * 3600_000;

export const readOwnEvents = async (): Promise<MyEventsEntry[]> =>
  listOf((await api.get<EventList<MyEventsEntry> | null>('/events/mine'))?.events);

const endOf = ({ endDate, startDate }: MyEventsEntry) => instantOf(endDate || startDate);

/** The friendly rides that a friend can still be called to. */
export const ridesAhead = (events: MyEventsEntry[], now: number): MyEventsEntry[] =>
  events
    .filter(
      (event) =>
        event.type === 'FRIENDLY' &&
        event.status !== 'CANCELLED' &&
        event.status !== 'FINISHED' &&
        endOf(event) >= dayStart(now).getTime() &&
        (event.myRole === 'organizer' || event.inviteStatus === 'GOING' || event.inviteStatus === 'MAYBE'),
    )
    .slice(0, OFFERED);

/** The latest event of the past week that the rider took part in. */
export const lastRidden = (events: MyEventsEntry[], now: number): MyEventsEntry | undefined =>
  events
    .filter(
      (event) =>
        endOf(event) < now &&
        endOf(event) > now - WEEK_MS &&
        event.status !== 'CANCELLED' &&
        (event.myRole === 'organizer' || event.myRole === 'participant' || event.inviteStatus === 'GOING'),
    )
    .sort((a, b) => (instantOf(b.startDate) || 0) - (instantOf(a.startDate) || 0))[0];
