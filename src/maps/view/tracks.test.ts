/*
 * Tests how tracks are thinned, split at breaks, sorted into layers, framed and shaded by height.
 * Most cases build a straight synthetic track and compare points by index or objects by identity,
 * since unchanged lines must keep their objects.
 */
import { getBounds, zoomForBounds } from '@/geo/bounds';
import { isBrk, splitByBrk, thin } from '@/geo/track';

import { collection } from './features';
import { startFrame } from './frames';
import { elevationBand } from './relief';
import { trackFeatures } from './trackFeatures';
import { linesOf } from './trackLines';
import { type MapPoint } from './types';

/**
 * Points run due north, 0.00001 degrees apart, and `breaks` maps an index to the break that its
 * point carries.
 */
const track = (length: number, breaks: Record<number, 'pause' | 'lost'> = {}): MapPoint[] =>
  Array.from({ length }, (_, i) => ({ lat: 55 + i / 1e5, lng: 60, ...(breaks[i] && { brk: breaks[i] }) }));
/**
 * Looks points up by identity, so the split has to hand on the very same objects; a copy would
 * show as -1.
 */
const rows = (lists: readonly (readonly MapPoint[])[], of: MapPoint[]) =>
  lists.map((list) => list.map((point) => of.indexOf(point)));

// The first two rows hold the limit: 3000 points pass whole, one more sets off the thinning.
test.each([
  [3000, 3000],
  [3001, 1601],
  [100_000, 3136],
])('a track of %i points is drawn with %i', (length, drawn) => {
  expect(thin(track(length))).toHaveLength(drawn);
});

test('a long track keeps its breaks, and its end is drawn as it was ridden', () => {
  const points = track(10_000, { 4321: 'lost', 9998: 'pause' });
  expect(thin(points).filter(isBrk)).toEqual([points[4321], points[9998]]);
  // Without breaks there is one line, so the first one holds the end. GeoJSON puts the longitude
  // first.
  const end = linesOf(track(10_000)).lines!.coordinates[0]!.slice(-100);
  expect(end).toEqual(points.slice(-100).map(({ lat, lng }) => [lng, lat]));
});

// Rows give the breaks, then the expected pieces and gaps as point indexes. The point with the
// break opens the next piece, so "lost" on 2 leaves the gap from 1 to 2.
test.each([
  ['no break', {}, [[0, 1, 2, 3, 4]], []],
  [
    'a pause leaves the ground empty',
    { 2: 'pause' },
    [
      [0, 1],
      [2, 3, 4],
    ],
    [],
  ],
  [
    'a lost position is bridged',
    { 2: 'lost' },
    [
      [0, 1],
      [2, 3, 4],
    ],
    [[1, 2]],
  ],
  ['a lone first point is no line', { 1: 'pause' }, [[1, 2, 3, 4]], []],
  ['a break on the first point breaks nothing', { 0: 'lost' }, [[0, 1, 2, 3, 4]], []],
] as const)('splitting at breaks: %s', (_, breaks, pieces, gaps) => {
  const points = track(5, breaks);
  const split = splitByBrk(points);
  expect(rows(split.pieces, points)).toEqual(pieces);
  expect(rows(split.gaps, points)).toEqual(gaps);
});

test('a solid line shows its gaps dashed, a dashed line leaves them out', () => {
  const points = track(5, { 2: 'lost' });
  // The third line has a single point, which makes no line, so it must turn up in none of the
  // lists.
  const lines = [
    { id: 'a', points, color: '#111111' },
    { id: 'b', points, color: '#222222', dashed: true },
    { id: 'c', points: points.slice(0, 1) },
  ];
  const { solid, dashed, single } = trackFeatures(lines, []);
  expect(solid.map((one) => one.properties)).toEqual([{ color: '#111111', width: 3 }]);
  expect(dashed.map((one) => [one.properties!.color, one.geometry])).toEqual([
    ['#111111', linesOf(points).gaps],
    ['#222222', linesOf(points).lines],
  ]);
  expect(single).toEqual([]);
});

// The route object is copied for both calls but its points array is shared, and that array is what
// the identity rests on. The recorded track gets a new array with one more point.
test('only the line that grows is given to the renderer anew', () => {
  const route = { id: 'ref', points: track(100), dashed: true };
  const recorded = track(50);
  const before = trackFeatures([{ ...route }, { id: 'recorded', points: recorded }], []);
  const after = trackFeatures([{ ...route }, { id: 'recorded', points: [...recorded, recorded[0]!] }], []);
  expect(collection('dashed', after.dashed)).toBe(collection('dashed', before.dashed));
  expect(collection('solid', after.solid)).not.toBe(collection('solid', before.solid));
});

test('a day of 200 000 points is framed', () => {
  expect(getBounds(track(200_000))).toEqual([59.996, 54.996, 60.004, expect.closeTo(57.004)]);
});

test.each([
  ['a single pin', getBounds([{ lat: 55, lng: 60 }]), { center: [60, 55], zoom: 14 }],
  ['nothing', null, { center: [37.618423, 55.751244], zoom: 9 }],
])('a map with %s opens there', (_, content, frame) => {
  // The opening frame and zoomForBounds must agree on the zoom, also for an empty map.
  const start = startFrame(null, content);
  expect(start.zoom).toBe(frame.zoom);
  expect(start.center[0]).toBeCloseTo(frame.center[0]!);
  expect(zoomForBounds(content)).toBe(frame.zoom);
});

describe('the elevation band', () => {
  const climb = (length: number, metres: number, breaks = {}) =>
    track(length, breaks).map((point, i) => ({ ...point, ele: 300 + i * metres }));

  // The band has one feature between two neighbouring points, so 20 points give 19.
  test('needs 20 points with a height', () => {
    expect(elevationBand(climb(19, 10))).toEqual([]);
    expect(elevationBand(climb(20, 10))).toHaveLength(19);
  });

  test('leaves out what lies at the bottom, and what nobody rode', () => {
    // Mean heights of 0.5, 1.5 (rounded to 2), 2.5 … m above the lowest point.
    expect(elevationBand(climb(30, 1))).toHaveLength(28);
    // Steps of 10 m lift even the first of the 29 stretches high enough; the one missing is the
    // stretch across the pause.
    expect(elevationBand(climb(30, 10, { 15: 'pause' }))).toHaveLength(28);
  });
});
