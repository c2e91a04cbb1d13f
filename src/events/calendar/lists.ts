import { type DayRange, dayStart } from '@/core/time/localDay';

import { eventOccurrences, eventRange, type Occurrence, overlapsRange } from '../dates';
import { type EventBrief, type MyEventsEntry } from '../records/event';

// Which event goes where in the calendar. Events are handed on as they came, never copied: a card whose event is the
// same object is not drawn again.

type Events = readonly EventBrief[];

export const idOf = (event: EventBrief): string => String(event.id);
const byId = <E extends EventBrief>(events: readonly E[]) =>
  new Map(events.map((event) => [idOf(event), event]));

function without<E extends EventBrief>(events: readonly E[], others: Events): E[] {
  const ids = new Set(others.map(idOf));
  return events.filter((event) => !ids.has(idOf(event)));
}

const byStart = <E extends EventBrief>(events: readonly E[], direction = 1): E[] =>
  events
    .map((event) => ({ event, start: Date.parse(event.startDate ?? '') || 0 }))
    .sort((a, b) => (a.start - b.start) * direction)
    .map(({ event }) => event);

const known = new WeakMap<EventBrief, { today: number; ahead: Occurrence[] }>();

/** Kept with the event, so that a further page of the list does not draw the plans anew. */
function occurrencesFrom(event: EventBrief, today: Date): Occurrence[] {
  if (known.get(event)?.today !== today.getTime()) {
    const ahead = eventOccurrences(event, today).filter(({ date }) => dayStart(date) >= today);
    known.set(event, { today: today.getTime(), ahead });
  }
  return known.get(event)!.ahead;
}

export type Sections = ReturnType<typeof sectionsOf>;

/** `main` is what has been loaded of everybody's events, `mine` the rider's own. */
export function sectionsOf(main: Events, mine: readonly MyEventsEntry[], today: Date) {
  const listed = byId(main);
  const isAhead = (event: EventBrief) => eventRange(event).end >= today;

  const withRole = byStart(
    mine
      .filter(({ myRole }) => myRole)
      .map((entry) => listed.get(idOf(entry)) ?? entry)
      .filter(({ status }) => status !== 'FINISHED' && status !== 'CANCELLED')
      .filter((event) => event.status === 'ACTIVE' || isAhead(event)),
  );

  // Whoever has registered is past the invitation.
  const invited = mine.filter(
    ({ inviteStatus, status, myReg }) => inviteStatus && status !== 'CANCELLED' && !myReg,
  );
  const answered = (...answers: string[]) =>
    invited.filter(({ inviteStatus, status }) => answers.includes(inviteStatus!) && status !== 'FINISHED');
  const invitations = byStart(answered('PENDING', 'MAYBE'));
  const going = without(answered('GOING'), withRole);

  // A cancelled ride stays among the plans, so that nobody comes to the meeting point in vain.
  const cancelled = without(mine, withRole).filter(
    (entry) =>
      entry.status === 'CANCELLED' &&
      (entry.inviteStatus === 'GOING' || entry.inviteStatus === 'MAYBE') &&
      isAhead(entry),
  );
  const planned = byStart([...withRole, ...going, ...cancelled]);
  const declined = without(answered('DECLINED'), main);

  return {
    entries: byId(mine),
    invited: byId(invited),
    planned,
    plannedRows: planned
      .flatMap((event) => occurrencesFrom(event, today).map((occ) => ({ event, occ })))
      .sort((a, b) => a.occ.date.getTime() - b.occ.date.getTime()),
    invitations,
    others: byStart([...without(main, [...withRole, ...invitations, ...going]), ...declined]),
  };
}

export const archiveList = (archive: Events): EventBrief[] => byStart(archive, -1);

/** The server's events of a period, and the rider's own that it has left out. */
export function periodList(
  sent: Events,
  { planned, invitations }: Sections,
  [from, to]: DayRange,
): EventBrief[] {
  const ownEvents = without([...planned, ...without(invitations, planned)], sent);
  return byStart([...sent, ...ownEvents.filter((event) => overlapsRange(event, from, to))]);
}
