import { type EventRecord } from '@/events/records/event';
import { type LatLng } from '@/geo/distance';
import { toPixel } from '@/geo/pixels';

import { firstFrame, frameFor, nearFrame, stepped } from '../framing';
import { placedAndCurrent } from '../mapEvents';
import { type Spot } from '../records';
import { baseName, basesOf, spotBadges } from './badges';
import { listedEvents, typeCounts } from './eventLayer';
import { homeArea } from './homeArea';
import { cardsOf, communityLines, tracksOfSpot } from './lists';
import { FIRST_VIEW, flyTo, flyToSpot, reported } from './view';

const at = (lat: number, lng = 60) => ({ lat, lng });
const spot = (name: string, lat: number, tracks: number, more: Partial<Spot> = {}): Spot => ({
  id: name,
  name,
  country: 'RU',
  center: at(lat),
  tracks,
  ...more,
});

test.each([
  [[], { lat: 55.75, lng: 37.6, zoom: 4.2 }],
  [[at(55), at(NaN), null], { ...at(55), zoom: 11 }],
  [[at(54), at(56)], { ...at(55), zoom: 7.5 }],
  [[at(60, 58), at(60, 61)], { ...at(60, 59.5), zoom: 7.5 }],
])('the frame of %j', (points, frame) => {
  expect(frameFor(points)).toEqual(frame);
});

test('the map opens at the densest part of the home country, or at the rider', () => {
  const abroad = [spot('t', 37, 3, { country: 'TR' }), spot('g', 42, 2, { country: 'GE' })];
  const spots = [...abroad, spot('far', 68, 6), spot('a', 54, 4), spot('b', 56, 1, { providers: 2 })];
  expect(homeArea(spots)).toEqual({
    homeFrame: { ...at(55), zoom: 7.5 },
    awaySpots: abroad,
    awayLabel: 'Ещё 5 в Турции',
  });
  expect(homeArea([spot('nowhere', 0, 1)])).toMatchObject({ homeFrame: { lat: 55.75 }, awayLabel: null });
  expect(nearFrame(spots, at(68))).toEqual({ ...at(68), zoom: 9.5 });
  expect(nearFrame(spots, at(62))).toBeNull();
});

test('the first camera leaves every sign clear of the bars', () => {
  const room = { width: 360, height: 640, top: 60, bottom: 200 };
  const spots = [spot('north', 56.1, 4), spot('south', 54, 1), spot('between', 55, 2)];
  const base = at(56.2, 61);
  for (const rider of [null, at(54.5, 59)]) {
    const { zoom, ...centre } = firstFrame({ spots, others: [base, at(0)], rider, room });
    const middle = toPixel(centre, zoom);
    for (const place of [base, ...spots.map(({ center }) => center as LatLng)]) {
      const { x, y } = toPixel(place, zoom);
      expect(Math.abs(x - middle.x)).toBeLessThan(180 - 30);
      expect(y - middle.y + 320).toBeGreaterThan(60 + 30);
      expect(y - middle.y + 320).toBeLessThan(640 - 200 - 30);
    }
  }
});

test('neighbouring cells merge into one badge, which a tap takes apart', () => {
  const spots = [spot('a', 54.5, 1), spot('far', 40, 0), spot('b', 56.5, 3)];
  const [pair, lone] = spotBadges(spots, 5, null);
  expect(pair).toMatchObject({ id: 'agg:0:b', name: 'b +1', count: 4, lat: 55.5 });
  expect(lone).toMatchObject({ id: 'agg:1:far', name: 'far', count: 1 });

  const nearer = flyToSpot(FIRST_VIEW, pair!);
  expect(spotBadges(spots, nearer.zoom!, nearer.focusedSpot)).toMatchObject(
    spots.map(({ id }) => ({ id, compact: true })),
  );
  expect(flyToSpot({ ...FIRST_VIEW, highlighted: 7 }, lone!)).toMatchObject({
    focusedSpot: 'far',
    highlighted: null,
    zoom: 10.5,
    target: { ...at(40), animate: true },
  });
});

test('from near a spot gives way to its bases', () => {
  const places = [{ id: 1, name: 'Лесная база (прокат)', ...at(55) }, { id: 2, ...at(55) }, { id: 3 }];
  const spots = [
    spot('a', 55, 1, { places }),
    spot('b', 55, 1, { places }),
    spot('c', 56, 1),
    spot('d', 57, 1),
  ];
  expect(spotBadges(spots, 7.5, null)).toHaveLength(4);
  expect(spotBadges(spots, 8, 'd')).toMatchObject([{ id: 'c', compact: false }]);
  expect(basesOf(spots).map(baseName)).toEqual(['Лесная база', 'База']);
});

test('the camera is followed in steps, and can be sent to the same place again', () => {
  const view = reported(FIRST_VIEW, stepped(9.1, [60.001, 55.001]));
  expect(reported(view, stepped(8.8, [59.998, 55.002]))).toBe(view);
  expect(reported(view, stepped(9.3, [60, 55])).zoom).toBe(9.5);
  expect(stepped(17, [60, 55.0024]).lat).toBeCloseTo(55.0024, 3); // the view is 200 m high
  const once = flyTo(view, { ...at(40), zoom: 8 });
  expect(flyTo(once, { ...at(40), zoom: 8 }).target).not.toEqual(once.target);
});

test('events: current ones, the next 30 days first; the types count them all', () => {
  const event = (id: string, hours: number | null, more = {}) =>
    ({
      id,
      type: 'RACE',
      locationLat: 55,
      locationLng: 60,
      startDate: hours && new Date(hours * 3_600_000).toISOString(),
      ...more,
    }) as EventRecord;
  const all = [
    event('late', 960),
    event('tour', 5, { type: 'TOUR' }),
    event('just over', -23),
    event('over', -25),
  ];
  const events = placedAndCurrent(
    [
      ...all,
      event('undated', null),
      ...[null, '0', '55,2'].map((locationLat) => event('nowhere', 5, { locationLat })),
    ],
    0,
  );
  const ids = (type: string | null, allDates: boolean) =>
    listedEvents({ events, now: 0 }, { type, allDates }).map(({ id }) => id);
  expect(ids(null, false)).toEqual(['undated', 'just over', 'tour']);
  expect(ids('RACE', true)).toEqual(['undated', 'just over', 'late']);
  expect(typeCounts(events).map(({ label, count }) => label + count)).toEqual(['Гонки3', 'Туры1']);
});

test('lines fall back on the preview; cards follow the view from near and the spot from afar', () => {
  const line = [at(55), at(55.01)];
  const tracks = [
    { id: 1, start: at(55.05), difficulty: 1, points: [at(55)], preview: line },
    { id: 2, start: at(55.4), points: line },
    { id: 3, start: at(55.6) },
  ];
  expect(communityLines(tracks, 1)).toEqual([
    { id: '1', points: line, color: '#22c55e' },
    { id: '2', points: line, color: 'rgba(90,96,112,0.55)' },
  ]);
  const all = { events: [], bases: [{ id: 9, ...at(55) }], tracks };
  const ofSpot = tracksOfSpot(tracks, spot('a', 55, 1));
  const keys = (zoom: number) => cardsOf(all, ofSpot, at(55), zoom).map(({ key }) => key);
  expect([keys(10.5), keys(7.5)]).toEqual([['base 9', 'track 1', 'track 2'], ['track 1']]);
});
