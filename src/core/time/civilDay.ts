import { MONTHS_GEN, MONTHS_SHORT_GEN, WD_FULL_SUN0, WD_SHORT_SUN0 } from './names';

// Days as texts YYYY-MM-DD: the same day wherever the phone is.

export const twoDigits = (n: number): string => String(n).padStart(2, '0');

/** The day of a date where the phone is. */
export const dayKey = (date: Date): string =>
  `${String(date.getFullYear()).padStart(4, '0')}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** The local day of a date, the day that a text begins with. */
export function toDateStr(day: Date | string | null | undefined): string {
  if (typeof day === 'string') return day.slice(0, 10);
  return !day || Number.isNaN(day.getTime()) ? '' : dayKey(day);
}

/** The day that a text begins with, as a date at 00:00 UTC; null when it begins with none. */
function utcOf(day: string | null | undefined): Date | null {
  const [year, month, date] = (day ?? '').slice(0, 10).split('-').map(Number);
  return year && month && date ? new Date(Date.UTC(year, month - 1, date)) : null;
}

const written = (day: string | null | undefined, write: (date: Date) => string): string => {
  const date = utcOf(day);
  return date ? write(date) : '';
};

export const addDays = (day: string, days: number): string =>
  written(day, (date) => new Date(date.getTime() + days * 86_400_000).toISOString().slice(0, 10));

/** Whole days from `from` to `day`: negative when `day` is the earlier one, NaN when either is no day. */
export const dayDiff = (day: string, from: string): number =>
  ((utcOf(day)?.getTime() ?? NaN) - (utcOf(from)?.getTime() ?? NaN)) / 86_400_000;

/** "пт, 5 июн" */
export const fmtDateShort = (day: string | null | undefined): string =>
  written(
    day,
    (date) =>
      `${WD_SHORT_SUN0[date.getUTCDay()]}, ${date.getUTCDate()} ${MONTHS_SHORT_GEN[date.getUTCMonth()]}`,
  );

/** "5 июня" */
export const fmtDayMonth = (day: string | null | undefined): string =>
  day ? `${Number(day.slice(8, 10))} ${MONTHS_GEN[Number(day.slice(5, 7)) - 1] ?? ''}` : '';

/** "05.06.2026" */
export const fmtDateDots = (day: string): string => day.slice(0, 10).split('-').reverse().join('.');

/** "5 июня 2026" */
export const fmtDateRu = (day: string | null | undefined): string =>
  written(day, (date) => `${date.getUTCDate()} ${MONTHS_GEN[date.getUTCMonth()]} ${date.getUTCFullYear()}`);

/** "Пятница". An instant has no weekday of its own: it gives nothing. */
export const dowName = (day: unknown): string =>
  typeof day === 'string' && /^\d+-\d+-\d+$/.test(day)
    ? written(day, (date) => WD_FULL_SUN0[date.getUTCDay()]!)
    : '';
