/*
 * Checks the date arithmetic of the picker against a fixed `now`, 14 June 2026 at 18:30, so the
 * results do not depend on the day of the run. The sample ranges are a wide one, one that ends at
 * `now` and one that crosses a year's end. Dates are built and read in local time, which keeps the
 * machine's time zone out of the results.
 */
import {
  dayOk,
  firstYearRow,
  monthCells,
  monthOk,
  neighbourMonth,
  openingAt,
  toDate,
  withYear,
  yearRows,
  ymd,
} from './calendar';

const now = new Date(2026, 5, 14, 18, 30);
const day = (text: string) => toDate(text)!;
const always = { minimum: day('1900-01-01'), maximum: day('2100-12-31') };
const birth = { minimum: day('1920-01-01'), maximum: now };
const season = { minimum: day('2026-05-10'), maximum: day('2027-02-20') };

// Only the leading day is read, so 23:30 UTC stays the 14th in any zone. 30 February rolls over to
// 2 March, whose key is 20260202 because months count from 0.
test.each([
  ['2026-06-14T23:30:00.000Z', ymd(2026, 5, 14)],
  ['2026-02-30', ymd(2026, 2, 2)],
  ['14.06.2026', null],
  ['', null],
  [new Date(NaN), null],
  [undefined, null],
])('the value %p is the day %p, whatever stands behind it', (value, key) => {
  const date = toDate(value);
  expect(date && ymd(date.getFullYear(), date.getMonth(), date.getDate())).toBe(key);
  if (date) expect(date.getHours()).toBe(12);
});

// `birth` ends exactly at `now`, which already counts as over, so it opens at the years even with
// a date filled in. An empty field whose range starts later opens at the first open month, here
// August.
test.each([
  ['an empty field', null, always, { year: 2026, month: 5, step: 'day' }],
  ['a filled field', day('2027-01-05'), always, { year: 2027, month: 0, step: 'day' }],
  [
    'a season to come',
    null,
    { ...season, minimum: day('2026-08-01') },
    { year: 2026, month: 7, step: 'day' },
  ],
  ['no birth date yet', null, birth, { year: null, month: null, step: 'year' }],
  ['a birth date', day('1990-02-03'), birth, { year: 1990, month: 1, step: 'year' }],
])('the picker of %s opens where the rider looks first', (_, value, range, state) => {
  expect(openingAt(value, range, now)).toEqual(state);
});

// The season ends on 20 February 2027, so June is open in 2026 but dropped in 2027.
test('a year keeps the chosen month only where that month is open', () => {
  const june = { year: 2026, month: 5, step: 'year' } as const;
  expect(withYear(june, 2026, season)).toEqual({ year: 2026, month: 5, step: 'month' });
  expect(withYear(june, 2027, season)).toEqual({ year: 2027, month: null, step: 'month' });
});

// With 18:30 on the 14th as the minimum, the whole 14th is still open. A month counts as open if
// part of it is: May from the 10th, February up to the 20th.
test('days and months are open by the calendar, not by the time of day', () => {
  expect(dayOk({ ...always, minimum: now }, ymd(2026, 5, 14))).toBe(true);
  expect(dayOk({ ...always, minimum: now }, ymd(2026, 5, 13))).toBe(false);
  expect([3, 4, 11].map((month) => monthOk(season, 2026, month))).toEqual([false, true, true]);
  expect([0, 1, 2].map((month) => monthOk(season, 2027, month))).toEqual([true, true, false]);
  expect(monthOk(season, null, 5)).toBe(false);
  expect(neighbourMonth(2026, 0, -1)).toEqual({ year: 2025, month: 11 });
  expect(neighbourMonth(2026, 11, 1)).toEqual({ year: 2027, month: 0 });
});

// The last three numbers are the blanks before the 1st, the days and the cells. 6 + 28 = 34 is
// rounded up to 35, while 0 + 28 is already four full weeks.
test.each([
  ['February 2026 begins on a Sunday', 2026, 1, 6, 28, 35],
  ['June 2026 begins on a Monday', 2026, 5, 0, 30, 35],
  ['February 2027 fills four weeks', 2027, 1, 0, 28, 28],
])('%s', (_, year, month, before, days, cells) => {
  const made = monthCells(year, month);
  expect(made).toHaveLength(cells);
  expect(made.indexOf(1)).toBe(before);
  expect(made.filter(Boolean)).toHaveLength(days);
});

// 2018 is in row 2, so the list starts at row 0. 1850 is in no row, and the -1 of the search less
// 2 is raised to 0.
test('two rows of years stand above the year in question', () => {
  const rows = yearRows(birth);
  expect(rows[0]).toEqual([2026, 2025, 2024, 2023]);
  expect(rows.at(-1)!.at(-1)).toBe(1920);
  expect(rows[firstYearRow(rows, 1996) + 2]).toContain(1996);
  expect([2026, 2018, 1850].map((year) => firstYearRow(rows, year))).toEqual([0, 0, 0]);
});
