import { addDays, dayDiff } from '@/core/time/civilDay';
import { dateInZone, fmtTimeZ, todayInZone, zonedWallToUtcISO } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';

// The days of a race at one moment. All of them are days of the race's own zone, wherever the phone is.

/** Which of the two screens of a race asks: they differ in a few rules and in many words. */
export type Generation = 1 | 2;

const MOST_DAYS_SHOWN = 10;

export type QualificationDay = {
  date: string;
  from: string | null;
  /** "09:00–12:00", when both ends are known. */
  hours: string | null;
  /** Its last minute has begun, or passed. */
  isOver: boolean;
  /** Riders may be on its lap now. */
  isOpen: boolean;
};

export type RaceDays = {
  now: number;
  zone: string;
  today: string;
  /** "09:00". Empty for a race that starts at midnight: its time was never given. */
  startTime: string;
  /** From the first day on, ten at most. */
  dates: [string, ...string[]];
  qualification: QualificationDay | null;
  isRaceToday: boolean;
  /** The day whose start list counts, from 1. */
  startListDay: number;
};

function minutesOf(time: string): number {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return (hours % 24) * 60 + minutes;
}

function qualificationDay(event: EventRecord, zone: string, now: number): QualificationDay | null {
  if (!event.hasQualification || !event.qualificationDate) return null;
  const date = event.qualificationDate.slice(0, 10);
  const { qualificationTimeFrom: from, qualificationTimeTo: to } = event;
  const minute = minutesOf(fmtTimeZ(now, zone));
  const isInHours = !from || !to || (minutesOf(from) <= minute && minute <= minutesOf(to));
  return {
    date,
    from: from || null,
    hours: from && to ? `${from}–${to}` : null,
    isOver: now >= Date.parse(zonedWallToUtcISO(date, to || '23:59', zone) ?? ''),
    isOpen: date === todayInZone(zone, now) && isInHours,
  };
}

export function raceDays(event: EventRecord, generation: Generation, now = Date.now()): RaceDays {
  const zone = tzOf(event);
  const today = todayInZone(zone, now);
  const startDay = dateInZone(event.startDate, zone) ?? '';
  const count = Math.max(1, Math.trunc(Number(event.durationDays)) || 1);
  const later = Array.from({ length: Math.min(count, MOST_DAYS_SHOWN) - 1 }, (_, i) =>
    addDays(startDay, i + 1),
  );
  const ridden = generation === 2 ? later : [...later, dateInZone(event.endDate, zone)];
  const startTime = fmtTimeZ(event.startDate, zone);
  return {
    now,
    zone,
    today,
    startTime: startTime === '00:00' ? '' : startTime,
    dates: [startDay, ...later],
    qualification: qualificationDay(event, zone, now),
    isRaceToday: startDay === today || ridden.includes(today),
    startListDay: Math.min(count, Math.max(0, dayDiff(today, startDay) || 0) + 1),
  };
}

/** A finished race has left its qualification behind, whatever the clock says. */
export const isQualificationDone = (event: EventRecord, { qualification }: RaceDays): boolean =>
  qualification !== null && (qualification.isOver || event.status === 'FINISHED');
