export const WEEKDAYS = ['Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб', 'Вс'];

export const FIRST_DAY = new Date(1900, 0, 1);
export const LAST_DAY = new Date(2100, 11, 31);

/** Days are compared by this key, so a time of day never decides whether a day is open. `month` counts from 0. */
export const ymd = (year: number, month: number, day: number): number => year * 10000 + month * 100 + day;
export const dayKey = (date: Date): number => ymd(date.getFullYear(), date.getMonth(), date.getDate());

/** Noon: no change of clocks moves it to another day. */
export const noonOf = (year: number, month: number, day: number): Date => new Date(year, month, day, 12);

export type DateValue = Date | string | null | undefined;

/** What a field holds, as a date: a text counts by the day it begins with. */
export function toDate(value: DateValue): Date | null {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : value;
  const day = typeof value === 'string' ? /^(\d{4})-(\d\d)-(\d\d)/.exec(value) : null;
  return day ? noonOf(Number(day[1]), Number(day[2]) - 1, Number(day[3])) : null;
}

export type DayRange = { minimum: Date; maximum: Date };

export const dayOk = ({ minimum, maximum }: DayRange, key: number): boolean =>
  key >= dayKey(minimum) && key <= dayKey(maximum);

/** Is any day of the month open? */
export const monthOk = (range: DayRange, year: number | null, month: number): boolean =>
  year !== null &&
  ymd(year, month, 31) >= dayKey(range.minimum) &&
  ymd(year, month, 1) <= dayKey(range.maximum);

export type PickerStep = 'year' | 'month' | 'day';
export type PickerState = { year: number | null; month: number | null; step: PickerStep };

/** Where the picker opens. A range that is over (a birth date) starts at the years: the day lies far back. */
export function openingAt(value: Date | null, range: DayRange, now: Date): PickerState {
  const pastOnly = range.maximum <= now;
  if (!value && pastOnly) return { year: null, month: null, step: 'year' };
  const shown = value ?? (now < range.minimum ? range.minimum : now);
  return { year: shown.getFullYear(), month: shown.getMonth(), step: pastOnly ? 'year' : 'day' };
}

/** A year keeps the chosen month only while that month is open in it. */
export const withYear = (state: PickerState, year: number, range: DayRange): PickerState => ({
  year,
  month: state.month !== null && monthOk(range, year, state.month) ? state.month : null,
  step: 'month',
});

/** The month before (-1) or after (1), across the year's end. */
export const neighbourMonth = (year: number, month: number, by: -1 | 1) => {
  const moved = year * 12 + month + by;
  return { year: Math.floor(moved / 12), month: moved % 12 };
};

/** Whole weeks from Monday on; null is a cell before the 1st or after the last day. */
export function monthCells(year: number, month: number): (number | null)[] {
  const before = (new Date(year, month, 1).getDay() + 6) % 7;
  const days = new Date(year, month + 1, 0).getDate();
  const cells = Math.ceil((before + days) / 7) * 7;
  return Array.from({ length: cells }, (_, i) => (i < before || i >= before + days ? null : i - before + 1));
}

export const YEARS_IN_ROW = 4;

/** The newest year first, four to a row. */
export function yearRows({ minimum, maximum }: DayRange): number[][] {
  const rows: number[][] = [];
  for (let year = maximum.getFullYear(); year >= minimum.getFullYear(); year--) {
    if (rows.at(-1) && rows.at(-1)!.length < YEARS_IN_ROW) rows.at(-1)!.push(year);
    else rows.push([year]);
  }
  return rows;
}

/** The row at the top of the list, so that two rows stand above the year in question. */
export const firstYearRow = (rows: number[][], year: number): number =>
  Math.max(0, rows.findIndex((row) => row.includes(year)) - 2);
