/*
 * Sends track files in four formats to a running local server and checks which rides come of them.
 * One list of points feeds the writers of the formats, so the same ride should come out of each
 * with the same length. Further cases cover gaps, laps, a stray fix, a finer recording of a known
 * ride, and files that give no ride. Most expectations look at the answer; the first group also
 * looks into the server's world.
 */
import { gpxOf } from '@/geo/gpx';
import { type LocalServer, startServer } from '@server/index';
import { signIn } from '@server/world';

let server: LocalServer;
// A new server for each test: a ride left by an earlier one would turn the next import into a
// duplicate.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

async function send(content: string | Uint8Array<ArrayBuffer>) {
  const form = new FormData();
  // The name has no extension, so the format has to be told from the content.
  form.append('file', new File([content], 'ride'));
  const headers = { Authorization: `Bearer ${signIn(server.world, server.world.accounts[0]!)}` };
  return (await fetch(`${server.origin}/api/rides/import`, { method: 'POST', headers, body: form })).json();
}

/**
 * Twenty points make 19 steps of 0.001 degrees of latitude, about 111.2 m and ten seconds each.
 * This is where 2113 m and 190 s in the expectations come from.
 */
const points = Array.from({ length: 20 }, (_, i) => ({
  lat: 55 + i / 1000,
  lng: 60,
  ele: 300,
  t: new Date(1_750_000_000_000 + i * 10_000).toISOString(),
}));
const each = (write: (point: (typeof points)[0]) => string) => points.map(write).join('');

/**
 * Begins with a byte order mark, lists all times before all places, and puts longitude first, so
 * the reader has to pair the two lists by position.
 */
const KML = `\ufeff<kml xmlns:gx="http://www.google.com/kml/ext/2.2"><Placemark><gx:Track>
  ${each(({ t }) => `<when>${t}</when>`)}${each(({ lat, lng }) => `<gx:coord>${lng} ${lat} 300</gx:coord>`)}
</gx:Track></Placemark></kml>`;

const tcxOf = (...laps: (typeof points)[]) =>
  `<TrainingCenterDatabase><Activities><Activity>${laps
    .map((lap) => `<Lap><Track>${lap.map(trackpoint).join('')}</Track></Lap>`)
    .join('')}</Activity></Activities></TrainingCenterDatabase>`;
/**
 * The one format here that is written with a pulse, which is why TCX alone expects hrDropped.
 */
const trackpoint = ({ t, lat, lng }: (typeof points)[0]) =>
  `<Trackpoint><Time>${t}</Time><HeartRateBpm><Value>140</Value></HeartRateBpm>
    <Position><LatitudeDegrees>${lat}</LatitudeDegrees><LongitudeDegrees>${lng}</LongitudeDegrees></Position></Trackpoint>`;

/** A header, the definition of a record (time, latitude, longitude), the records, and a checksum that nobody reads. */
function fit() {
  const words = (...values: number[]) => [...new Uint8Array(Int32Array.from(values).buffer)];
  // FIT stores angles as whole numbers in which 2 to the 31st is 180 degrees, so 55 degrees
  // becomes 656,175,559.
  const semicircles = (degrees: number) => Math.round((degrees * 2 ** 31) / 180);
  // The times are seconds from FIT's own epoch, hence the subtraction from Unix time.
  const data = [
    ...[0x40, 0, 0, 20, 0, 3, 253, 4, 0x86, 0, 4, 0x85, 1, 4, 0x85],
    ...points.flatMap(({ t, lat, lng }) => [
      0,
      ...words(Date.parse(t) / 1000 - 631_065_600, semicircles(lat), semicircles(lng)),
    ]),
  ];
  return Uint8Array.from([12, 16, 0, 0, ...words(data.length), ...Buffer.from('.FIT'), ...data, 0, 0]);
}

test.each([
  ['GPX', gpxOf('Карьер & лес', points), false],
  ['KML', KML, false],
  ['TCX', tcxOf(points), true],
  ['FIT', fit(), false],
])('a %s file becomes a ride, once', async (_, content, hrDropped) => {
  const first = await send(content);
  expect(first).toMatchObject({ saved: true, dedup: false, pointCount: 20, distanceM: 2113, hrDropped });
  expect(await send(content)).toMatchObject({ id: first.id, dedup: true });
  // An array has to match in length too, so this also shows that the second import added no ride.
  expect(server.world.rides).toMatchObject([{ id: first.id, ownerId: 1, durationS: 190 }]);
});

const [before, after] = [points.slice(0, 10), points.slice(10)];
/** The rider's car has taken the motorcycle 22 km further in a quarter of an hour. */
const lifted = after.map((point) => ({
  ...point,
  lat: point.lat + 0.2,
  t: new Date(Date.parse(point.t) + 900_000).toISOString(),
}));
/**
 * Each segment's first point is marked as following a pause, which is what makes a gap of the step
 * before it.
 */
const track = (...segments: (typeof points)[]) =>
  gpxOf(
    '',
    segments.flatMap(([first, ...rest]) => [{ ...first!, brk: 'pause' }, ...rest]),
  );

// A lift costs the one step between the halves: 18 steps of 111.2 m are 2002 m. Laps have no such
// gap and keep all 19. The fix at 0, 0 replaces one point, and its neighbours span the same
// stretch, so the length stays 2113.
test.each([
  ['a lift by car between two segments', track(before, lifted), 2002],
  [
    'two tracks with a lift between them',
    track(before, lifted).replace('</trkseg><trkseg>', '</trkseg></trk><trk><trkseg>'),
    2002,
  ],
  ['laps that follow each other', tcxOf(before, after), 2113],
  [
    'a fix at 0, 0',
    track([...before, { ...points[0]!, lat: 0, lng: 0, t: after[0]!.t }, ...after.slice(1)]),
    2113,
  ],
])('of a file with %s the ridden metres count', async (_, content, distanceM) => {
  expect(await send(content)).toMatchObject({ saved: true, distanceM });
});

test('a finer file refines its ride, and other files say why they are none', async () => {
  // Every second point, so ten in all. The KML then starts ten seconds earlier and ends at the
  // same moment, which makes it the same ride with more points.
  const { id } = await send(
    gpxOf(
      '',
      points.filter((_, i) => i % 2),
    ),
  );
  expect(await send(KML)).toMatchObject({ id, upgraded: true, dedup: false });
  // With one latitude for all points the track has no length, so it is too short to be saved.
  expect(
    await send(
      gpxOf(
        '',
        points.map((point) => ({ ...point, lat: 55 })),
      ),
    ),
  ).toEqual({ saved: false });
  expect(await send('привет')).toEqual({ error: 'В файле нет трека. Подойдут GPX, FIT, KML и TCX' });
});
