import { formatDate } from '@/core/time/dates';
import { dayOfKey } from '@/core/time/localDay';
import { written } from '@/garage/format';

/** "сб, 14 июня в 10:00", where the phone is. */
export const cardMoment = (moment: string | null | undefined): string =>
  written(moment, (at) =>
    formatDate(at, { weekday: 'short', day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' }),
  );

/** The instant at which the phone's clock shows that day and that HH:MM. */
export function instantOf(day: string, time: string): string {
  const at = dayOfKey(day);
  at.setHours(Number(time.slice(0, 2)), Number(time.slice(3, 5)));
  return at.toISOString();
}
