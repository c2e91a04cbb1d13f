import { type Occurrence } from '../dates';
import { type EventBrief, type MyEventsEntry } from '../records/event';
import { type CardFacts } from '../status';
import { idOf, type Sections } from './lists';

/** A line of the calendar's list. `delay` is how many milliseconds after the grid it comes in. */
export type CalendarRow = { key: string; delay?: number } & (
  | { kind: 'title'; title: string; archive?: 'hidden' | 'shown' }
  | { kind: 'planned'; facts: CardFacts; occ: Occurrence }
  | { kind: 'invitation'; event: MyEventsEntry }
  | { kind: 'event'; facts: CardFacts }
);

function factsOf({ entries }: Sections, event: EventBrief): CardFacts {
  const entry = entries.get(idOf(event));
  const reg = entry?.myReg ?? entries.get(String(event.eventId))?.myReg;
  return { event, reg, role: entry?.myRole, invite: entry?.inviteStatus, att: entry?.myAttendance };
}

export const hasPlans = ({ plannedRows, invitations }: Sections): boolean =>
  plannedRows.length + invitations.length > 0;

export function sectionRows(sections: Sections): CalendarRow[] {
  const standing = (event: EventBrief) => ({
    ...factsOf(sections, event),
    invite: sections.invited.get(idOf(event))?.inviteStatus,
  });
  const section = (title: string, delay: number, rows: CalendarRow[], archive?: 'hidden'): CalendarRow[] =>
    rows.length > 0 || archive
      ? [{ kind: 'title' as const, key: archive ? 'main' : title, title, archive }, ...rows].map((row) => ({
          ...row,
          delay,
        }))
      : [];

  const planned = sections.plannedRows.map(({ event, occ }): CalendarRow => ({
    kind: 'planned',
    key: `planned ${event.id} ${occ.kind} ${occ.date.getTime()}`,
    facts: { ...standing(event), att: null },
    occ,
  }));
  const invitations = sections.invitations.map((event): CalendarRow => ({
    kind: 'invitation',
    key: `invitation ${event.id}`,
    event,
  }));
  const others = sections.others.map((event): CalendarRow => ({
    kind: 'event',
    key: `main ${event.id}`,
    facts: standing(event),
  }));
  return [
    ...section('ЗАПЛАНИРОВАННЫЕ', 140, planned),
    ...section('ПРИГЛАШЕНИЯ', 210, invitations),
    ...(hasPlans(sections)
      ? section('ОСНОВНЫЕ СОБЫТИЯ', 230, others, 'hidden')
      : section('ВСЕ СОБЫТИЯ', 140, others, 'hidden')),
  ];
}

export const periodRows = (sections: Sections, events: EventBrief[]): CalendarRow[] =>
  events.map((event) => ({ kind: 'event', key: `period ${event.id}`, facts: factsOf(sections, event) }));

export const archiveRows = (sections: Sections, events: EventBrief[]): CalendarRow[] => [
  { kind: 'title', key: 'archive', title: 'АРХИВ', archive: 'shown' },
  ...events.map((event): CalendarRow => ({
    kind: 'event',
    key: `archive ${event.id}`,
    facts: { ...factsOf(sections, event), archived: true },
  })),
];
