import { listOf } from '@/core/api/record';
import { addDays, dayDiff } from '@/core/time/civilDay';
import { dateInZone, todayInZone } from '@/core/time/zones';
import { type EventScreenContext } from '@/events/context/context';
import { daysOf, tzOf } from '@/events/dates';
import { dayKindOf } from '@/events/dayKinds';
import { roomForNight } from '@/events/page/rooms';
import { type TourProgramDay } from '@/events/records/tour';
import { C } from '@/ui/theme';

export const TOUR_ACCENT = C.pur;

export type TourFacts = Pick<EventScreenContext, 'event' | 'myReg' | 'myRole' | 'canEdit'>;

/** The form makes a day for each day of the tour, whether or not anything is typed into it. */
const isTold = (day: TourProgramDay): boolean => Object.values(day).some((text) => String(text ?? '').trim());

/** Where a tour stands, and what the viewer is to it. One that is closed on its last day is both running and finished. */
export function tourOf({ event, myReg, myRole, canEdit }: TourFacts, now = Date.now()) {
  const zone = tzOf(event);
  const days = daysOf(event);
  const start = dateInZone(event.startDate, zone) ?? '';
  const today = todayInZone(zone, now);
  /** 0 on the first day. */
  const dayIndex = dayDiff(today, start);
  const cancelled = event.status === 'CANCELLED';
  const daysTold = listOf(event.dailyProgram).slice(0, days);
  const programme = daysTold.some(isTold) ? daysTold : [];
  const team = listOf(event.tourTeam);
  const booked = Boolean(myReg) && myReg?.status !== 'REJECTED';
  const guide = myRole === 'GUIDE';
  return {
    zone,
    days,
    start,
    today,
    dayIndex,
    cancelled,
    programme,
    booked,
    guide,
    end: addDays(start, days - 1),
    nights: days - 1,
    daysToStart: Math.max(0, -dayIndex) || 0,
    running: !cancelled && dayIndex >= 0 && dayIndex < days,
    finished: !cancelled && (event.status === 'FINISHED' || dayIndex >= days),
    ridingDays: programme.filter(({ kind }) => dayKindOf(kind)?.ride).length,
    mayAct: booked || guide || canEdit,
    contact: team.find(({ role }) => role === 'org') ?? team[0],
    meetingTime: programme[0]?.start || event.meetingTime || '',
    firstRoom: roomForNight(event.viewer?.rooming, 0),
  };
}

export type Tour = ReturnType<typeof tourOf>;
export type TourProps = { ctx: EventScreenContext; tour: Tour };

const LAYOUTS = {
  cancelled: ['place', 'team', 'about'],
  finished: ['day', 'place', 'import', 'chat', 'people', 'team', 'programme'],
  running: ['day', 'place', 'rideDay', 'chat', 'tiles', 'programme', 'people', 'team', 'stay'],
  booked: [
    'day',
    'place',
    'status',
    'chat',
    'tiles',
    'programme',
    'team',
    'people',
    'stay',
    'included',
    'about',
    'weather',
  ],
  open: [
    'day',
    'place',
    'booking',
    'chat',
    'tiles',
    'about',
    'included',
    'stay',
    'programme',
    'audience',
    'documents',
    'team',
    'people',
    'weather',
  ],
} as const;
export type TourSection = (typeof LAYOUTS)[keyof typeof LAYOUTS][number];

/** What stands between the cover and the links, from the top. */
export function sectionsOf({
  cancelled,
  finished,
  running,
  booked,
  guide,
  mayAct,
}: Tour): readonly TourSection[] {
  if (cancelled) return LAYOUTS.cancelled;
  if (finished) return LAYOUTS.finished;
  if (running) return LAYOUTS.running;
  if (booked || guide) return LAYOUTS.booked;
  return LAYOUTS.open.filter((section) => mayAct || (section !== 'chat' && section !== 'tiles'));
}
