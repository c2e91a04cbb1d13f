/*
 * Checks which events count as today's, in what order they are offered, and what a link turns
 * into. The clock is a fixed instant handed to todaysEvents, so the results do not depend on the
 * day of the run.
 */
import { type MyEventsEntry } from '@/events/records/event';

import { contextOf, likeliestContext, todaysEvents } from './context';
import { readLaunch } from './launch';

/**
 * 07:00 UTC is 12:00 at UTC+5; onDay gives 09:00 there, on the 13th or as many days from it.
 */
const NOON = Date.UTC(2026, 5, 13, 7); // in the Urals
const onDay = (days: number) => new Date(Date.UTC(2026, 5, 13 + days, 4)).toISOString();
/** The midnight with which that day begins in Kamchatka. */
const farEast = (day: number) => new Date(Date.UTC(2026, 5, day - 1, 12)).toISOString();
/**
 * At NOON it is 19:00 on the 13th in Kamchatka, at UTC+12. farEast(14) is 12:00 UTC on the 13th,
 * five hours ahead, so that event has not begun. An endDate of farEast(13) is an instant already
 * past, yet its whole day still counts.
 */
const FAR = { timezone: 'Asia/Kamchatka' };

test.each<[string, Partial<MyEventsEntry>, boolean]>([
  ['the second day of an event that began yesterday', { startDate: onDay(-1), durationDays: 2 }, true],
  ['yesterday’s', { startDate: onDay(-1) }, false],
  ['tomorrow’s', { startDate: onDay(1) }, false],
  ['the last day by its end', { startDate: onDay(-3), endDate: onDay(0), durationDays: 1 }, true],
  ['of tomorrow, far in the east', { ...FAR, startDate: farEast(14), endDate: farEast(16) }, false],
  ['on its last day, far in the east', { ...FAR, startDate: farEast(11), endDate: farEast(13) }, true],
  ['without a date', {}, false],
  ['announced from outside', { startDate: onDay(0), origin: 'IMPORT', claimStatus: 'PENDING' }, false],
  ['taken over by its organiser', { startDate: onDay(0), origin: 'IMPORT', claimStatus: 'VERIFIED' }, true],
  ['declined', { startDate: onDay(0), myRole: null, inviteStatus: 'DECLINED' }, false],
])('an event %s is offered or not', (_, event, offered) => {
  // The row is spread last, so the declined one replaces the role of participant with null.
  expect(todaysEvents([{ id: '1', myRole: 'participant', ...event }], NOON)).toHaveLength(offered ? 1 : 0);
});

test('of today’s events five are offered, the rider’s own first, and a race is the likeliest', () => {
  const event = (id: string, more: Partial<MyEventsEntry>) => ({
    id,
    startDate: onDay(0),
    title: id,
    ...more,
  });
  const today = todaysEvents(
    [
      event('invited', { inviteStatus: 'PENDING' }),
      event('rides', { myReg: { id: '1' }, type: 'RACE' }),
      event('organises', { myRole: 'organizer', inviteStatus: 'GOING' }),
      ...['a', 'b', 'c', 'd'].map((id) => event(id, { inviteStatus: 'GOING' })),
    ],
    NOON,
  );
  // Seven go in: "organises" matches twice but is listed once, and "c" and "d" fall beyond the
  // five.
  expect(today.map(({ id }) => id)).toEqual(['organises', 'rides', 'invited', 'a', 'b']);
  expect(likeliestContext(today)).toMatchObject({ eventId: 'rides', scope: 'RACE_SAFETY' });
  expect(likeliestContext([])).toBeNull();
});

test('a link says what is recorded, and nonsense in it is left out', () => {
  const launch = readLaunch({
    eventId: ['7', '8'],
    type: 'TOUR',
    scope: 'ANY',
    name: 'Круг',
    target: 'constructor',
    day: 'x',
  });
  // "constructor" is a name that every plain object inherits, so a bare lookup by target would
  // find something; it must end as an ordinary ride.
  expect(launch).toMatchObject({ kind: 'ride', day: null, autostart: false });
  expect(contextOf(launch)).toEqual({
    eventId: '7',
    eventType: 'TOUR',
    classId: null,
    scope: 'FRIENDLY_PEERS',
    title: 'Круг',
  });
});
