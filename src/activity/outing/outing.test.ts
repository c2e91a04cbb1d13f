/*
 * Checks the outing's logic without drawing anything: loading from a link, wording, the kilometre
 * choice, the panel drag and sharing. Loading tests replace `api.get` with a table of paths, so
 * they also pin the exact addresses requested. The look and sharing tests run generated tracks
 * through the real `analyse`, which makes their expected numbers follow from the spacing of the
 * points.
 */
import { api } from '@/core/api/client';
import { webLink } from '@/core/links/links';

import { type OutingRecord, type RidePoint } from '../records';
import { analyse } from './analysis';
import { loadOuting, readLink } from './loadOuting';
import { FIRST_LOOK, selectKm, withView } from './look';
import { afterDrag } from './panelDrag';
import { cardRequest, gpxName, summaryText } from './sharing';
import { dateLine, kmText, sourcesLine, tilesOf } from './words';

// Importing the modules needs no real navigation this way. The router is an empty object, so a
// test that reached one of its methods would throw.
jest.mock('expo-router', () => ({ router: {} }));

/** About 50 m and 10 s apart. */
const track = (count: number, breaks: Record<number, RidePoint['brk']> = {}): RidePoint[] =>
  Array.from({ length: count }, (_, i) => ({
    lat: i * 0.00044966,
    lng: 60.1234567,
    ele: 100 + i * 2,
    brk: breaks[i],
    t: new Date(i * 10_000).toISOString(),
  }));

describe('loading', () => {
  const serve = (answers: Record<string, unknown>) =>
    jest.spyOn(api, 'get').mockImplementation(async (path) => {
      // `in` lets a listed null count as an answer, while an unlisted path rejects like a lost
      // connection.
      if (path in answers) return answers[path];
      throw new Error('Нет соединения с сервером');
    });
  // Follows the order that a link needs: the parameters are read first, then the outing and the
  // day are passed on together.
  const open = (params: Parameters<typeof readLink>[0]) => {
    const { outing, day } = readLink(params);
    return loadOuting(outing, day);
  };
  const race = { title: 'Кубок', type: 'RACE', date: '2026-05-08T04:00:00Z' };

  // The first two rows take the timing's figures: 90 s of penalty round to 2 minutes, 20 s to 0,
  // and place 0 becomes null. In the last two the timing gives nothing, so place 9 and 40 points
  // remain from the event's result.
  test.each([
    [{ registered: true, place: 3, effectiveTimeSec: 3725, penaltySec: 90 }, [3, 3725, 2, null]],
    [{ registered: true, place: 0, totalTimeSec: 60, penaltySec: 20 }, [null, 60, 0, null]],
    [{ registered: false }, [9, undefined, undefined, 40]],
    [null, [9, undefined, undefined, 40]],
  ])(
    "a race's day takes its figures from the timing: %j",
    async (timed, [position, totalSec, penaltyMin, ratingPoints]) => {
      serve({
        '/events/7/my-result?day=2026-05-09': {
          event: race,
          day: '2026-05-09',
          dayN: 2,
          distanceKm: 12.3456,
          race: { position: 9, ratingPoints: 40 },
        },
        '/events/7/race/my-result?day=2026-05-09': timed,
      });
      // Covers the link rules too: the first of two event ids counts, and the ride id is ignored
      // beside it.
      const record = await open({ eventId: ['7', '8'], day: '2026-05-09', rideId: 'unread' });
      expect(record).toMatchObject({ note: 'Кубок · день 2', distanceM: 12_346, points: [] });
      expect(record._race).toEqual({ position, totalSec, penaltyMin, ratingPoints });
      // `\s` accepts whichever space the date formatter puts before "г.".
      expect(dateLine(record, true).text).toMatch(/^Гонка · 9 мая 2026\sг\.$/);
    },
  );

  test('a whole race is told by its first day where its track lies, not by an hour', async () => {
    // 19:00 UTC on 7 May is already 8 May at the track's point, five hours ahead.
    const midnight = '2026-05-07T19:00:00Z'; // there
    serve({ '/events/7/my-result': { event: { ...race, date: midnight }, points: [{ lat: 55, lng: 60 }] } });
    const record = await open({ eventId: '7' });
    expect(dateLine(record, true).text).toMatch(/^Гонка · 8 мая 2026\sг\.$/);
  });

  test("a bound ride is shown without its event's result, but an empty answer is no ride", async () => {
    // The slash in the id shows that `apiPath` encodes it: the served key is `a%2Fb`. The event's
    // result is not served, so its request fails and the bare ride must come back.
    const ride = { id: 'a/b', event: { id: 7, ...race } };
    serve({ '/rides/a%2Fb': ride, '/rides/c': null });
    expect(await open({ id: 'a/b' })).toEqual(ride);
    await expect(open({ rideId: 'c' })).rejects.toThrow('Нет соединения с сервером');
    await expect(open({})).rejects.toThrow('Не найдено');
  });
});

test('the head tells the distance, and where the ride came from', () => {
  // Two decimals below 10 000 m and one from there on, chosen before rounding: 9999 m reads
  // "10.00".
  expect([4570, 9999, 10_000, 0].map((distanceM) => kmText({ distanceM }))).toEqual([
    '4.57',
    '10.00',
    '10.0',
    '0',
  ]);
  const marks: OutingRecord[] = [
    { source: 'WATCH' },
    { source: 'APP', hrSource: 'watch' },
    { source: 'IMPORT' },
  ];
  expect(marks.map((record) => dateLine(record, false))).toEqual([
    { text: '', byWatch: ' с часов' },
    { text: '', byWatch: ' пульс с часов' },
    { text: 'импорт файла' },
  ]);
  // Repeated sources are counted but named once: three entries, two names.
  const sources = ['APP', 'WATCH', 'APP'].map((source, id) => ({ id, source }));
  expect(sourcesLine({ sources })).toBe('Собрано из 3 источников: телефон + часы');
});

// In the first row 2500 m in 600 s make 15.0 km/h; with 60 s in motion the expected 12.0 matches
// 3000 m in the full 900 s. A top speed of 0 is a dash. The race row shows the start number and
// the place instead.
test.each<[OutingRecord, number, string[]]>([
  [{}, 600, ['15.0', '—', '10:00']],
  [{}, 60, ['12.0', '—', '5:00']],
  [{ _motoHours: 1.25 }, 600, ['15.0', '—', '1.3']],
  [
    { event: { id: 1, type: 'RACE' }, _startNumber: 7, _motoHours: 0, _race: { position: 2 } },
    600,
    ['#7', '—', '2'],
  ],
])('the tiles of %j with %s s in motion', (record, movingSec, values) => {
  const tiles = tilesOf(
    { distanceM: 3000, durationS: 900, ...record },
    { movingSec, movingM: 2500, maxKmh: 0 },
  );
  expect(tiles.map(({ val }) => val)).toEqual(values);
});

test('a kilometre is shown on the map and the profile, until it is chosen again or the profile is moved', () => {
  // 51 points have 50 gaps of about 50 m, so the track is about 2500 m long. The third kilometre
  // starts at 2000 / 2500 = 0.8 and its end is capped at 1.
  const ride = analyse({ points: track(51) });
  const third = selectKm(FIRST_LOOK, ride, 3, 1);
  expect(third).toMatchObject({
    kmSel: 3,
    view: { from: expect.closeTo(0.8), to: 1 },
    focusBounds: { key: 'km3-1' },
  });
  // The pin stands in the middle of the window: 0.9 of 2500 m.
  expect(third.chartPin!.d).toBeCloseTo(2250, 0);
  // The southern edge is point 40, at latitude 0.01799, so the map fits the kilometre and not the
  // whole track.
  expect(third.focusBounds!.bounds[1]).toBeGreaterThan(0.0179);
  // Choosing it again restores the whole ride and its bounds, but the pin stays.
  expect(selectKm(third, ride, 3, 2)).toMatchObject({
    kmSel: null,
    view: { from: 0, to: 1 },
    chartPin: third.chartPin,
    focusBounds: { key: 'all-2', bounds: [60.1234567, 0, 60.1234567, expect.any(Number)] },
  });
  expect(withView(third, ride, { from: 0.7, to: 0.9 }).kmSel).toBeNull();
});

// Travel over 55 or speed over 0.6 is enough alone, and the sign gives the direction. Down goes
// one step, from full to compact and from compact to leaving; 40 at 0.1 passes neither limit.
test.each([
  ['full', 60, 0, 'compact'],
  ['compact', 10, 0.7, 'leave'],
  ['compact', -60, 0, 'full'],
  ['compact', 40, 0.1, 'compact'],
  ['full', -90, -1, 'full'],
] as const)('the %s panel, dragged by %s at %s, goes to "%s"', (mode, travel, speed, next) => {
  expect(afterDrag(mode, travel, speed)).toBe(next);
});

describe('sharing', () => {
  const statsOf = (record: OutingRecord) => analyse(record).stats;

  test('the text names what is known', () => {
    // 500 m in 100 s make 18 km/h, and eleven points rising by 2 m span 100 to 120 m.
    const record = { note: 'Кубок', distanceM: 500, durationS: 100, points: track(11) };
    const end = `. Записано в OSTRA.VELUND · ${webLink('')}`;
    expect(summaryText({}, statsOf({}), false)).toBe(`Моя поездка${end}`);
    expect(summaryText(record, statsOf(record), true)).toBe(
      `Кубок — 0.50 км за 1:40, набор 20 м, высоты 100–120 м, макс. 18 км/ч${end}`,
    );
  });

  test('the card gets a thinned track with all its breaks', () => {
    // Point 10 survives the thinning because of its break: it is fifth in the card, with latitude
    // 0.0044966 rounded to 0.0045. The breaks are renumbered to the thinned track, so 10 and 12
    // become 4 and 5, and the one at the very start is left out.
    const long = { points: track(1001, { 0: 'pause', 10: 'pause', 12: 'lost' }) };
    const { points, elevs, breaks } = cardRequest(long, statsOf(long));
    expect([points.length, elevs.length, points[4]]).toEqual([335, 167, [0.0045, 60.12346]]);
    expect(breaks).toEqual([
      [4, 'p'],
      [5, 'l'],
    ]);
    // A track without breaks has no such key, not an empty list.
    expect(cardRequest({ points: track(2) }, statsOf({}))).not.toHaveProperty('breaks');
  });

  // Each dot, slash and space becomes one underscore, while the hyphen stays.
  test('an id cannot lead the file elsewhere', () => expect(gpxName('../a b-1')).toBe('ride-___a_b-1.gpx'));
});
