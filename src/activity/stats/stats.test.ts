/*
 * Checks a ride's figures, largely on made-up points with round distances and seconds, so that an
 * expected value can be reckoned by hand. `at` places one point, `steady` a row of them at 18
 * km/h, and `profileOf` keeps those with a height. `deriveStats` comes first for the charts,
 * splits, zones and pin, which read its `elevPts` or `hrPts`, while the coloured track starts from
 * the raw points.
 */
import { haversineM } from '@/geo/distance';
import { enduroRide } from '@/platform/location/enduroRide';
import { C } from '@/ui/theme';

import { type RidePoint } from '../records';
import { axisOf, BRK, WHOLE_RIDE } from './axis';
import { hrZoneTime } from './hrZones';
import { buildMarkers } from './markers';
import { buildElevChart, type ChartBand, paintChart, pointAtFrac } from './profile';
import { deriveStats, type HeightsBy } from './rideStats';
import { buildColoredRuns } from './runs';
import { ACCENT, GRADE_SCALE, HR_ZONES, NO_VALUE, OUT_OF_WINDOW, SPEED_SCALE, TECH_SCALE } from './scales';
import { kmSplits } from './splits';

// A hair more than a metre each, so that no rounding falls below a bound.
const DEGREES_A_METRE = 1.000001 / haversineM({ lat: 0, lng: 0 }, { lat: 1, lng: 0 });

/** A point so many metres to the north, at that second. */
const at = (metres: number, second: number, rest?: Partial<RidePoint>): RidePoint => ({
  lat: metres * DEGREES_A_METRE,
  lng: 0,
  t: new Date(second * 1000).toISOString(),
  ...rest,
});
/** 50 m every 10 s. */
const steady = (count: number, each: (i: number) => Partial<RidePoint> = () => ({ ele: 100 })) =>
  Array.from({ length: count }, (_, i) => at(i * 50, i * 10, each(i)));
const profileOf = (points: RidePoint[]) => deriveStats(points).elevPts;

test('a ride without points has no figures, lines or markers', () => {
  // Without samples the sums must be 0 and the extremes null, not NaN or a height read from
  // nowhere.
  const stats = deriveStats([]);
  expect(stats).toMatchObject({
    maxKmh: 0,
    gain: 0,
    loss: 0,
    haveEle: false,
    elevPts: { length: 0 },
    hrPts: { length: 0 },
    movingSec: 0,
    avgHr: null,
    maxHr: null,
    minEle: null,
    maxEle: null,
    maxSpdPt: null,
    maxElePt: null,
  });
  expect([buildElevChart(stats.elevPts), kmSplits(stats), buildMarkers([], stats, null)]).toEqual([
    null,
    null,
    [],
  ]);
});

// The second points sit on either side of a limit. 100 m in 180 s just reaches 2 km/h and counts,
// 95 m does not, and 181 s is too long at any speed. A climb of 2.9 m is dropped, one of 3 m
// counts. Only a lost position keeps its 600 s, though they exceed the longest step.
test.each<[string, RidePoint, object]>([
  ['a pause', at(1000, 600, { ele: 150, brk: 'pause' }), { d: 0, movingSec: 0, gain: 0 }],
  ['a lost position', at(1000, 600, { ele: 150, brk: 'lost' }), { d: 1000, movingSec: 600, gain: 50 }],
  ['three minutes at 2 km/h', at(100, 180, { ele: 102.9 }), { d: 100, movingSec: 180, gain: 0 }],
  ['a second longer', at(500, 181, { ele: 96 }), { d: 500, movingSec: 0, gain: 0 }],
  ['a crawl', at(95, 180, { ele: 103 }), { d: 95, movingSec: 0, gain: 3 }],
])('what %s adds', (_, second, added) => {
  const { elevPts, movingSec, gain } = deriveStats([at(0, 0, { ele: 100 }), second]);
  expect({ d: Math.round(elevPts.d[1]!), movingSec, gain }).toEqual(added);
});

describe('an hour in the hills, a point a second', () => {
  const ride = enduroRide('hills');
  /** Around a second the noise of the single heights cancels out. */
  const ground = ride.map((_, i) => {
    // Up to 21 points, ten on either side, and fewer at the ends of the ride.
    const around = ride.slice(Math.max(0, i - 10), i + 11);
    return around.reduce((sum, { ele }) => sum + ele!, 0) / around.length;
  });
  // The yardstick: every rise of the smoothed ground, with no least change. The first point is
  // compared with itself and adds nothing.
  const climb = ground.reduce((sum, ele, i) => sum + Math.max(0, ele - ground[Math.max(0, i - 1)]!), 0);

  // The watch gets the smoothed ground with up to half a metre of noise and counts from 3 m. The
  // app gets the raw heights and counts from 12 m, which swallows more small climbs, hence the
  // wider tolerance.
  test.each<[string, HeightsBy, (i: number) => number, number]>([
    ['a watch', { source: 'WATCH', eleSource: 'watch' }, (i) => ground[i]! + Math.sin(i * i) / 2, 1 / 6],
    // As the ride screen counts: low rather than made of noise.
    ['the app', { source: 'APP' }, (i) => ride[i]!.ele!, 1 / 4],
  ])('climbs and descends as the ground does, by %s', (_, by, eleAt, off) => {
    // `at` serves only for the time and height here, as the ride's own position replaces its
    // place.
    const points = ride.map(({ lat, lng }, i) => ({ ...at(0, i, { ele: eleAt(i) }), lat, lng }));
    const stats = deriveStats(points, by);
    // Holds only while climbs across a kilometre's border are counted once, in one of the two
    // splits.
    const bySplits = kmSplits(stats)!.reduce((sum, { gain }) => sum + gain, 0);
    for (const metres of [stats.gain, stats.loss, bySplits]) {
      expect(Math.abs(metres / climb - 1)).toBeLessThan(off); // the lap closes: as far down as up
    }
  });
});

test('metres whose seconds do not count, and those of a stray fix, are no metres in motion', () => {
  // The two steps of 200 m in 100 s count, the one of 2400 s between them does not.
  const sparse = [at(0, 0), at(200, 100), at(5000, 2500), at(5200, 2600)];
  // Out and back take a second each. Both seconds count as motion, which makes 202, but at such a
  // speed the metres are left out and stay at 400.
  const stray = [at(900_000, 2601), at(5200, 2602)];
  expect(deriveStats([...sparse, ...stray])).toMatchObject({
    movingSec: 202,
    movingM: expect.closeTo(400, 0),
  });
});

test('a break on a point without a height passes to the next one that has it, and a pause wins', () => {
  const breaks = { 0: 'lost', 1: 'pause', 2: 'lost', 4: 'lost' } as Record<number, RidePoint['brk']>;
  const points = steady(5, (i) => ({ brk: breaks[i], ele: i === 1 || i === 2 ? null : 100 }));
  // Points 1 and 2 have no height, so point 3 takes over a pause and a lost position and keeps the
  // pause. The first point has no step before it, so its break becomes 0.
  expect([...profileOf(points).brk]).toEqual([0, BRK.pause, BRK.lost]);
  // The 50 m of the pause add nothing, which puts point 3 at 100 m instead of 150.
  expect(Array.from(profileOf(points).d, Math.round)).toEqual([0, 100, 150]);
});

test('times read as dates do, in any form and across minutes', () => {
  const times = [
    ...['2026-05-09T10:42:07.250Z', '2026-05-09T10:42:59.999Z', '2026-05-09T10:43:00.001Z'],
    ...['2026-05-09T10:43:05Z', '2026-05-09T10:43:06.000+05:00', '2026-05-10T10:43:07.000Z'],
    ...['2026-05-10T10:43:61.000Z', '2026-05-10T10:43:0x.000Z', '2026-13-10T10:43:07.000Z', 'вчера'],
  ];
  // `toEqual` holds NaN equal to NaN, so the malformed texts at the end must fail just as they do
  // in `Date.parse`.
  expect([...axisOf(times.map((t) => at(0, 0, { t }))).ts]).toEqual(times.map(Date.parse));
});

test('the top speed is a recorded one where there are five, else that of two steps', () => {
  const recorded = [
    { speedKmh: 30 },
    { spd: 20, speedKmh: 5 },
    { speedKmh: 210 },
    { speedKmh: 0 },
    { spd: 1 },
  ];
  // `spd` is in metres a second and goes before `speedKmh`: 20 makes 72. The 210 is too fast to be
  // the top, yet it counts among the five samples, as the 0 does.
  expect(deriveStats(steady(5, (i) => recorded[i]!)).maxKmh).toBe(72);
  // With four samples the recorded speeds are passed over, and 50 m in 10 s makes 18.
  expect(deriveStats(steady(4, (i) => recorded[i]!)).maxKmh).toBe(18);
  // The last step, 700 m in 10 s, is a leap of 252 km/h and is thrown out. The first two together
  // make 300 m in 20 s, so 54, where the second alone would give 72.
  expect(deriveStats([at(0, 0), at(100, 10), at(300, 20), at(1000, 30)]).maxKmh).toBe(54);
});

test('neither the noise of single seconds nor a stray position sets a top speed', () => {
  const noise = [0, 2, -1, 1, -2, 3, -3];
  const seconds = Array.from({ length: 300 }, (_, i) => at(i * 13 + noise[i % 7]!, i)); // at 47 km/h
  // From noise -2 to 3 a single second covers 18 m, or 65 km/h. Spread over eight seconds, those 5
  // m add little more than 2 km/h.
  expect(deriveStats(seconds).maxKmh).toBeLessThan(52);
  // About 100 m out and 80 m back, a second each: both are leaps, and the reckoning starts afresh
  // after them.
  seconds[150] = at(150 * 13 + 90, 150);
  expect(deriveStats(seconds).maxKmh).toBeLessThan(52);
});

test('a pulse needs five believable samples, and its zones a minute', () => {
  const withRates = (...rates: number[]) => deriveStats(steady(rates.length, (i) => ({ hr: rates[i] })));
  // 30 and 240 lie just outside the believable range, which leaves four samples, one too few.
  expect(withRates(30, 31, 100, 120, 239, 240)).toMatchObject({ avgHr: null, maxHr: null });
  expect(withRates(31, 100, 110, 120, 239)).toMatchObject({ avgHr: 120, maxHr: 239 });
  const { hrPts } = withRates(100, 119, 120, 120, 140, 160, 190);
  // The first sample ends no step. Of 200, 119 is 59.5 % and stays in the lowest zone, while 120,
  // 140 and 160 lie on a bound and go to the zone above. Six steps of 10 s just fill the minute;
  // one sample fewer gives null.
  expect(hrZoneTime(hrPts, 200)).toEqual({ secs: [10, 20, 10, 20], total: 60 });
  expect([hrZoneTime(withRates(119, 120, 120, 140, 160, 190).hrPts, 200), hrZoneTime(hrPts, null)]).toEqual([
    null,
    null,
  ]);
});

describe('the coloured track', () => {
  type Colouring = Parameters<typeof buildColoredRuns>[0];
  // A null result turns into undefined here through the optional call.
  const lines = (pts: RidePoint[], how: Partial<Colouring>) =>
    buildColoredRuns({ pts, trackMode: null, hrMax: 200, mapWin: WHOLE_RIDE, techByKm: null, ...how })?.map(
      ({ id, color, points }) => [id, color, points!.length],
    );

  // 8 km/h and 120 of 200 beats lie on a bound and take the lower colour. Without recorded speeds
  // the steps give 18 km/h, and 5 m down in 50 m is -10 %. A technicality of 0 is a value, not a
  // missing one.
  test.each<[Colouring['trackMode'], (i: number) => Partial<RidePoint>, string]>([
    ['speed', () => ({ speedKmh: 8 }), SPEED_SCALE[0]!.color],
    ['speed', () => ({}), SPEED_SCALE[1]!.color],
    ['grade', (i) => ({ ele: -5 * i }), GRADE_SCALE[1]!.color],
    ['hr', () => ({ hr: 120 }), HR_ZONES[0]!.color],
    ['hr', () => ({}), NO_VALUE],
    ['tech', () => ({}), TECH_SCALE[0]!.color],
  ])('by %s, runs of one colour make one line', (trackMode, each, color) => {
    expect(lines(steady(6, each), { trackMode, techByKm: { 1: 0 } })).toEqual([['seg0', color, 6]]);
  });

  test('a run closes at 40 m', () => {
    // Point 4 lies at 40 m and closes the slow run. It also opens the fast one, so ten points make
    // lines of 5 and 6.
    const pts = Array.from({ length: 10 }, (_, i) => at(i * 10, i, { speedKmh: i <= 4 ? 5 : 60 }));
    expect(lines(pts, { trackMode: 'speed' })).toEqual([
      ['seg0', SPEED_SCALE[0]!.color, 5],
      ['seg1', C.red, 6],
    ]);
  });

  test('breaks end a line, a lost position is bridged, and a zoomed window greys the rest', () => {
    const pts = steady(12, (i) => ({ brk: i === 4 ? 'lost' : i === 9 ? 'pause' : null }));
    expect(lines(pts, {})).toBeUndefined();
    // The pause adds no metres, so the ride is 500 m long and the window runs from 100 to 250 m. A
    // run is judged by its middle: that from 200 to 250 m is inside, the next one outside. Ids
    // number all lines together, gaps included.
    expect(lines(pts, { mapWin: { from: 0.2, to: 0.5 } })).toEqual([
      ['seg0', OUT_OF_WINDOW, 3],
      ['seg1', ACCENT, 2],
      ['gap2', ACCENT, 2],
      ['seg3', ACCENT, 2],
      ['seg4', OUT_OF_WINDOW, 4],
      ['seg5', OUT_OF_WINDOW, 3],
    ]);
  });
});

test('the outline spans its box, and a long one is thinned', () => {
  // The margin of 6 puts the lowest height at 78 and the highest at 6. The last point is always
  // added, so here it appears twice.
  expect(buildElevChart(profileOf([at(0, 0, { ele: 100 }), at(1000, 60, { ele: 150 })]))).toMatchObject({
    line: 'M0.0,78.0 L308.0,6.0 L308.0,6.0',
    area: 'M0.0,78.0 L308.0,6.0 L308.0,6.0 L308,84 L0,84 Z',
  });
  // Every tenth point makes 120 corners, and the last point one more.
  expect(buildElevChart(profileOf(steady(1200)))!.line.split(' ')).toHaveLength(121);
});

test('the bands change colour with the smoothed value, and share a step', () => {
  const points = profileOf(steady(8, (i) => ({ ele: 100, speedKmh: i < 6 ? 5 : 15 })));
  const chart = buildElevChart(points);
  // Around point 4 the mean is 7 km/h, around point 5 it is 9, so the colour changes at x = 220.
  // The second band starts a point earlier, at 176.
  expect(paintChart(chart, points, 'speed', null, null)).toEqual([
    {
      color: SPEED_SCALE[0]!.color,
      d: 'M0.0,78.0 L44.0,78.0 L88.0,78.0 L132.0,78.0 L176.0,78.0 L220.0,78.0 L220.0,84 L0.0,84 Z',
    },
    {
      color: SPEED_SCALE[1]!.color,
      d: 'M176.0,78.0 L220.0,78.0 L264.0,78.0 L308.0,78.0 L308.0,84 L176.0,84 Z',
    },
  ]);
  expect(paintChart(chart, points, 'hr', null, null)).toBeNull();
});

/** Of all bands together: what is over the chart's own width has two colours. */
const widthOf = (bands: ChartBand[]) =>
  bands
    .flatMap(({ d }) => d.split('Z'))
    .map((part) => (part.match(/[\d.]+(?=,)/g) ?? [0]).map(Number))
    .reduce((sum, xs) => sum + Math.max(...xs) - Math.min(...xs), 0);

test('a day of changing speeds takes one path a colour, with no more corners than the chart has columns', () => {
  // The speed swings between 2 and 58 km/h about every 19 points, while a column holds some 47, so
  // colours change within a column.
  const points = profileOf(steady(14_400, (i) => ({ ele: 100, speedKmh: 30 + 28 * Math.sin(i / 3) })));
  const bands = paintChart(buildElevChart(points), points, 'speed', null, null)!;
  expect(bands.map(({ color }) => color).sort()).toEqual(SPEED_SCALE.map(({ color }) => color).sort());
  expect(bands.flatMap(({ d }) => d.match(/[ML]/g)).length).toBeLessThan(308 * 5);
  expect(widthOf(bands)).toBeLessThan(308 * 1.2); // no colour lies over another
});

test('where points lie close together and then far apart, a colour ends with its points', () => {
  // Three within 4 m, then a gap of 200 m; the speed changes with every second group.
  const points = Array.from({ length: 450 }, (_, i) =>
    at(Math.floor(i / 3) * 204 + (i % 3) * 2, i * 10, { ele: 100, speedKmh: i % 12 < 6 ? 5 : 45 }),
  );
  // The ride is about 30.4 km, so a column covers 99 m and a gap about two columns. If two colours
  // shared whole gaps, the widths would add up to far more.
  const profile = profileOf(points);
  expect(widthOf(paintChart(buildElevChart(profile), profile, 'speed', null, null)!)).toBeLessThan(308 * 1.3);
});

test('the pin snaps to the nearest point, and shows no impossible speed', () => {
  const points = steady(5, (i) => ({ ele: 100 + i, hr: i * 40, speedKmh: i === 4 ? 130 : null }));
  const stats = deriveStats(points);
  const pinAt = (frac: number) => pointAtFrac(stats.elevPts, buildElevChart(stats.elevPts), frac)!;
  // Fractions outside 0 to 1 are clamped. The first point has no step to take a speed from, and
  // its pulse of 0 becomes null.
  expect(pinAt(-1)).toMatchObject({ frac: 0, hr: null, v: null });
  // 0.7 of 200 m is 140 m, nearest to the point at 150 m.
  expect(pinAt(0.7)).toMatchObject({ frac: expect.closeTo(0.75), v: expect.closeTo(18) });
  expect(pinAt(2)).toMatchObject({ frac: 1, v: null });
  expect(buildMarkers(points, stats, pinAt(0.5)).map(({ name }) => name)).toEqual([
    ...['Старт', 'Финиш', 'Макс. скорость 18 км/ч', 'Высшая точка 104 м', '102 м · 0.1 км · ♥ 80'],
  ]);
});

test('splits leave out the pauses, count the stops, and skip a kilometre with too few points', () => {
  const height = (ele: number, brk?: RidePoint['brk']) => ({ ele, brk, hr: 150 });
  const points = [
    ...[at(0, 0, height(0)), at(400, 60, height(10)), at(400, 150, height(10))],
    ...[at(400, 750, height(50, 'pause')), at(900, 810, height(55)), at(1500, 900, height(55))],
    ...[at(2000, 960, height(55)), at(2100, 970, height(55)), at(2200, 980, height(55))],
  ];
  // The first kilometre takes 810 s less the pause of 600, and its climb is 10 + 5 m, without the
  // 40 m gained during the pause. The second has a single point and is skipped. The third covers
  // 200 m in 20 s.
  expect(kmSplits(deriveStats(points))).toMatchObject([
    { km: 1, sec: 210, gain: 15, stop: 90, hr: 150 },
    { km: 3, sec: 20, kmh: expect.closeTo(36), gain: 0, stop: 0 },
  ]);
  // 29 steps of 50 m make 1450 m, just short of the least ride.
  expect(kmSplits(deriveStats(steady(30)))).toBeNull();
});
