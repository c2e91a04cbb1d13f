/*
 * Checks how tracks, checkpoints and bases become lines, pins and subtitles. The three points
 * share one meridian, so distances follow from latitude alone: 0.01° is about 1.1 km, 0.2° about
 * 22 km.
 */
import { areaLines, rideMarkers } from './content';
import { baseSubtitle } from './presses';

const [A, B, C] = [55, 55.01, 55.2].map((lat) => ({ lat, lng: 60 })) as [Point, Point, Point];
type Point = { lat: number; lng: number };

test('a trail is drawn piece by piece, with one place for its icon', () => {
  const tracks = [
    { id: 1, vehicleType: 'Quad', lines: [[A, B, C], [A], [B, C]] },
    { id: 2, preview: [A, B], icon: C },
    { id: 3, preview: [A] },
  ];
  // Track 1 loses its one-point piece but keeps the numbering, hence 0 and 2. Its icon takes index
  // 3 >> 1 = 1, which is B. Track 3 has neither a line nor an icon.
  expect(areaLines({ tracks }).map(({ id, trail, iconAt }) => [id, trail, iconAt])).toEqual([
    ['area_1_0', 'wide', undefined],
    ['area_1_2', 'wide', undefined],
    ['area_1_ic', 'wide', B],
    ['area_2_0', 'thin', undefined],
    ['area_2_ic', 'thin', C],
  ]);
});

test('a checkpoint needs a place, but no name', () => {
  expect(
    rideMarkers(null, [
      { id: 1, ...A },
      { id: 2, name: 'Брод', lat: 55 },
    ]),
  ).toEqual([{ id: 'cp_1', type: 'CP', name: 'КП', ...A }]);
});

test.each([
  [{ role: 'SERVICE', ...B }, A, 'Мото-сервис · 1,1 км от вас'],
  [C, A, 'База / прокат · 22 км от вас'],
  [C, null, 'База / прокат'],
])('%j seen from %j is "%s"', (base, rider, text) => {
  expect(baseSubtitle({ id: 1, ...base }, rider, true)).toBe(text);
});
