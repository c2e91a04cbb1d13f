import { type EventAnnouncement } from '@/organizer/race/announcement/announcement';
import { type RoomingPlan } from '@/organizer/tours/rooming/plan';

import { EVENT } from './events';
import { minutesAgo } from './time';

/** What somebody of an event's `staff` is called by its organiser. The organiser who has none is the owner. */
export type DutyRow = { eventId: string; userId: number; role: string; kind?: string };
export type WaitRow = { eventId: string; userId: number; createdAt: string; extras: string[] };

const { ahead, today } = EVENT.tour;

const plan = (published: boolean, ...guests: number[][]): RoomingPlan => ({
  published,
  stays: [
    {
      id: 'kordon',
      title: 'База «Кордон»',
      nights: [],
      rooms: guests.map((ids, i) => ({ id: `room${i + 1}`, name: `Номер ${i + 1}`, beds: 2, guests: ids })),
    },
  ],
});

export const newTourDesk = () => ({
  /** One for an event at most. The feed shows it as a post. */
  announcements: [] as (EventAnnouncement & { eventId: string; postId: string })[],
  duties: [
    { eventId: ahead, userId: 6, role: 'GUIDE', kind: 'LEAD' },
    { eventId: ahead, userId: 25, role: 'TECH' },
    { eventId: today, userId: 19, role: 'GUIDE', kind: 'LEAD_TECH' },
  ] as DutyRow[],
  /** In the order of the queue. */
  waitlist: [
    { eventId: ahead, userId: 22, createdAt: minutesAgo(3 * 24 * 60), extras: ['delivery'] },
    { eventId: ahead, userId: 23, createdAt: minutesAgo(5 * 60), extras: [] },
  ] as WaitRow[],
  /** By the event. */
  rooming: new Map<string, RoomingPlan>([
    [ahead, plan(false, [10, 11], [12], [13, 14], [], [], [])],
    [today, plan(true, [15, 28], [35, 38], [16])],
  ]),
});
