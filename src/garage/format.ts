import { money, plural, ruNumber } from '@/core/text/numbers';
import { dayKey, fmtDateRu, fmtDayMonth } from '@/core/time/civilDay';
import { formatDate } from '@/core/time/dates';

type Hours = number | string | null | undefined;

/** Half away from zero, as on paper: 1.45 is stored a little below itself, and `toFixed` makes 1.4 of it. */
export function rounded(value: number, digits: number): number {
  const scale = 10 ** digits;
  return (Math.sign(value) * Math.round(Number((Math.abs(value) * scale).toPrecision(15)))) / scale || 0;
}

/** "1 234,6" */
export const fmtHours = (value: Hours): string =>
  value != null && Number.isFinite(Number(value)) ? ruNumber(rounded(Number(value), 1), 1) : '—';

/** "12,0 моточаса": after a fraction the noun has one form. */
export const hoursText = (value: Hours): string => `${fmtHours(value)} моточаса`;

export function hoursWord(value: Hours): string {
  const hours = rounded(Number(value), 1);
  return Number.isNaN(Number(value)) || !Number.isInteger(hours)
    ? 'моточаса'
    : plural(hours, 'моточас', 'моточаса', 'моточасов');
}

export const worksWord = (count: number): string => plural(count, 'работа', 'работы', 'работ');

/** "1 500 ₽", in whole roubles and on one line. */
export const rub = (amount?: number | null): string => money(Number(amount) || 0, { space: '\u00a0' });

export const lowerFirst = <Text extends string | null | undefined>(text: Text): string | Text =>
  text ? text.charAt(0).toLowerCase() + text.slice(1) : text;

/** A bare day counts as its midnight in UTC. All of them are shown in the phone's zone. */
export type Moment = string | number | Date | null | undefined;

/** Nothing is written of what is no date. */
export function written(at: Moment, write: (date: Date) => string): string {
  const date = new Date(at || NaN);
  return Number.isNaN(date.getTime()) ? '' : write(date);
}

/** "5 марта 2024" */
export const dateLong = (at: Moment): string => written(at, (date) => fmtDateRu(dayKey(date)));

/** "5 марта" */
export const dateShort = (at: Moment): string => written(at, (date) => fmtDayMonth(dayKey(date)));

/** "Март 2024" */
export const monthTitle = (at: Moment): string =>
  written(at, (date) => {
    const title = formatDate(date, { month: 'long', year: 'numeric' }).replace(/\s*г\.?$/, '');
    return title.charAt(0).toUpperCase() + title.slice(1);
  });
