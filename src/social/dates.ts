import { formatDate } from '@/core/time/dates';
import { MONTHS_SHORT_GEN } from '@/core/time/names';

// Dates of friends and clubs are in the phone's own zone.

type Moment = string | null | undefined;

/** The own list of clubs sends "2026-06-05 10:00", which not every engine reads. NaN for what is no moment. */
export const instantOf = (moment: Moment): number => Date.parse(String(moment ?? '').replace(' ', 'T'));

/** Nothing for what is no moment. */
const wording = (options: Intl.DateTimeFormatOptions) => (moment: Moment) => {
  const at = instantOf(moment);
  return Number.isNaN(at) ? '' : formatDate(at, options);
};

export const dayOf = wording({ day: 'numeric' });
export const timeOf = wording({ hour: '2-digit', minute: '2-digit' });
/** "5 июн." */
export const dayAndMonth = wording({ day: 'numeric', month: 'short' });
/** "5 июня" */
export const dayAndFullMonth = wording({ day: 'numeric', month: 'long' });
const weekdayAndDay = wording({ weekday: 'short', day: 'numeric', month: 'short' });
const month = wording({ month: 'short' });
const weekday = wording({ weekday: 'short' });

export const monthOf = (moment: Moment): string => month(moment).replace('.', '').toUpperCase();
export const weekdayOf = (moment: Moment): string => weekday(moment).replace('.', '');

const withTime = (day: string, moment: Moment) => day && `${day}, ${timeOf(moment)}`;

/** "5 июн., 10:00" */
export const dayAndTime = (moment: Moment): string => withTime(dayAndMonth(moment), moment);

/** "пт, 5 июн, 10:00" */
export const whenShort = (moment: Moment): string =>
  withTime(weekdayAndDay(moment).replaceAll('.', ''), moment);

/** "пт, 5 июн., 10:00"; what is no moment is shown as it came. */
export const rideFmt = (moment: Moment): string =>
  withTime(weekdayAndDay(moment), moment) || String(moment ?? '');

/** "5 июн", with the year when it is not the present one. */
export function shortDate(moment: Moment, now = new Date()): string {
  const at = new Date(instantOf(moment));
  if (Number.isNaN(at.getTime())) return '';
  const year = at.getFullYear() === now.getFullYear() ? '' : ` ${at.getFullYear()}`;
  return `${at.getDate()} ${MONTHS_SHORT_GEN[at.getMonth()]}${year}`;
}
