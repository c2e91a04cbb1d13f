/*
 * Lists events for the calendar, the archive and the city filter, and takes a rider's answer to
 * one. The lists start from the same selection, which leaves out drafts and private events the
 * rider has no entry in, sorted by start. Days are compared as date strings in the event's own
 * zone, so an event ends by its local calendar and not by the server's.
 */
import { addDays } from '@/core/time/civilDay';
import { dateInZone, todayInZone } from '@/core/time/zones';
import { clubsOf, isRideOf } from '@server/world/clubs';
import { type EventRow } from '@server/world/events';

import { type Ask, type Family, pageOf, Refusal } from '../ask';
import { entryOf, eventOf, recordOf } from './records';

const firstDay = (row: EventRow) => dateInZone(row.startDate, row.timezone) ?? '';
/**
 * The first day is part of the duration: three days from 10 May add two and end on 12 May. Zero or
 * no duration counts as one day.
 */
const lastDay = (row: EventRow) => addDays(firstDay(row), (row.durationDays || 1) - 1);
/**
 * The comparison is strict, so an event is still current throughout its last day.
 */
const isOver = (row: EventRow) => row.status === 'FINISHED' || lastDay(row) < todayInZone(row.timezone);

/** What the rider may see, the earliest first. */
const listed = (ask: Ask) =>
  ask.world.events.rows
    .filter((row) => row.status !== 'DRAFT' && (!row.isPrivate || entryOf(ask, row)))
    .sort((a, b) => Date.parse(a.startDate ?? '') - Date.parse(b.startDate ?? ''));

const records = ({ world }: Ask, rows: EventRow[]) => rows.map((row) => recordOf(world, row));

/** The server does not know the phone's zone: the days of a period are told by their noons. */
const dayNear = (instant: string | null, hours: number) =>
  dateInZone(Date.parse(instant ?? '') + hours * 3_600_000, 'UTC') ?? '';

export const calendar: Family = {
  'GET /events'(ask) {
    const { query } = ask;
    if (query.has('from')) {
      // For a phone at UTC+3, midnight on 10 May is 21:00 UTC on the 9th, and 12 hours later it is
      // the 10th in UTC. The end moves back 11 hours 59 minutes, so both 23:59 and the following
      // midnight fall on the closing day.
      const [from, to] = [dayNear(query.get('from'), 12), dayNear(query.get('to'), -12 + 1 / 60)];
      return {
        events: records(
          ask,
          listed(ask).filter((row) => firstDay(row) <= to && lastDay(row) >= from),
        ),
      };
    }
    const archive = query.get('archive') === 'true';
    const city = query.get('city');
    const found = listed(ask).filter((row) => isOver(row) === archive && (!city || row.city === city));
    // The archive runs latest first. Reversing in place is harmless, since filter has just made
    // this array.
    const { rows, hasMore } = pageOf(archive ? found.reverse() : found, query);
    return { events: records(ask, rows), hasMore };
  },
  'GET /events/calendar': (ask) => ({ events: records(ask, listed(ask)) }),
  'GET /events/cities'(ask) {
    // Events that are over or have no city turn into an empty list, which flatMap drops, so they
    // are not counted.
    const cities = listed(ask).flatMap((row) => (!isOver(row) && row.city) || []);
    const counted = [...new Set(cities)].map((city) => ({
      city,
      cnt: cities.filter((one) => one === city).length,
    }));
    return { cities: counted.sort((a, b) => b.cnt - a.cnt) };
  },

  'GET /events/:id/rsvp': (ask) => {
    const status = eventOf(ask).invites[ask.me.id];
    // An invitation not yet answered is reported as null, the same as no invitation.
    return { status: status && status !== 'PENDING' ? status : null };
  },
  'POST /events/:id/rsvp'(ask) {
    const event = eventOf(ask);
    // PENDING is accepted too: it takes an earlier answer back while the rider stays among the
    // invited.
    const status = (['GOING', 'MAYBE', 'DECLINED', 'PENDING'] as const).find(
      (one) => one === ask.body.status,
    );
    if (!status) throw new Refusal(400, 'Неизвестный ответ');
    // A private event can be answered by members of a club whose ride it is, even without an entry
    // of their own.
    const isOfMyClub = clubsOf(ask.world, ask.me.id).some((club) => isRideOf(club, event));
    if (event.isPrivate && !isOfMyClub && !entryOf(ask, event))
      throw new Refusal(403, 'Сюда можно только по приглашению');
    if (event.status === 'CANCELLED' || event.status === 'FINISHED')
      throw new Refusal(409, 'Ответы больше не принимаются');
    event.invites[ask.me.id] = status;
    return { status };
  },
};
