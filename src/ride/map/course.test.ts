/*
 * Checks when the shown course changes and which source sets it: the GPS, the track or neither.
 * The time is passed in as NOW, so the ages at the limit are exact.
 */
import { planeAround } from '@/geo/place';

import { applyDeg, type Course, courseWhileRecording } from './course';

// Turns are measured around the circle: from 359° to 2° is 3°, just enough, and to 1° only 2°.
test.each([
  [10, null, 10],
  [12, 10, 10],
  [13, 10, 13],
  [1, 359, 359],
  [2, 359, 2],
])('%s° after %s° shows as %s°', (value, last, shown) => expect(applyDeg(value, last)).toBe(shown));

const NOW = 100_000;
const plane = planeAround({ lat: 55, lng: 60 });
/**
 * The 39 points looked back on span 117 m at a step of 3, but 7.8 m at 0.2, short of the 8 m that
 * a bearing needs.
 */
const eastwards = (step: number) => Array.from({ length: 60 }, (_, i) => plane.from({ x: i * step, y: 0 }));
const north = (ago: number): Course => ({ bearing: 0, notedAt: NOW - ago });
const noted = (bearing: number): Course => ({ bearing, notedAt: NOW });

test.each([
  ['at speed the GPS holds over the track', north(9000), { speed: 5, heading: 200 }, 18, 3, noted(200)],
  ['the recorder knows a speed that the fix lacks', null, { speed: null, heading: 200 }, 12, 3, noted(200)],
  ['at a crawl without a heading the track tells', north(1000), { speed: 2.5, heading: -1 }, 9, 3, noted(90)],
  [
    'a fresh course of the GPS keeps the track out',
    north(3999),
    { speed: 2, heading: 10 },
    9,
    3,
    north(3999),
  ],
  ['a stale one does not', north(4000), { speed: 2, heading: 10 }, 9, 3, noted(90)],
  ['who stands keeps his course', north(9000), { speed: 2, heading: 250 }, 7, 3, north(9000)],
  ['a track that goes nowhere tells nothing', north(9000), { speed: 2 }, 9, 0.2, north(9000)],
])('%s', (_, before, fix, kmh, step, after) => {
  // In the second row 12 km/h / 3.6 = 3.3 m/s stands in for the missing speed and passes the limit
  // of 3. An age of 3999 ms is still fresh, 4000 is not.
  expect(courseWhileRecording(before, { fix, kmh, track: eastwards(step) }, NOW)).toEqual(after);
});
