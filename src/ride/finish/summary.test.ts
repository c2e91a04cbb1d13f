/*
 * Checks the calculations behind the ride summary on made-up tracks, figures and garages: which
 * source wins for distance and time, how a track is thinned and drawn, and how engine hours are
 * proposed, corrected and sent. Small builders make a straight track and a finished ride from a
 * few numbers. The summaries get 0 as the current time, so no result depends on the clock.
 */
import { type TrackPoint } from '@/recording';

import { PERSONAL } from '../context';
import { NOTHING_YET } from '../reading';
import { vehicleChip } from '../vehicle';
import {
  answered,
  drawTrack,
  freshenHours,
  hoursFor,
  hoursToAdd,
  readHours,
  summaryOf,
  thin,
} from './summary';

// An empty module stands in for the recorder, so the code under test must not call any function
// from it.
jest.mock('@/recording', () => ({}));

/**
 * Points run north in steps of 0.001 degrees, so a point's index can be told from its latitude.
 */
const point = (i: number, more: Partial<TrackPoint> = {}) =>
  ({ lat: 55 + i / 1000, lng: 60, ...more }) as TrackPoint;
const track = (count: number) => Array.from({ length: count }, (_, i) => point(i));

/**
 * The default distance differs from the server's 10,000 m, which shows whose figure was used.
 * Total time is 90 s longer than the time in motion.
 */
const summary = (points: number, movingS: number, res: object = {}, distM = 9999) =>
  summaryOf(
    {
      context: PERSONAL,
      result: { ok: true, res },
      track: track(points),
      stats: { ...NOTHING_YET.stats, distM, elapsedMs: movingS * 1000, totalMs: movingS * 1000 + 90_000 },
      moto: null,
    },
    0,
  );

test('the summary believes the server’s distance, and shows no average of nothing', () => {
  // The smaller of 3690 and 3600 s is the time in motion, and 10,000 m / 3600 s * 3.6 gives 10.0
  // km/h.
  expect(summary(300, 3600, { distanceM: 10_000, durationS: 3690 })).toMatchObject({
    distM: 10_000,
    movingS: 3600,
    totalS: 3690,
    avg: '10.0',
    dead: false,
  });
  // Both limits are tested at their edge: 30 s is not enough, 31 s with 50 m gives 50 / 31 * 3.6 =
  // 5.8, and 49 m is too little.
  expect([summary(9, 30).avg, summary(9, 31, {}, 50).avg, summary(9, 31, {}, 49).avg]).toEqual([
    null,
    '5.8',
    null,
  ]);
  // Four hours are 14,400 s. At 120 s per point, 100 points cover 12,000 s and 130 cover 15,600 s.
  expect([summary(100, 4 * 3600).dead, summary(130, 4 * 3600).dead]).toEqual([true, false]);
});

test('the average leaves out a gap without fixes, also when the server’s distance does not hold it', () => {
  const stats = { ...NOTHING_YET.stats, distM: 32_000, silentM: 11_000, elapsedMs: 3_600_000 };
  const averageOf = (res: object) =>
    summaryOf({ context: PERSONAL, result: { ok: true, res }, track: track(300), stats, moto: null }, 0).avg;
  // 32,000 m less 11,000 silent ones leave 21,000 m in an hour. The server's 20,000 m would have
  // given 20.0.
  expect([averageOf({}), averageOf({ distanceM: 20_000 })]).toEqual(['21.0', '21.0']);
});

test('gaps that are no time in motion still show that the phone put the app to sleep', () => {
  const stats = { ...NOTHING_YET.stats, elapsedMs: 3_600_000, silentMs: 3 * 3_600_000 };
  const ended = {
    context: PERSONAL,
    result: { ok: true, res: {} },
    track: track(100),
    stats,
    moto: null,
  } as const;
  // 100 points cover 12,000 s: enough for the 3600 s in motion, too few once 10,800 silent seconds
  // are added.
  expect(summaryOf(ended, 0)).toMatchObject({ movingS: 3600, dead: true });
});

test('a ride that the server finds too short adds no engine hours, but keeps what the rider has typed', () => {
  const moto = { list: [], sel: '2', durH: 0.1, hours: '120.4', auto: '120.4' };
  const after = (hours: string) =>
    answered({ ...summary(9, 31), queued: true, moto: { ...moto, hours } }, { saved: false }).moto;
  // "120.4" equals the app's own proposal and goes; "131" differs from it and stays.
  expect([after('120.4'), after('131')]).toEqual([null, { ...moto, hours: '131' }]);
});

// 401 points give a step of 2 and keep indexes 0 to 400. 20,000 give a step of 50, which keeps 400
// points, and the last one is added.
test.each([
  [400, 400],
  [401, 201],
  [20_000, 401],
])('of %i points %i are drawn, the last among them', (count, drawn) => {
  const art = thin(track(count));
  expect([art.length, art.at(-1)!.lat]).toEqual([drawn, point(count - 1).lat]);
});

// 900 points are thinned by 3, so 301 and 601 fall out and their breaks move on to 303 and 603.
test('a break is drawn as one, also when its point is left out', () => {
  const ridden = track(900);
  ridden[301] = point(301, { brk: 'pause' });
  ridden[601] = point(601, { brk: 'lost' });
  const { path, lost } = drawTrack(thin(ridden), 300, 168)!;
  expect([path.match(/M/g), lost.match(/M/g)]).toEqual([['M', 'M', 'M'], ['M']]);
});

const GARAGE = {
  motorcycles: [
    { id: '1', brand: 'KTM', model: 'EXC', totalHours: 9 },
    { id: '2', model: 'WR250F', is_default: true, totalHours: 120.25 },
    { id: '3', publicName: 'Старый', status: 'SOLD' },
  ],
};
const RIDDEN_MS = (2 * 60 + 10) * 60_000;

test('the counter is proposed with the ride added, and the rider’s correction wins', () => {
  const moto = hoursFor(GARAGE, null, RIDDEN_MS)!;
  // 130 minutes are 2.1667 h; added to 120.25 they make 122.4167, shown as 122.4. The difference
  // that is sent keeps two decimals, 2.17.
  expect(moto).toMatchObject({ sel: '2', hours: '122.4' });
  expect(hoursToAdd(moto, 122.4)).toEqual({ deltaHours: 2.17 });
  expect(hoursToAdd({ ...moto, hours: '130' }, 130)).toEqual({ hours: 130 });

  const later = hoursFor({ motorcycles: [{ id: '2', totalHours: 200 }] }, null, RIDDEN_MS)!;
  expect(freshenHours(moto, later).hours).toBe('202.2');
  expect(freshenHours({ ...moto, hours: '130' }, later).hours).toBe('130');
  // The only vehicle here is sold, which leaves nothing to log hours on.
  expect(hoursFor({ motorcycles: [GARAGE.motorcycles[2]!] }, null, 0)).toBeNull();
});

// A counter may stand at 0, while a blank field must not be taken for it.
test.each([
  ['12,5', 12.5],
  ['0', 0],
  [' ', null],
  ['-1', null],
  ['много', null],
])('the reading "%s" is %p', (text, hours) => expect(readHours(text)).toBe(hours));

test.each([
  [null, 'WR250F'],
  ['1', 'EXC'],
  ['none', 'Чужая техника'],
])('with the choice %p the chip says "%s"', (choice, text) => {
  expect(vehicleChip(GARAGE.motorcycles, choice).text).toBe(text);
});
