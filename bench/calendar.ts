// The calendar sorts its lists anew with every page and every answer, so their cost may grow with the events, but
// not with their square.
import { rangeFor } from '@/core/time/localDay';
import { archiveList, periodList, sectionsOf } from '@/events/calendar/lists';
import { archiveRows, periodRows, sectionRows } from '@/events/calendar/rows';
import { type MyEventsEntry } from '@/events/records/event';

import { against } from './fixes';
import { type Ratio } from './ratio';

const TODAY = new Date(2026, 5, 10);
const RIDERS_PART: Partial<MyEventsEntry>[] = [
  { myRole: 'participant' },
  { inviteStatus: 'PENDING' },
  { inviteStatus: 'GOING' },
  { inviteStatus: 'DECLINED' },
  { inviteStatus: 'MAYBE', status: 'CANCELLED' },
];

/** Every second event is the rider's own. */
function season(count: number) {
  const main = Array.from({ length: count }, (_, i) => ({
    id: String(i),
    type: i % 3 ? 'TOUR' : 'RACE',
    durationDays: 1 + (i % 3),
    timezone: i % 4 ? 'Europe/Moscow' : 'Asia/Irkutsk',
    startDate: new Date(2026, 5, 1 + ((i * 37) % 200), 10).toISOString(),
  }));
  const mine = main
    .filter((_, i) => i % 2)
    .map((event, i) => ({ ...event, ...RIDERS_PART[i % RIDERS_PART.length] }));
  return { main, mine };
}

/** With events that it has never seen: nothing is remembered of them. */
const lists = (count: number) => () => {
  const { main, mine } = season(count);
  const started = performance.now();
  const sections = sectionsOf(main, mine, TODAY);
  sectionRows(sections);
  archiveRows(sections, archiveList(main));
  periodRows(sections, periodList([], sections, rangeFor('month', TODAY)!));
  return performance.now() - started;
};

export const measure = async (): Promise<Ratio[]> => [
  {
    name: 'calendar lists, 2 000 against 200 events',
    ratio: await against(lists(2000), lists(200)),
    atMost: 25,
  },
];
