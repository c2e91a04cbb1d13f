/*
 * Feeds imagined rides into takeFix and checks the time, distance, climb, pauses and breaks they
 * leave in a LiveState. Moments count from NOON, and a fix's own time is given apart from the
 * phone's clock, so a late fix is an old timestamp handed over with a later clock. The calls
 * change the state in place, so their order is the story of the ride. Many of the sums rest on one
 * rule: of a rest, the first 90 seconds count as riding.
 */
import { type Fix } from '@/platform/location/location.types';

import { takeFix } from './fixes';
import { autoPause, pause, resume } from './pause';
import { buildLiveState, type LiveState, movingMs } from './state';
import { fixAt, NOON } from './testing/testPhone';

const begin = (): LiveState =>
  buildLiveState({ id: 'a', eventId: null, transmit: true, foregroundOnly: false, scrBaseMin: 0 }, NOON);

const take = (live: LiveState, second: number, change: Partial<Fix['coords']> = {}) =>
  takeFix(live, fixAt(second, change), NOON + second * 1000);
/**
 * `to` is left out: rideOn(live, 0, 10) gives its last fix at second 9, hence the 9 in the sums
 * below.
 */
const rideOn = (live: LiveState, from: number, to: number) => {
  for (let second = from; second < to; second++) take(live, second);
};
const stand = (live: LiveState, from: number, to: number, latitude: number) => {
  for (let second = from; second < to; second++) take(live, second, { latitude, speed: 0 });
};

test('a minute at 36 km/h is sixty points, and nearly their 590 m', () => {
  const live = begin();
  rideOn(live, 0, 60);
  expect(live.fullTrack).toHaveLength(60);
  expect(live.distM).toBeGreaterThan(560); // smoothing lags behind the rider
  expect(live.distM).toBeLessThan(591);
  expect(live).toMatchObject({ curKmh: 36, maxKmh: 36, lastAcc: 5 });
  // The first value passes through the smoothing unchanged, so here `lat` equals `rlat` and `lng`
  // equals `rlng`.
  expect(live.fullTrack[0]).toEqual({
    lat: 55,
    lng: 60.1,
    t: new Date(NOON).toISOString(),
    ele: 320,
    rlat: 55,
    rlng: 60.1,
    acc: 5,
    speedKmh: 36,
    heading: 0,
  });
});

// With an accuracy of 5 m a change counts from max(12, 3 × 5) = 15 m, measured from the last
// height that counted. On the slope 330 is only 10 above 320, so the reference stays and 350 adds
// the whole 30.
test.each([
  ['a slope of 30 m', [320, 330, 350], { gainM: 30, lossM: 0 }],
  ['noise below 15 m', [320, 330, 318, 331, 320], { gainM: 0, lossM: 0 }],
  ['a hill', [320, 350, 320], { gainM: 30, lossM: 30 }],
])('%s', (_, altitudes, expected) => {
  const live = begin();
  altitudes.forEach((altitude, second) => take(live, second, { altitude }));
  expect(live).toMatchObject(expected);
});

test('ninety seconds of standing count as riding, then the recording pauses until the rider moves', () => {
  const live = begin();
  rideOn(live, 0, 10);
  stand(live, 10, 210, fixAt(9).coords.latitude);
  expect(live).toMatchObject({ paused: true, pauseSource: 'auto' });
  // The last move was at second 9, and 90 s of standing are added to it.
  expect(movingMs(live, NOON + 210_000)).toBe(99_000);
  const points = live.fullTrack.length;

  const ridden = live.distM;
  // Two seconds' ride from where the rider stood, enough to count as moving. The new point carries
  // the break, so the hop to it adds no distance.
  take(live, 210, { latitude: fixAt(11).coords.latitude });
  expect(live.paused).toBe(false);
  expect(live.fullTrack).toHaveLength(points + 1);
  expect(live.fullTrack.at(-1)).toMatchObject({ brk: 'pause' });
  expect(live.distM).toBe(ridden);
  expect(movingMs(live, NOON + 220_000)).toBe(109_000);
});

// Each row goes on from a ride whose last fix was at second 9, and is judged at second 1019. What
// matters is when the fixes were made, not when they arrived.
test.each<[string, (live: LiveState) => void, number]>([
  ['a sleeping app', (live) => rideOn(live, 1009, 1020), 9 + 90 + 10],
  [
    'a sleeping app, when the rider stands by then',
    (live) => stand(live, 1009, 1020, fixAt(9).coords.latitude),
    9 + 90,
  ],
  ['a sleeping app that has not woken yet', () => {}, 9 + 90],
  ['a pause pressed at its end', (live) => pause(live, 'manual', null, NOON + 1_000_000), 9 + 90],
  [
    'none: the fixes only came late, all at once',
    (live) => {
      for (let second = 10; second < 1020; second++) takeFix(live, fixAt(second), NOON + 1_019_000);
    },
    1019,
  ],
  [
    'none: they came late, and began with a slow stretch',
    (live) => {
      const arrive = (second: number, latitude = fixAt(second).coords.latitude) =>
        takeFix(live, fixAt(second, { latitude }), NOON + 1_019_000);
      for (let second = 10; second < 20; second++) arrive(second, fixAt(9).coords.latitude);
      // The filter refuses seconds 20 to 22 as jumps from the place of second 9: 110 m in one
      // second would be 396 km/h. Second 23 is taken, as 140 m in 4 s are 126 km/h.
      for (let second = 20; second < 1020; second++) arrive(second);
    },
    1019,
  ],
  [
    'none, but a rest of ten minutes: they came late',
    (live) => {
      // Seconds 100 to 699 stay at the place of second 99, and 700 is the first to move on. Of
      // these 601 s of rest 90 count, so 511 are taken off.
      const latitudeAt = (second: number) => fixAt(second < 100 ? second : Math.max(99, second - 600));
      for (let second = 10; second < 1020; second++) {
        const { latitude } = latitudeAt(second).coords;
        takeFix(live, fixAt(second, { latitude }), NOON + 1_019_000);
      }
    },
    1019 - (700 - 99 - 90),
  ],
  [
    'none, but a rest that goes on: they came late',
    (live) => {
      const { latitude } = fixAt(99).coords;
      for (let second = 10; second < 100; second++) takeFix(live, fixAt(second), NOON + 800_000);
      for (let second = 100; second < 800; second++)
        takeFix(live, fixAt(second, { latitude }), NOON + 800_000);
      stand(live, 800, 1020, latitude);
    },
    99 + 90,
  ],
  [
    'none: they came late, after the screen had asked',
    (live) => {
      // The pause found here is premature: the fixes that follow show that the rider was moving,
      // and it must be undone in full.
      autoPause(live, NOON + 1_018_000);
      for (let second = 10; second < 1020; second++) takeFix(live, fixAt(second), NOON + 1_019_000);
    },
    1019,
  ],
])('of a gap without fixes only 90 s count as riding: %s', (_, goOn, seconds) => {
  const live = begin();
  rideOn(live, 0, 10);
  goOn(live);
  expect(movingMs(live, NOON + 1_019_000)).toBe(seconds * 1000);
  expect(live.fullTrack.filter(({ brk }) => brk)).toEqual([]);
});

test('before its first fix a ride does not pause by itself: they may only be late', () => {
  const live = begin();
  expect(autoPause(live, NOON + 500_000)).toBe(false);
  for (let second = 1; second < 600; second++) takeFix(live, fixAt(second), NOON + 600_000);
  expect(movingMs(live, NOON + 600_000)).toBe(600_000);
});

test('a rest of ten minutes is a pause, also when its fixes come late and the screen asks in between', () => {
  const live = begin();
  rideOn(live, 0, 10);
  const end = NOON + 1_019_000;
  for (let second = 10; second < 1020; second++) {
    const { latitude } = fixAt(Math.max(9, second - 600)).coords;
    // Asks before the fix is taken, so the pause can be found while most of the ride is still to
    // arrive.
    if (second % 50 === 0) autoPause(live, end);
    takeFix(live, fixAt(second, { latitude }), end);
  }
  // The rest lasts from second 9 to 610, the first move. Less the 90 s that count, 511 s are lost
  // and 508 remain.
  expect(movingMs(live, end)).toBe((1019 - (610 - 9 - 90)) * 1000);
  expect(live.fullTrack.flatMap(({ brk }) => brk ?? [])).toEqual(['pause']);
});

describe('a pause that the rider has forgotten', () => {
  let live: LiveState;
  beforeEach(() => {
    live = begin();
    const last = take(live, 0);
    pause(live, 'manual', typeof last === 'object' ? last.lastFix : null, NOON + 1000);
  });

  test('ends as of the first of two fixes far from its place', () => {
    take(live, 30, { latitude: 55.002, speed: 0 });
    expect(live.paused).toBe(true);
    // The two fixes lie about 222 m and 333 m north. The pause began at second 1 and ends at 30,
    // not at 60 when it was found out: 29 s.
    expect(take(live, 60, { latitude: 55.003, speed: 0 })).toMatchObject({ resumed: { from: 'manual' } });
    expect(live.pausedMs).toBe(29_000);
  });

  test('ends as of the beginning of half a minute of riding', () => {
    // Around the place of the pause, never far from it: thirty metres, at 29 km/h.
    for (let second = 20; live.paused && second < 90; second++) {
      // An angle in radians: 8 m/s on a circle with a radius of 30 m. The divisors below turn
      // those 30 m into degrees of latitude and, at 55° north, of longitude.
      const turn = (second * 8) / 30;
      const latitude = 55 + Math.sin(turn) / 3711;
      const longitude = 60.1 + Math.cos(turn) / 2128;
      take(live, second, { latitude, longitude, speed: 8 });
    }
    expect(live.paused).toBe(false);
    expect(live.pausedMs).toBe(19_000);
  });

  // Each fix is its second, its degrees north and its accuracy; 0.002 degrees are about 222 m. An
  // accuracy of 35 m passes the filter, whose strictest limit is 40 m, so it is the pause itself
  // that must hold out.
  test.each([
    ['one far fix', [[30, 0.002, 5]]],
    ['two that are not exact', [[30, 0.002, 35], [40, 0.002, 35]]], // prettier-ignore
    ['two more than a minute apart', [[30, 0.002, 5], [95, 0.002, 5]]], // prettier-ignore
  ])('goes on after %s', (_, fixes) => {
    for (const [second, north, accuracy] of fixes as [number, number, number][]) {
      take(live, second, { latitude: 55 + north, accuracy, speed: 0 });
    }
    expect(live.paused).toBe(true);
  });
});

test.each([
  ['30 s', 30, 0, undefined],
  ['61 s', 61, 0, 'lost'],
  ['61 s and 12 km', 61, 0.11, 'lost'],
])('the first point after a restart and a gap of %s', (_, gap, north, brk) => {
  const live = begin();
  rideOn(live, 0, 10);
  const before = live.distM;
  // Stands for the restart: without this moment no gap would be marked as lost, however long. The
  // gap must exceed 60 s, and a lost hop still counts as distance below 10 km.
  live.lostCheckTs = NOON + 9000;
  const latitude = fixAt(9 + gap).coords.latitude + north;
  take(live, 9 + gap, { latitude });
  expect(live.fullTrack.at(-1)!.brk).toBe(brk);
  // Over ten kilometres nobody knows the way.
  expect(live.distM > before).toBe(north === 0);
});

test('the ride ends with its day when the phone’s clock and the fix both say so', () => {
  const live = begin();
  rideOn(live, 0, 3);
  const { dayEndTs } = live;
  // takeFix goes by the earlier of the two times, so one clock that has run ahead cannot end the
  // ride.
  expect(takeFix(live, fixAt(3), dayEndTs)).not.toBe('dayEnd');
  expect(takeFix(live, { ...fixAt(4), timestamp: dayEndTs }, NOON + 4000)).not.toBe('dayEnd');
  const points = live.fullTrack.length;
  expect(takeFix(live, { ...fixAt(5), timestamp: dayEndTs + 1000 }, dayEndTs + 1000)).toBe('dayEnd');
  expect(live.fullTrack).toHaveLength(points);
});

test('over the border of a time zone to the west the day of a ride is longer', () => {
  const live = begin();
  // The stored end now lies before both fixes below, yet only the second may end the ride.
  live.dayEndTs -= 2 * 3_600_000; // the midnight of the zone in which it began
  const [before, midnight] = [10.5, 12].map((hours) => hours * 3600) as [number, number];
  expect(takeFix(live, fixAt(before), NOON + before * 1000)).not.toBe('dayEnd');
  expect(takeFix(live, fixAt(midnight), NOON + midnight * 1000)).toBe('dayEnd');
});

test('a clock set back by an hour costs no time in motion, also when the fixes carry its time', () => {
  const live = begin();
  rideOn(live, 0, 100);
  // At second 100 the fix is 3599 s older than the last one heard (-3500 against 99), and the
  // times of the recording are moved by as much. Seconds 99 and 100 fall together, leaving 99 + 99
  // = 198 s.
  for (let second = 100; second < 200; second++) {
    const now = NOON + (second - 3600) * 1000;
    takeFix(live, { ...fixAt(second), timestamp: now }, now);
  }
  expect(live.fullTrack).toHaveLength(200);
  expect(movingMs(live, NOON + (199 - 3600) * 1000)).toBe(198_000); // the second of the change is lost
});

test('a recording that is full still knows where the rider is', () => {
  const live = begin();
  take(live, 0);
  // At the limit no point is kept, and the distance stops growing with it; only the last fix is
  // still reported.
  live.fullTrack = Array.from({ length: 100_000 }, () => live.fullTrack[0]!);
  expect(take(live, 1)).toMatchObject({ lastFix: { speed: 10 } });
  expect(live.fullTrack).toHaveLength(100_000);
  expect(live.distM).toBe(0);
});

// The pause begins at second 10 and the clock stands at 60. An end outside these bounds is brought
// back to the nearer one, and an unknown end counts as now.
test.each([
  ['within the pause', 40_000, 30_000],
  ['before it began', 5000, 0],
  ['in the future', 90_000, 50_000],
  ['unknown', NaN, 50_000],
])('a pause ended %s', (_, end, pausedMs) => {
  const live = begin();
  pause(live, 'manual', null, NOON + 10_000);
  resume(live, NOON + end, NOON + 60_000);
  expect(live.pausedMs).toBe(pausedMs);
});
