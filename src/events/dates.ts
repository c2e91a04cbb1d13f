import { type Sent } from '@/core/api/record';
import { formatDate as formatIn } from '@/core/time/dates';
import { dayOfKey, dayStart, fmtDays, plusDays } from '@/core/time/localDay';
import { MONTHS_SHORT_GEN } from '@/core/time/names';
import { dateInZone, isSameDayInZone, safeTz } from '@/core/time/zones';
import { findRegion, pickTimezone } from '@/geo/regions/regions';

import { type EventBrief } from './records/event';

// An event's days are those of its own zone, carried over to the phone's midnights: 5 June is 5 June everywhere.

type Dated = Omit<EventBrief, 'id'>;

export const tzOf = (event: Pick<Dated, 'timezone'> | null | undefined): string => safeTz(event?.timezone);

/** Of an event that is told in brief, without its zone: that of its place. */
export const tzOfPlace = ({ city, lat, lng }: Sent<{ city: string; lat: number; lng: number }>): string =>
  safeTz(pickTimezone(findRegion(city), lat != null && lng != null ? { lat, lng } : null));

export const daysOf = (event: Dated): number => event.durationDays || 1;

/** Races made in the app tell it by their duration, imported ones by their end. */
export const isTwoDay = (event: Dated): boolean =>
  daysOf(event) >= 2 ||
  Boolean(event.endDate && !isSameDayInZone(event.startDate, event.endDate, tzOf(event)));

/** An invalid date for an event without a start. */
export function wallStart(event: Dated): Date {
  const day = dateInZone(event.startDate, tzOf(event));
  return day ? dayOfKey(day) : dayStart(event.startDate ?? NaN);
}

export function eventRange(event: Dated): { start: Date; end: Date } {
  const start = wallStart(event);
  return { start, end: plusDays(start, daysOf(event) - 1) };
}

export function overlapsRange(event: Dated, from: Date, to: Date): boolean {
  const { start, end } = eventRange(event);
  return start <= to && end >= from;
}

export const occursOn = (event: Dated, day: Date): boolean =>
  overlapsRange(event, dayStart(day), dayStart(day));

/** "5 июн": its first day. Empty without a start. */
export function startDay(event: Pick<Dated, 'startDate' | 'timezone'>): string {
  const day = dateInZone(event.startDate, tzOf(event));
  return day ? `${Number(day.slice(8))} ${MONTHS_SHORT_GEN[Number(day.slice(5, 7)) - 1]}` : '';
}

/** "5–7 июня" */
export function formatRange(event: Dated): string {
  const { start, end } = eventRange(event);
  return fmtDays(start, end);
}

/** "8 мая 2026 г."; without a zone, by the phone's own. */
export function formatDate(value: string | number | null | undefined, timeZone?: string | null): string {
  const at = new Date(value || NaN);
  if (Number.isNaN(at.getTime())) return '';
  return formatIn(
    at,
    { day: 'numeric', month: 'long', year: 'numeric' },
    timeZone ? safeTz(timeZone) : undefined,
  );
}

/** The day that is written, in every zone. */
export const qualificationOf = (event: Dated): Date | null =>
  event.hasQualification && event.qualificationDate ? dayOfKey(event.qualificationDate) : null;

/** One line of the rider's plans. The primary one carries the status and the price. */
export type Occurrence = {
  date: Date;
  kind: 'qual' | 'race' | 'single';
  label: string | null;
  primary: boolean;
};

const RACE_DAYS = ['Основной гоночный день', 'Второй гоночный день'];

/** A race has one for each of its days. Anything else has one in all, which moves along with today while it runs. */
export function eventOccurrences(event: Dated, now = new Date()): Occurrence[] {
  const { start, end } = eventRange(event);
  const days = daysOf(event);
  if (event.type !== 'RACE') {
    const today = dayStart(now);
    const date = today > start && today <= end ? today : start;
    return [{ date, kind: 'single', label: days > 1 ? fmtDays(start, end) : null, primary: true }];
  }
  const raceDays = Array.from({ length: days }, (_, i): Occurrence => ({
    date: plusDays(start, i),
    kind: 'race',
    label: days > 1 ? (RACE_DAYS[i] ?? `День ${i + 1}`) : null,
    primary: i === 0,
  }));
  const date = qualificationOf(event);
  return date ? [{ date, kind: 'qual', label: 'Квалификация', primary: false }, ...raceDays] : raceDays;
}
