import { dayKey } from './civilDay';
import { MONTHS_GEN } from './names';

// Days as dates at the phone's own midnight: what a calendar is drawn from.

export type RangeMode = 'none' | 'day' | 'week' | 'month';
/** The first and the last instant. */
export type DayRange = [from: Date, to: Date];

/** By the calendar: where clocks change, a day is not 24 hours long. */
export const plusDays = (day: Date, days: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + days);

export const dayStart = (value: Date | string | number): Date => plusDays(new Date(value), 0);

/** The first day of the month that lies so many months away. */
export const monthStart = (day: Date, months = 0): Date =>
  new Date(day.getFullYear(), day.getMonth() + months, 1);

/** The midnight of a text YYYY-MM-DD. */
export const dayOfKey = (key: string): Date =>
  new Date(Number(key.slice(0, 4)), Number(key.slice(5, 7)) - 1, Number(key.slice(8, 10)));

export const sameDay = (a: Date, b: Date): boolean => dayKey(a) === dayKey(b);

/** 0 is Monday. */
export const weekdayOf = (day: Date): number => (day.getDay() + 6) % 7;

export const mondayOf = (day: Date): Date => plusDays(day, -weekdayOf(day));

export function rangeFor(mode: RangeMode | null | undefined, day: Date | null | undefined): DayRange | null {
  if (!mode || mode === 'none' || !day) return null;
  const until = (from: Date, next: Date): DayRange => [from, new Date(next.getTime() - 1)];
  if (mode === 'day') return until(dayStart(day), plusDays(day, 1));
  if (mode === 'week') return until(mondayOf(day), plusDays(mondayOf(day), 7));
  return until(monthStart(day), monthStart(day, 1));
}

/** "12 мая". Empty for what is no date. */
export function fmtDay(value: Date | string | number): string {
  const day = new Date(value);
  return Number.isNaN(day.getTime()) ? '' : `${day.getDate()} ${MONTHS_GEN[day.getMonth()]}`;
}

/** "5 июня", "5–7 июня", "30 июня – 2 июля" */
export function fmtDays(first: Date, last: Date): string {
  if (sameDay(first, last)) return fmtDay(first);
  return sameDay(monthStart(first), monthStart(last))
    ? `${first.getDate()}–${fmtDay(last)}`
    : `${fmtDay(first)} – ${fmtDay(last)}`;
}
