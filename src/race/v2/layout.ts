/*
 * Decides which blocks a race screen shows and in what order. `layoutOf` picks one key of
 * `LAYOUTS` from the race's state and the viewer's registration, and the list under that key gives
 * the blocks.
 */
import { isImported } from '@/events/entry';
import { type EventRecord } from '@/events/records/event';

/** The blocks under the cover, top to bottom. One that has nothing to show is left out. */
export const LAYOUTS = {
  cancelled: ['place', 'about', 'links'],
  announcement: ['calendar', 'place', 'announcement', 'classes', 'about', 'links', 'extras'],
  finished: ['calendar', 'myResult', 'standings', 'motorcycle', 'chat', 'participants', 'team', 'links'],
  raceDay: [
    'calendar',
    'raceDay',
    'qualification',
    'standings',
    'chat',
    'team',
    'participants',
    'place',
    'links',
  ],
  registered: [
    'calendar',
    'place',
    'myRegistration',
    'qualification',
    'standings',
    'chat',
    'participants',
    'team',
    'about',
    'links',
  ],
  visitor: [
    'calendar',
    'place',
    'organizer',
    'registration',
    'classes',
    'standings',
    'about',
    'documents',
    'team',
    'chat',
    'participants',
    'links',
  ],
} as const;

export type Layout = keyof typeof LAYOUTS;
/**
 * Gathers the names out of all the lists, so a name added to one joins the type by itself. This
 * rests on `as const`.
 */
export type BlockName = (typeof LAYOUTS)[Layout][number];

/**
 * The first match wins: an imported race that is finished stays an announcement, and a cancelled
 * one is cancelled for everybody.
 */
export function layoutOf(
  event: EventRecord,
  mine: { onDay: boolean; reg: { status?: string | null } } | null,
): Layout {
  if (event.status === 'CANCELLED') return 'cancelled';
  if (isImported(event)) return 'announcement';
  if (event.status === 'FINISHED') return 'finished';
  if (!mine) return 'visitor';
  // A rejected rider keeps the registered layout even on the day.
  return mine.onDay && mine.reg.status !== 'REJECTED' ? 'raceDay' : 'registered';
}
