import { twoDigits } from '@/core/time/civilDay';

export type TimeOfDay = { hour: number; minute: number };

/** HH:MM on the 24-hour clock, as forms keep it. */
export const clockText = ({ hour, minute }: TimeOfDay): string => `${twoDigits(hour)}:${twoDigits(minute)}`;

/** Today at the time that a field holds ("9:30" too), at ten in the morning while it holds none. */
export function timeValue(text: string | null | undefined, now: Date): Date {
  const typed = /^(\d{1,2}):(\d\d)/.exec(text ?? '');
  const at = new Date(now);
  at.setHours(typed ? Number(typed[1]) : 10, typed ? Number(typed[2]) : 0, 0, 0);
  return at;
}
