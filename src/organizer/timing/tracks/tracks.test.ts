import { courseGpxOf } from '@/geo/gpx';

import { importedText, parseGpx } from '../trackFiles';
import { classMarkers, lendersOf, lossWith } from './classTracks';

const classes = [...'abcdefg'].map((id) => ({ id, name: id }));

test('a track is offered from the first four other classes that have one', () => {
  const routes = classes.map(({ id }) => ({ id, classes: [{ id }], gpxUrl: id === 'b' ? null : 'file' }));
  expect(lendersOf(classes[2]!, classes, { routes }).map(({ route }) => route.id)).toEqual([...'adef']);
});

test.each([
  [['a'], 2, 'Это действие нельзя отменить'],
  [['a', 'b'], 2, 'По нему едет и класс «b». Это действие нельзя отменить'],
  [
    ['a', 'b', 'c'],
    1,
    'По нему едут и классы «b», «c». Это последний трек дня: с ним из редактора уйдут и все КП. Это действие нельзя отменить',
  ],
])('with the track of %j, one of %s, goes: %s', (ids, count, loss) => {
  const checkpoints = [{ id: 2, type: 'CP' as const }];
  const route = { id: 1, classes: ids.map((id) => ({ id, name: id })), checkpoints };
  const routes = [route, { id: 2 }].slice(0, count);
  expect(lossWith(route, classes[0]!, { routes })).toBe(loss);
});

test('a class’s map has the placed points that the class must pass', () => {
  const at = { type: 'CP', lat: 55, lng: 59 } as const;
  const checkpoints = [
    { ...at, id: 'common', order: 3, classIds: ['b'], isGlobal: true },
    { ...at, id: 'of others', order: 2, classIds: ['b'] },
    { ...at, id: 'own', order: 1, classIds: ['a'] },
    { ...at, id: 'unplaced', order: 4, lat: 0 },
  ];
  const day = {
    routes: [{ id: 1, checkpoints }],
    globalCps: [{ ...at, id: 'finish', type: 'FINISH' as const }],
  };
  expect(classMarkers(classes[0]!, day).map(({ id }) => id)).toEqual(['own', 'common', 'finish']);
});

test('a saved course is seven lines for two points, and reads back', () => {
  const points = [55.751244, 55.8].map((lat) => ({ lat, lng: 37.6 }));
  const text = courseGpxOf('A&B <1>.gpx', points);
  expect(text.split('\n').slice(1)).toEqual([
    '<gpx version="1.1" creator="OSTRA.VELUND">',
    '  <trk><name>A&amp;B &lt;1&gt;.gpx</name><trkseg>',
    '    <trkpt lat="55.751244" lon="37.6"></trkpt>',
    '    <trkpt lat="55.8" lon="37.6"></trkpt>',
    '  </trkseg></trk>',
    '</gpx>',
  ]);
  expect(parseGpx(`${text}<trkpt lat="нет" lon="1">`)).toEqual(points);
});

test.each([
  [12_340, 'Формат FIT, 812 точек, 12.3 км'],
  [0, 'Формат FIT, 812 точек'],
])('an import of %s metres is told as "%s"', (distanceM, text) => {
  expect(importedText({ source: 'FIT', pointCount: 812, distanceM })).toBe(text);
});
