import { gpxOf } from '@/geo/gpx';

import { failReason, trackFromDisk, trackKm } from './queuedTrack';
import { type CutOff, type RecordingTarget, type TrackPoint } from './records';
import { tracksFromDisk } from './ridesOnDisk';
import { newMeta, ridden, START } from './testing/testRide';

test.each([
  [
    { lastStatus: 200, lastError: 'сервер не сохранил: x' },
    'Слишком короткая запись — сервер такие не сохраняет',
  ],
  [{ lastStatus: 400, lastError: 'TOO_SHORT' }, 'Слишком короткая запись — сервер такие не сохраняет'],
  [{ lastStatus: 413, lastError: 'x' }, 'Трек слишком большой для отправки'],
  [{ lastStatus: 502, lastError: 'x' }, 'Сервер не отвечал слишком долго'],
  [{ lastStatus: 400, lastError: 'Заезд закрыт' }, 'Заезд закрыт'],
  [{ lastStatus: 418, lastError: null }, 'Сервер ответил ошибкой 418'],
  [{ lastStatus: null, lastError: 'x' }, 'Не удалось отправить: связь обрывалась слишком много раз'],
])('a track given up on with %j says "%s"', (track, text) => {
  expect(failReason(track)).toBe(text);
});

test('the length leaves out what was not ridden', () => {
  const points = ridden(4); // 11.12 m apart
  expect(trackKm(points)).toBeCloseTo(0.0334, 4);
  points[2]!.brk = 'pause';
  expect(trackKm(points)).toBeCloseTo(0.0222, 4);
  points[3] = { ...points[3]!, lat: 56, brk: 'lost' };
  expect(trackKm(points)).toBeCloseTo(0.0111, 4);
});

test.each([
  ['while it was ridden', { pausedMs: 10_000 }],
  [
    'in a pause that began after a night without fixes',
    { pausedMs: 10_000 + 7e7, pauseStart: START + 150_000 + 7e7 },
  ],
  ['on a phone whose clock was a day behind', { pausedMs: 10_000, startTs: START - 86_400_000 }],
  ['on a phone whose clock was an hour ahead', { pausedMs: 10_000, startTs: START + 3_600_000 }],
])('a recording that was cut off %s began and ended with its points', (_, figures) => {
  const stored = { meta: { ...newMeta('a', { owner: null }), ...figures }, points: ridden(61) };
  expect(trackFromDisk(stored, { signedIn: '5', device: null, now: START + 1e9 })).toMatchObject({
    id: 'a',
    kind: 'ride',
    owner: '5',
    startedAt: new Date(START).toISOString(),
    endedAt: '2025-06-14T06:01:00.000Z',
    movingTimeS: 50,
  });
});

test.each<[string, RecordingTarget['kind'], TrackPoint[], number[]]>([
  ['the afternoon of a rider who rode on', 'ride', ridden(40, 9000), [40, 60]],
  ['the way home from an event', 'participant', ridden(40, 9000), [40, 60]],
  ['the noise of a phone at home', 'ride', [0, 9, 18, 9, 0, 18].flatMap((at) => ridden(9, 9000 + at)), [60]],
  ['whatever followed an organiser’s track', 'route', ridden(40, 9000), [60]],
])('after a long rest comes %s', (_, kind, since, counts) => {
  const [first, ...rest] = since;
  const points = [...ridden(60), { ...first!, brk: 'lost' as const }, ...rest];
  const target = { kind, eventId: kind === 'ride' ? null : '7' };
  const cut = { lastT: points[59]!.t, restId: 'b', count: 60, pausedMs: 0 } as CutOff;
  const told = { signedIn: '5', device: null, now: START + 1e9 };
  const tracks = tracksFromDisk({ meta: { ...newMeta('a', { target }), cut }, points }, told);
  expect(tracks.map((track) => track.points.length)).toEqual(counts);
  expect(tracks.at(-1)).toMatchObject({ id: 'a', ...target });
  if (tracks.length === 1) return;
  expect(tracks[0]).toMatchObject({ id: 'b', kind: 'ride', eventId: null, owner: '1', movingTimeS: 39 });
  expect(tracks[0]!.points[0]).toEqual(first);
});

test('a track is written as GPX, each piece of it as a segment', () => {
  const [a, b, c] = ridden(3);
  expect(
    gpxOf('Лес\0\x1b & <поле> 🏍\ud83c', [
      { ...a!, brk: 'pause' },
      { ...b!, ele: null },
      { ...c!, brk: 'lost' },
    ]),
  ).toBe(
    `<?xml version="1.0" encoding="UTF-8"?>
<gpx version="1.1" creator="OSTRA.VELUND" xmlns="http://www.topografix.com/GPX/1/1">
<trk><name>Лес &amp; &lt;поле&gt; 🏍</name><trkseg>
<trkpt lat="55" lon="60.1"><ele>320</ele><time>2025-06-14T06:00:00.000Z</time></trkpt>
<trkpt lat="55.0001" lon="60.1"><time>2025-06-14T06:00:01.000Z</time></trkpt>
</trkseg><trkseg>
<trkpt lat="55.0002" lon="60.1"><ele>320</ele><time>2025-06-14T06:00:02.000Z</time></trkpt>
</trkseg></trk></gpx>`,
  );
});
