import { flatDistanceM, metresAPixel } from '@/geo/place';
import { DIFFS } from '@/maps/difficulty';
import { C } from '@/ui/theme';

import { pageFrame } from './pageFrame';
import { previewLines, regionText, serviceChips, trackLine } from './spot/facts';
import { difficultySpread, durationText, feltDifficulty, spotOffer, trackLines } from './track/facts';
import { pageKm } from './words';

const point = { lat: 55, lng: 60 };
const line = [point, point];

test('distances and durations', () => {
  expect([null, 1234, 9960, 12_600].map(pageKm)).toEqual(['0', '1.2', '10.0', '13']);
  expect([3725, 59, -5].map(durationText)).toEqual(['1 ч 2 мин', '0 мин', '0 мин']);
});

test('a track is drawn piece by piece, else whole, and not at all from one point', () => {
  const drawn = (track: Parameters<typeof trackLines>[0]) =>
    trackLines(track).map(({ id, color }) => id + color);
  expect(drawn({ points: line, route: [line, line], difficulty: 1 })).toEqual(
    ['t0', 't1'].map((id) => id + DIFFS[1].color),
  );
  expect(drawn({ points: line, route: [], difficulty: 7 })).toEqual([`t${C.acc}`]);
  expect(drawn({ points: [point], route: [line] })).toEqual([]);
  expect(
    previewLines([
      { id: 1, preview: [point] },
      { id: 2, preview: line },
    ]),
  ).toMatchObject([{ id: '2' }]);
});

test('what the reviewers think of the difficulty', () => {
  expect(feltDifficulty(2.5)).toEqual({ text: 'сложность Сложный', color: DIFFS[3].color });
  expect(feltDifficulty(4.6)).toEqual({ text: 'сложность 4.6', color: C.mu2 });
  const shares = (...counts: number[]) =>
    difficultySpread(counts.map((count, i) => ({ difficulty: i + 1, count }))).map(({ share }) => share);
  expect([shares(0, 2, 4, 0), shares(0, 0)]).toEqual([[0, 0.5, 1, 0], []]);
});

test.each([
  [0, 1, 'Локация · ещё треки и услуги'],
  [0, 3, 'Локация · ещё треки (3) и услуги'],
  [2, 3, 'Гиды и услуги локации · 2'],
])('a spot of %i providers and %i tracks offers "%s"', (providers, tracks, text) => {
  expect(spotOffer({ id: 1, providers, tracks })).toBe(text);
});

test("a spot's page leaves out what would say nothing", () => {
  expect(regionText({ id: 1, name: 'Кемер', region: 'Кемер', country: 'TR' })).toBe('Турция');
  expect(regionText({ id: 1, name: 'Дилижан', region: 'Тавуш', country: 'AM' })).toBe('Тавуш · AM');
  expect(trackLine({ id: 1, rides: 0, aggRating: 0 })).toBe('0 км · —');
  expect(trackLine({ id: 1, distanceM: 9400, difficulty: 2, aggRating: 4, rides: 3 })).toBe(
    '9.4 км · Средний · ★ 4.0 · 3 проехали',
  );
  const services = ['RENTAL', 'SAUNA', 'RENTAL'].map((type, id) => ({ id, type }));
  expect(serviceChips({ id: 1, services })).toEqual(['Прокат']);
});

test.each([
  ['north', { lat: 55.045, lng: 60 }, 240],
  ['east', { lat: 55, lng: 60.24 }, 300],
])('a trail that runs %s fits the map of its page, and fills most of it', (_, end, room) => {
  const { lat, zoom } = pageFrame([{ id: 't', points: [point, end] }], 300, 240)!;
  const pixels = flatDistanceM(point, end) / metresAPixel(lat, zoom);
  expect(pixels).toBeLessThan(room);
  expect(pixels).toBeGreaterThan(room * 0.6);
});
