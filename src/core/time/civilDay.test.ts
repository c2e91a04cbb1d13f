/*
 * Checks that a date gives its local day, while a text keeps the day written in it, whatever its
 * time says.
 */
import { fmtDateShort, toDateStr } from './civilDay';

test.each([
  [new Date(2026, 0, 5, 23, 59), '2026-01-05'],
  ['2026-06-14T21:00:00.000Z', '2026-06-14'],
  [new Date(NaN), ''],
  [null, ''],
])('%p is the day "%s"', (value, day) => expect(toDateStr(value)).toBe(day));

test.each([
  ['2026-06-14', 'вс, 14 июн'],
  ['2026-05-04T10:00:00Z', 'пн, 4 мая'],
  ['', ''],
])('the day "%s" reads "%s"', (day, text) => expect(fmtDateShort(day)).toBe(text));
