/*
 * Pins down the exact texts of durations, paces and moments, also for missing, negative and
 * unreadable values.
 */
import { fmtDateTime, fmtDur, paceStr } from './rideFormat';

test.each([
  [undefined, '0:00'],
  [NaN, '0:00'],
  [-5, '0:00'],
  [59.9, '0:59'],
  [3599, '59:59'],
  [3600, '1:00:00'],
  [90_061, '25:01:01'],
])('%s seconds read "%s"', (seconds, text) => {
  expect(fmtDur(seconds)).toBe(text);
});

// 359.6 s are rounded to 360 before the split into minutes, which gives 6:00 and not 5:60.
test.each([
  [300, 1000, '5:00'],
  [359.6, 1000, '6:00'],
  [7200, 1000, '120:00'],
  [3, 49, '—'],
  [0, 5000, '—'],
  [300, null, '—'],
])('%s s over %s m are a pace of %s', (seconds, metres, text) => {
  expect(paceStr(seconds, metres)).toBe(text);
});

test.each([
  [new Date(2026, 4, 5, 9, 5), '5 мая 2026 г., 09:05'],
  [new Date(2026, 11, 31, 23, 0).getTime(), '31 декабря 2026 г., 23:00'],
  [0, ''],
  ['', ''],
  [null, ''],
  ['вчера', ''],
])('the moment %s reads "%s"', (value, text) => {
  expect(fmtDateTime(value)).toBe(text);
});
