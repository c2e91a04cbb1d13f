import { dayKey } from '@/core/time/civilDay';

import { rounded } from '../format';
import { type MaintenanceReminder } from '../records';
import { typedHours } from '../typed';

/** By engine hours, by months, once. */
export type Repeat = 'H' | 'M' | 'NONE';
export type OwnWorkForm = { title: string; repeat: Repeat; interval: string; due: string };

export type OwnWorkPayload = { title: string; category: 'PLANNED_SERVICE' } & (
  | { type: 'HOURS'; intervalHours?: number | null; triggerHours: number }
  | { type: 'DATE'; intervalMonths: number | null; triggerDate: string }
);

/** What was sent, as the vehicle has it. */
export const isSameWork = (
  { title, planKey, intervalHours, intervalMonths }: MaintenanceReminder,
  sent: OwnWorkPayload,
): boolean =>
  !planKey &&
  title === sent.title &&
  (intervalHours || null) === ((sent.type === 'HOURS' && sent.intervalHours) || null) &&
  (intervalMonths || null) === ((sent.type === 'DATE' && sent.intervalMonths) || null);

/** A day that the month lacks rolls on: 31 January and a month is 3 March. */
const monthsAfter = (now: Date, months: number) =>
  dayKey(new Date(now.getFullYear(), now.getMonth() + months, now.getDate(), 12));

/** The body that creates an owner's own work, or why there is none. */
export function ownWork(
  form: OwnWorkForm,
  hours: number,
  now: Date,
): { body: OwnWorkPayload } | { refusal: string } {
  const title = form.title.trim();
  if (!title) return { refusal: 'Название. Укажите название работы' };

  // A one-off work hides its interval: what was typed there before does not count.
  const typedInterval = form.repeat === 'NONE' ? null : typedHours(form.interval);
  const typedDue = typedHours(form.due);
  const interval = typedInterval !== null && typedInterval > 0 ? typedInterval : null;
  const first = typedDue !== null && typedDue >= 0 ? typedDue : interval;
  if (first === null) return { refusal: 'Срок. Укажите интервал или ближайший срок' };

  const work = { title, category: 'PLANNED_SERVICE' } as const;
  if (form.repeat === 'M') {
    const intervalMonths = interval === null ? null : Math.round(interval);
    const triggerDate = monthsAfter(now, Math.max(1, Math.round(first)));
    return { body: { ...work, type: 'DATE', intervalMonths, triggerDate } };
  }
  const triggerHours = rounded(hours + first, 1);
  return {
    body: { ...work, type: 'HOURS', ...(form.repeat === 'H' && { intervalHours: interval }), triggerHours },
  };
}
