/*
 * Checks which fixes TrackPointFilter believes and what it makes of their speed, height and
 * position. The filter remembers the fixes it took, so most tests first give it one and then judge
 * the next against it. Places are metres north of a start, which makes the implied speeds easy to
 * work out by hand.
 */
import { haversineM } from '@/geo/distance';

import { type RawFix, TrackPointFilter } from './gpsFilters';

const METRE = 1 / 111_194.93; // degrees of latitude
const T0 = 1_750_000_000_000;

/** A fix so many metres north of the start and so many seconds after it. */
const fix = (metres: number, seconds: number, coords: Partial<RawFix['coords']> = {}): RawFix => ({
  coords: { latitude: 55 + metres * METRE, longitude: 60, accuracy: 5, ...coords },
  timestamp: T0 + seconds * 1000,
});
/**
 * The fix arrives the moment it is made. The row without a position has no timestamp either, but
 * is refused before any time is needed.
 */
const process = (filter: TrackPointFilter, next: RawFix) => filter.process(next, next.timestamp!);

test('the distance follows the ground', () => {
  expect(haversineM({ lat: 0, lng: 0 }, { lat: 0, lng: 1 })).toBeCloseTo(111_194.93, 2);
  expect(haversineM({ lat: 55, lng: 60 }, { lat: 55, lng: 60 })).toBe(0);
});

test.each<[string, RawFix, boolean]>([
  ['without a position', {}, false],
  ['at exactly 0, 0', fix(0, 0, { latitude: 0, longitude: 0 }), false],
  ['beside 0, 0', fix(0, 0, { latitude: 0, longitude: 0.000001 }), true],
  ['at 144 km/h', fix(0, 0, { speed: 40 }), false],
  ['known to 101 m', fix(0, 0, { accuracy: 101 }), false],
  ['known to 101 m by the other name', fix(0, 0, { accuracy: null, horizontalAccuracy: 101 }), false],
  ['with an accuracy of 0', fix(0, 0, { accuracy: 0 }), true],
])('a first fix %s: kept is %s', (_, first, kept) => {
  expect(process(new TrackPointFilter(), first) !== null).toBe(kept);
});

// The first fix sets a speed of 8 km/h, so for 12 s accuracy must be within 40 m. A reported speed
// is believed up to twice the implied one plus 6: where 10 km/h are ridden up to 26, so 20 stays
// and 50 becomes 10.
test.each<[string, RawFix, object | null]>([
  ['the same moment', fix(1, 0), null],
  ['300 m in 5 s', fix(300, 5), null],
  ['300 m in 11 s: smoothing starts anew', fix(300, 11), { lat: 55.002698 }],
  ['100 m in 2 s', fix(100, 2), null],
  ['50 km/h reported where 10 are ridden', fix(10 / 3.6, 1, { speed: 50 / 3.6 }), { speedKmh: 10 }],
  ['20 km/h reported where 10 are ridden', fix(10 / 3.6, 1, { speed: 20 / 3.6 }), { speedKmh: 20 }],
  ['no height, for which Android says 0', fix(10, 2, { altitude: 0 }), { alt: null }],
  ['no speed reported', fix(10, 2, { speed: -1 }), { speedKmh: 18 }],
  ['45 m of accuracy while creeping', fix(11, 5, { speed: 8 / 3.6, accuracy: 45 }), null],
  ['the same after 13 s', fix(29, 13, { speed: 8 / 3.6, accuracy: 45 }), { speedKmh: 8, acc: 45 }],
])('after a fix at 8 km/h, %s', (_, next, expected) => {
  const filter = new TrackPointFilter();
  process(filter, fix(0, 0, { speed: 8 / 3.6 }));
  const seen = filter.lastSeen;
  const kept = process(filter, next);
  // A refused fix must leave `lastSeen` alone, or the next one would be measured against a
  // mistake.
  if (expected) expect(kept?.pt).toMatchObject(expected);
  else expect([kept, filter.lastSeen]).toEqual([null, seen]);
});

// Less than 5 m from the last place that was not still counts as standing. The step from 4.5 to 6
// m is short, but 6 m from the start is movement.
test('a rider who stands is measured against where they stopped', () => {
  const filter = new TrackPointFilter();
  const still = [0, 4, 4.5, 6].map((metres, i) => process(filter, fix(metres, i * 2))!.still);
  expect(still).toEqual([false, true, true, false]);
});

test('a clock set back by an hour costs no fixes; an old fix that comes late is still refused', () => {
  const filter = new TrackPointFilter();
  process(filter, fix(0, 3600));
  expect(process(filter, fix(10, 2))).not.toBeNull();
  expect(process(filter, fix(20, 4))).not.toBeNull();
  // Made at second 3 and heard at 5, after the fix of second 4. That one is not in the future, so
  // no clock change excuses the step back.
  expect(filter.process(fix(15, 3), T0 + 5000)).toBeNull();
});
