import { gpxOf } from './gpx';
import { scanGpx } from './scanGpx';

const HERE = [{ lat: 55.1, lng: -60.2 }];

test.each([
  ['<trkpt lat="55.1" lon="-60.2"><ele>3</ele></trkpt>', HERE, HERE],
  ['<trkpt\n\tlat="55.1"   lon="-60.2"/>', HERE, HERE],
  ['<rtept lat="55.1" lon="-60.2"/>', [], HERE],
  ['<WPT id="1" LAT="55.1" flat="2" lon="-60.2"/>', [], HERE],
  ['<trkpt lon="-60.2" lat="55.1"/>', [], []],
  ["<trkpt lat='55.1' lon='-60.2'/>", [], []],
  ['<trkpt lat="55.1"/><bounds lon="-60.2"/><wpts lat="1" lon="2"/>', [], []],
  ['<trkpt lat="-." lon="60"/>', [{ lat: NaN, lng: 60 }], []],
  ['<trkpt lat="90.1" lon="60"/><wpt lat="55" lon="-181"/>', [{ lat: 90.1, lng: 60 }], []],
])('%j is the track %j and the route %j', (text, track, route) => {
  expect(scanGpx(text, 'track')).toEqual(track);
  expect(scanGpx(text, 'anyPoint')).toEqual(route);
});

test('what we write, we read, and points of all kinds keep the order of the file', () => {
  const written = gpxOf('Круг', [...HERE, { lat: 56, lng: 61, ele: 300, brk: 'pause' }]);
  const points = scanGpx(`<wpt lat="1" lon="2"/>${written}<rtept lat="3" lon="4"/>`, 'anyPoint');
  expect(points.map(({ lat }) => lat)).toEqual([1, 55.1, 56, 3]);
});
