/*
 * Drives guides over made-up routes laid out in metres and checks their answers fix by fix; the
 * last tests put questions to the projection, the passed ranges and the slices directly. A guide
 * keeps its state between calls, so the order of fixes within a test matters.
 */
import { createGuide, passedRanges, type RouteGuide } from './follow';
import { buildRoute, project, type RoutePoint, sliceRoute } from './route';

// Places in metres east and north of a clearing in the woods.
const K = Math.cos((56 * Math.PI) / 180);
/**
 * The inverse of the scale in `buildRoute`, whose cosine comes from the first usable point. That
 * point lies at north 0 in these routes.
 */
const place = (east: number, north = 0) => ({ lat: 56 + north / 111_320, lng: 60 + east / (111_320 * K) });

const straight = (length: number) => createGuide([place(0), place(length)])!;
/** 2 km round, from the start east, north, west and back south. Its ends lie 100 m apart. */
const loop = () => createGuide([place(0), place(525), place(525, 525), place(0, 525), place(0, 100)])!;

/** Rides from one place to another, a fix every 10 m and second, and returns what the guide said. */
function ride(guide: RouteGuide, from: [number, number], to: [number, number]) {
  // At least one step, so that a ride from a place to itself gives two fixes and no division by
  // zero.
  const steps = Math.max(1, Math.round(Math.hypot(to[0] - from[0], to[1] - from[1]) / 10));
  return Array.from({ length: steps + 1 }, (_, i) => {
    const { lat, lng } = place(
      from[0] + ((to[0] - from[0]) * i) / steps,
      from[1] + ((to[1] - from[1]) * i) / steps,
    );
    return guide.update(lat, lng, i * 1000)!;
  });
}
const events = (updates: ReturnType<typeof ride>) => updates.flatMap(({ event }) => event ?? []);
const at = (guide: RouteGuide, east: number, north = 0, t = 0) => {
  const { lat, lng } = place(east, north);
  return guide.update(lat, lng, t)!;
};

// 19 m is below the 20 m that a route needs, steps of 5 mm are below the 1 cm that a segment
// needs, and a point with `brk` is not joined to the one before.
test.each<[string, RoutePoint[]]>([
  ['no point', []],
  ['one point', [place(0)]],
  ['19 m', [place(0), place(19)]],
  ['points that stand still', [place(0), place(0.005), place(0.01)]],
  ['two pieces without a line', [place(0), { ...place(500), brk: 'pause' }]],
])('a route of %s cannot be followed', (_, points) => expect(createGuide(points)).toBeNull());

test('a broken point leaves a gap and does not spoil the rest', () => {
  const route = buildRoute([
    { lat: NaN, lng: 60 },
    place(0),
    place(100),
    { lat: 56, lng: NaN },
    place(300),
    place(400),
    { lat: 5512, lng: 60 },
  ]);
  // Only 0 to 100 and 300 to 400 make segments. The gap adds no length: the second piece begins at
  // arc position 100.
  expect(route?.L).toBeCloseTo(200, 3);
});

test('the guide leads to the route, along it and to its end', () => {
  const guide = straight(1000);
  expect(at(guide, 200, 60)).toMatchObject({ phase: 'approach', left: null, pct: null, event: null });
  expect(at(guide, 200, 60).brg).toBeCloseTo(180);
  expect(at(guide, 0, 45)).toMatchObject({ phase: 'on', dir: 0, pct: 0, event: 'joined' });

  expect(events(ride(guide, [0, 0], [960, 0]))).toEqual([]);
  // Metres count only once 30 m of net way have set the direction: about 945 ridden and 35 left
  // give 945 / 980, or 96.
  expect(at(guide, 965)).toMatchObject({ phase: 'on', dir: 1, left: expect.closeTo(35), pct: 96 });
  expect(at(guide, 975)).toMatchObject({ phase: 'done', left: 0, pct: 100, event: 'finish' });
  expect(at(guide, 980)).toMatchObject({ phase: 'done', left: 0, pct: 100, event: null });
  expect(guide.update(NaN, 60, 0)).toBeNull();
});

test('against the order of the points the end is the start', () => {
  const guide = straight(1000);
  const updates = ride(guide, [1000, 0], [0, 0]);
  expect(updates[50]).toMatchObject({ dir: -1, left: expect.closeTo(500) });
  expect(events(updates)).toEqual(['joined', 'finish']);
});

test('progress is what was ridden against what is left', () => {
  const guide = straight(1000);
  ride(guide, [0, 0], [590, 0]);
  guide.state.doneAcc = 390;
  // The move of 10 m brings 390 to 400, and 400 of 400 + 400 is 50, although 600 is 60 percent of
  // the line.
  expect(at(guide, 600)).toMatchObject({ done: expect.closeTo(400), left: expect.closeTo(400), pct: 50 });
});

test('who turns back to where they set out has not finished the route', () => {
  const guide = straight(1000);
  // The way back turns `dir` to -1 but leaves `entryS` near the start, as `doneAcc` is no longer
  // 0. From there less than 60 m led to that end, so reaching it is no finish.
  expect(events([...ride(guide, [0, 0], [500, 0]), ...ride(guide, [500, 0], [0, 0])])).toEqual(['joined']);
  expect(events(ride(guide, [0, 0], [1000, 0]))).toEqual(['finish']);
});

// Fixes are metres north of the route and seconds. It takes 10 s on end beyond 50 m to be off; 45
// m lies between the two limits and changes nothing, 30 m ends the count. When the clock falls
// from 900 to 0, the start of the count moves to 0 too.
test.each([
  [
    '55 m away for 9 s',
    [
      [55, 0],
      [55, 9],
    ],
    [null, null],
  ],
  [
    '55 m away for 10 s, nearer and back',
    [
      [55, 0],
      [55, 10],
      [45, 11],
      [38, 12],
    ],
    [null, 'off', null, 'back'],
  ],
  [
    'away twice, each time briefly',
    [
      [55, 0],
      [30, 5],
      [55, 6],
      [55, 15],
    ],
    [null, null, null, null],
  ],
  [
    'away while the clock is set back',
    [
      [55, 900],
      [55, 0],
      [55, 10],
    ],
    [null, null, 'off'],
  ],
])('%s', (_, fixes, expected) => {
  const guide = straight(1000);
  at(guide, 500);
  expect(fixes.map(([north, s]) => at(guide, 500, north, s! * 1000).event)).toEqual(expected);
});

test('a far jump along the route is believed at the fifth fix, and is no progress', () => {
  const guide = straight(2000);
  ride(guide, [0, 0], [100, 0]);
  const { doneAcc, covN } = guide.state;
  at(guide, 400);
  at(guide, 110); // an echo: the rider never left
  expect(guide.state.lastS).toBeCloseTo(110);
  const lefts = [500, 510, 520, 530, 540].map((east) => at(guide, east).left);
  // Each claim lies within 60 m of the one before, and 540 is the fifth. Until then `left` is 2000
  // - 110, afterwards 2000 - 540.
  expect(lefts.map((left) => Math.round(left!))).toEqual([1890, 1890, 1890, 1890, 1460]);
  expect(guide.state).toMatchObject({ doneAcc: expect.closeTo(doneAcc + 10), covN });
});

describe('on a loop', () => {
  const lap: [number, number][] = [
    [0, 0],
    [525, 0],
    [525, 525],
    [0, 525],
    [0, 0],
  ];
  const rideLap = (guide: RouteGuide, corners = lap) =>
    corners.slice(1).flatMap((corner, i) => ride(guide, corners[i]!, corner));

  test.each([
    ['in the order of the points', lap],
    ['against it', [...lap].reverse()],
  ])('each pass of the entry counts a lap, %s', (_, corners) => {
    const guide = loop();
    const first = [...rideLap(guide, corners), ...ride(guide, corners[0]!, corners[0]!)];
    expect(first[60]).toMatchObject({ isLoop: true, laps: 0 });
    const second = rideLap(guide, corners);
    // `entryS` moves to where the direction becomes known, some 30 m into the ride, so a lap is
    // counted early in the next round and not on return to the start.
    expect(events([...first, ...second])).toEqual(['joined', 'lap']);
    expect(events(rideLap(guide, corners))).toEqual(['lap']);
    expect(guide.state.laps).toBe(2);
  });

  test('riders who turn to and fro at the start complete no lap', () => {
    const guide = loop();
    const turns = Array.from({ length: 20 }, () => [
      ...ride(guide, [0, 0], [100, 0]),
      ...ride(guide, [100, 0], [0, 40]),
    ]);
    // 1500 is three quarters of the route, so the metres alone would do; the few 20 m cells near
    // the start stay far below that.
    expect(guide.state.doneAcc).toBeGreaterThan(1500);
    expect(events(turns.flat())).toEqual(['joined']);
  });
});

test('where the route passes the same ground twice, the rider stays on their stretch', () => {
  // 1 km out and, 15 m further north, back again.
  const route = buildRoute([place(0), place(1000), place(1000, 15), place(0, 15)])!;
  const { lat, lng } = place(300, 14);
  // At 14 m the way out is within the tolerance of 20 m, so it wins although the way back is 1 m
  // off.
  expect(project(route, lat, lng, 280).s).toBeCloseTo(300);
  expect(project(route, lat, lng, 1700).s).toBeCloseTo(1715);
  expect(project(route, lat, lng)).toMatchObject({
    d: expect.closeTo(1),
    s: expect.closeTo(1715),
    brg: expect.closeTo(0),
  });
});

test('ridden cells become stretches, and a stretch becomes points for the map', () => {
  const guide = straight(300);
  expect(passedRanges(guide)).toEqual([]);
  for (const cell of [0, 1, 2, 3, 4, 10]) guide.state.covered[cell] = 1;
  // `passedRanges` returns an empty list while `covN` is 0, so cells set by hand need the count
  // too.
  guide.state.covN = 6;
  expect(passedRanges(guide)).toEqual([
    [0, 100],
    [200, 220],
  ]);
});

test('a slice keeps the gaps of the route', () => {
  const route = buildRoute([place(0), place(50), place(100), { ...place(300), brk: 'lost' }, place(400)])!;
  const near = (east: number) => ({ lat: expect.closeTo(56, 6), lng: expect.closeTo(place(east).lng, 6) });
  expect(sliceRoute(route, 0, route.L)).toEqual([
    near(0),
    near(50),
    near(100),
    { ...near(300), brk: 'pause' },
    near(400),
  ]);
  // Arc positions skip the gap: 130 is 30 m into the piece that begins at 100, hence 330 east.
  expect(sliceRoute(route, 70, 130)).toEqual([
    near(70),
    near(100),
    { ...near(300), brk: 'pause' },
    near(330),
  ]);
  expect(sliceRoute(route, 70, 70)).toEqual([]);
  expect(sliceRoute(null, 0, 10)).toEqual([]);
});
