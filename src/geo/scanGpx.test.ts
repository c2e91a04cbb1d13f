/*
 * Feeds the scanner small snippets and whole generated files under both of its rules. The
 * generated tracks come from gpxOf, so the writer and the reader are held to the same format.
 */
import { gpxOf } from './gpx';
import { scanGpx } from './scanGpx';

const HERE = [{ lat: 55.1, lng: -60.2 }];

// "flat" is not taken for "lat", nor "wpts" for "wpt", and attributes of two tags never make one
// point. "-." parses to NaN, which fails the range check.
test.each([
  ['<trkpt lat="55.1" lon="-60.2"><ele>3</ele></trkpt>', HERE, HERE],
  ['<trkpt\n\tlat="55.1"   lon="-60.2"/>', HERE, HERE],
  ['<rtept lat="55.1" lon="-60.2"/>', [], HERE],
  ['<WPT id="1" LAT="55.1" flat="2" lon="-60.2"/>', [], HERE],
  ['<trkpt lon="-60.2" lat="55.1"/>', [], []],
  ["<trkpt lat='55.1' lon='-60.2'/>", [], []],
  ['<trkpt lat="55.1"/><bounds lon="-60.2"/><wpts lat="1" lon="2"/>', [], []],
  ['<trkpt lat="-." lon="60"/>', [], []],
  ['<trkpt lat="90.1" lon="60"/><wpt lat="55" lon="-181"/>', [], []],
])('%j is the track %j and the route %j', (text, track, route) => {
  expect(scanGpx(text, 'track')).toEqual(track);
  expect(scanGpx(text, 'anyPoint')).toEqual(route);
});

test.each([
  ['the track, without the marked places', [1, 1], [3, 4], [55.1, 56], [55.1, 56]],
  ['else the route', [1, 1], [3, 4], [55.1], [3, 4]],
  ['else all points in the order of the file', [1, 1], [3], [55.1], [1, 1, 55.1, 3]],
])('a file is followed along %s', (_, wpt, rtept, trkpt, route) => {
  const tags = (name: string, lats: number[]) =>
    lats.map((lat) => `<${name} lat="${lat}" lon="60"/>`).join('');
  // The track stands between the other two kinds, so the last row can tell the file's order from
  // the order of preference.
  const text =
    tags('wpt', wpt) +
    gpxOf(
      'Круг',
      trkpt.map((lat) => ({ lat, lng: 60 })),
    ) +
    tags('RTEPT', rtept);
  expect(scanGpx(text, 'anyPoint').map(({ lat }) => lat)).toEqual(route);
});
