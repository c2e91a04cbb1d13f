import { wallToIso } from './editing/wallToIso';
import { swipedDay } from './swipedDay';
import { fmtRaceTime, fmtSec } from './times';

test.each([
  [null, '—', '—'],
  [NaN, '—', '—'],
  [0.4, '0:00', '0:00'],
  [59.5, '1:00', '1:00'],
  [3599.5, '1:00:00', '1:00:00'],
  [360_000, '100:00:00', '100:00:00'],
  [-3725, '0:00', '−1:02:05'],
])('%s seconds are the time %s, and the split %s', (seconds, time, split) => {
  expect([fmtRaceTime(seconds), fmtSec(seconds)]).toEqual([time, split]);
});

test.each([
  [' 10:30:15 ', new Date(2026, 5, 14, 10, 30, 15)],
  ['10:00:00', new Date(2026, 5, 15, 10)],
  ['7:05', new Date(2026, 5, 15, 7, 5)],
  ...['7:5', '10.30', '', '25:70', '24:00', '10:60', '10:30:60'].map((text): [string, null] => [text, null]),
])('after a start at ten, "%s" is %s', (text, moment) => {
  expect(wallToIso(text, new Date(2026, 5, 14, 10).toISOString())).toBe(moment?.toISOString() ?? null);
});

test.each([
  [1, -41, 0, 2],
  [3, 60, 0, 2],
  [1, -40, 0, null],
  [1, -60, 70, null],
  [2, -60, 0, null],
  [1, 60, 0, null],
])('on day %s a drag of %s by %s asks for day %s', (day, dx, dy, next) => {
  expect(swipedDay(day, dx, dy)).toBe(next);
});
