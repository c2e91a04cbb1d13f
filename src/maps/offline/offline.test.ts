/*
 * Runs the offline map modules together against a local server, with the phone's storage, network
 * state and tile server replaced by mocks. Tests arrange a state by writing to `mockDisk`,
 * changing `mockPhone` or telling the server how to answer its next request, then check the
 * returned value and what is left on the disk. The modules are loaded once and keep their memory
 * from test to test; `beforeEach` resets the disk, the phone, the recorded requests and the tile
 * server's origin.
 */
import { type Box } from '@/platform/map/surface.types';
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';

import { gridKeyFor } from './gridKey';

/**
 * Path to text, the whole storage of the phone. Jest lifts `jest.mock` above the other statements
 * and lets its factories refer to outer variables whose names begin with `mock`, so the prefix has
 * to stay.
 */
const mockDisk = new Map<string, string>();
/**
 * `wifi` may be null for a network of unknown kind; `starts` counts the attempts to start the tile
 * server.
 */
const mockPhone = { wifi: false as boolean | null, reachable: true, serves: true, starts: 0 };
jest.mock('@/platform/storage/files', () => ({
  documents: require('@/platform/storage/files.memory').memoryFiles({ disk: mockDisk }),
}));
// The fields are read at the moment of the call, so a test can change the network halfway through.
jest.mock('@/platform/network/network', () => ({
  isOnWifi: async () => mockPhone.wifi,
  isReachable: async () => mockPhone.reachable,
}));
jest.mock('@/platform/map/tileServer', () => ({
  tileServer: {
    async start() {
      mockPhone.starts++;
      if (!mockPhone.serves) throw new Error('no server');
      return 'tiles://packs';
    },
  },
}));

/**
 * Required from `beforeAll` once the server is up, whereas a plain import would run these modules
 * before it.
 */
const load = () => ({
  ...(require('./packs') as typeof import('./packs')),
  ...(require('./download') as typeof import('./download')),
  ...(require('./autoCache') as typeof import('./autoCache')),
  ...(require('./localTiles') as typeof import('./localTiles')),
  ...(require('./darkStyle') as typeof import('./darkStyle')),
  ...(require('./packStyles') as typeof import('./packStyles')),
  ...(require('./areaLayer') as typeof import('./areaLayer')),
  ...(require('@/core/api/token') as typeof import('@/core/api/token')),
});

/**
 * West, south, east, north. The point functions take latitude first, so (55.1, 60.1) is the middle
 * of this box.
 */
const AREA: Box = [60, 55, 60.2, 55.2];
/**
 * 13 is the zoom that `ensureAreaCached` uses by default; `downloadAreaPack` asks for 14, but its
 * pack takes the key that the reply names.
 */
const KEY = gridKeyFor(AREA, 13);
const DAY_MS = 86_400_000;
const RACE = EVENT.race.ahead;

let server: LocalServer;
let app: ReturnType<typeof load>;
let token: string;

beforeAll(async () => {
  server = await serveApp();
  app = load();
  token = signIn(server.world, server.world.accounts[0]!);
  await app.persistToken(token);
});
afterAll(() => server.close());
beforeEach(() => {
  // Emptied in place, because the storage mock holds this same Map.
  mockDisk.clear();
  server.seen.length = 0;
  app.stopTileServer();
  Object.assign(mockPhone, { wifi: false, reachable: true, serves: true, starts: 0 });
});
afterEach(() => jest.restoreAllMocks());

const answerOnce = (status: number, body: unknown) => server.trouble({ times: 1, status, body });
/**
 * Writes a description without archives, which is enough for the lists and the budget: they go by
 * meta.json.
 */
const putPack = (key: string, meta: object) => mockDisk.set(`offline/${key}/meta.json`, JSON.stringify(meta));
const keys = async () => (await app.listOfflinePacks()).map(({ eventId }) => eventId);
/** Any small file will do for an archive. */
const fileAt = (name: string) => `${server.origin}/maptiles/${name}`;
const smallPack = { key: KEY, bbox: AREA, sizes: { map: 5 } };

// Swapped corners give the same key, and the whole world is clamped to tiles 0 to 2047. Longitude
// 60.7 falls in column floor(240.7 / 360 × 2048) = 1369. Rows count from the north, so the
// northern 628 comes before the southern 630.
test.each<[Box, string]>([
  [[60.5, 56.7, 60.7, 56.9], 'g11z13_1368_628_1369_630'],
  [[60.7, 56.9, 60.5, 56.7], 'g11z13_1368_628_1369_630'],
  [[-180, -90, 180, 90], 'g11z13_0_0_2047_2047'],
])('the area %j has the key %s', (bbox, key) => {
  expect(gridKeyFor(bbox, 13)).toBe(key);
});

describe('downloading', () => {
  test("an event's pack holds every archive and letter, and a style that reads them", async () => {
    const percents: number[] = [];
    const meta = await app.downloadOfflinePack({ eventId: RACE, token, onProgress: (p) => percents.push(p) });
    expect(percents).toEqual([21, 43, 64, 85, 95, 100]);
    // No `bbox` was wished for, and JSON leaves out the undefined field.
    expect(server.seen.map(({ body }) => body)).toEqual([{ maxzoom: 14 }]);
    // Four archives, seven ranges of letters and the description; nothing remains in `incoming/`.
    expect(mockDisk.size).toBe(4 + 7 + 1);
    expect(meta).toMatchObject({ eventId: RACE, hasSat: true, bbox: undefined });
    expect(meta.style!.sources!.omt!.url).toBe(`pmtiles://memory://offline/${RACE}/map.pmtiles`);
    expect(JSON.stringify(meta.style)).not.toContain('http');
  });

  test('a second download that breaks leaves the pack as it was', async () => {
    answerOnce(200, { ...smallPack, files: { map: fileAt('style.json') } });
    await app.downloadAreaPack({ bbox: AREA, token });
    // A copy, since `mockDisk` itself goes on changing.
    const before = new Map(mockDisk);
    // The new map differs in content from the stored one, so a file that slipped into the pack
    // before the terrain failed would show in the comparison.
    answerOnce(200, {
      ...smallPack,
      files: { map: fileAt('style-dark.json'), terrain: fileAt('gone.pmtiles') },
    });
    await expect(app.downloadAreaPack({ bbox: AREA, token })).rejects.toMatchObject({ status: 404 });
    expect(mockDisk).toEqual(before);
  });

  test('a phone that is full in the last moment keeps no map without its letters', async () => {
    const { documents } = require('@/platform/storage/files') as typeof import('@/platform/storage/files');
    // Taken before the spy replaces it, so that files other than letters still arrive through the
    // real function.
    const { download } = documents;
    jest.spyOn(documents, 'download').mockImplementation(async (url, path) => {
      if (path.includes('/fonts/')) throw new Error('write failed: ENOSPC (No space left on device)');
      await download(url, path);
    });
    answerOnce(200, { ...smallPack, files: { map: fileAt('style.json') } });
    await expect(app.downloadAreaPack({ bbox: AREA, token })).rejects.toThrow('ENOSPC');
    expect(await keys()).toEqual([]);
  });

  test('a key cannot lead out of the store', async () => {
    mockDisk.set('tracks/meta.json', '{}');
    // The key comes from the reply and becomes a folder name, here one that would lead to the file
    // above.
    answerOnce(200, { key: '../tracks', files: { map: fileAt('style.json') } });
    await expect(app.downloadAreaPack({ bbox: AREA, token })).rejects.toThrow('Недопустимое имя района');
    putPack('7', {});
    await app.deleteOfflinePack('');
    expect([...mockDisk.keys()]).toEqual(['tracks/meta.json', 'offline/7/meta.json']);
  });

  const NOT_COVERED = 'Офлайн-карта пока есть только для России, Беларуси и Казахстана';
  test.each([
    ['area', 400, { error: 'out_of_coverage' }, NOT_COVERED],
    ['area', 400, '<html>', 'Слишком большой район'],
    ['area', 503, {}, 'Сервер не нарезал район (503)'],
    ['event', 422, { error: 'out_of_coverage' }, NOT_COVERED],
    ['event', 400, { error: 'Маршрут ещё не готов' }, 'Маршрут ещё не готов'],
    ['event', 400, { error: 'no_route' }, 'У события пока нет маршрута для карты'],
    ['event', 200, '<html>', 'Сервер не нарезал район (200)'],
    ['event', 200, {}, 'Сервер не нарезал район (200)'],
  ])('%s, answered %i %j: "%s"', async (kind, status, body, message) => {
    // The two replies with status 200 fail in different places: a body that is not JSON in the
    // request itself, an empty object later, when `store` finds no archive in it.
    answerOnce(status, body);
    const download = kind === 'area' ? app.downloadAreaPack : app.downloadOfflinePack;
    await expect(download({ bbox: AREA, eventId: RACE, token })).rejects.toThrow(message);
    expect(await keys()).toEqual([]);
  });
});

describe('the automatic cache', () => {
  test('takes an area once, on a mobile network without pictures; they can be added', async () => {
    // Started together, so the second call joins the download of the first. The count of requests
    // further down proves it: one cut for both.
    const twice = [app.ensureAreaCached(AREA, token), app.ensureAreaCached(AREA, token)];
    expect(await Promise.all(twice)).toEqual([{ cached: true }, { cached: true }]);
    expect(await app.ensureAreaCached(AREA, token)).toEqual({ skipped: true });
    const pack = (await app.getOfflinePack(KEY))!;
    expect([pack.hasSat, Object.keys(pack.sizes!)]).toEqual([false, ['map', 'contours', 'terrain']]);

    await app.topUpPackSat(KEY, token);
    // The second top-up finds `hasSat` set and returns the pack without asking the server.
    expect(await app.topUpPackSat(KEY, token)).toMatchObject({
      hasSat: true,
      createdAt: pack.createdAt,
      sizes: { ...pack.sizes, sat: expect.any(Number) },
    });
    expect(server.seen.map(({ body }) => body.bbox)).toEqual([AREA, pack.bbox]);
    expect(await app.offlineSatUrlForPoint(55.1, 60.1)).toBe(`pmtiles://tiles://packs/${KEY}/sat.pmtiles`);
  });

  test('waits for a Wi-Fi when told to, until everything is cleared', async () => {
    await app.setWifiOnly(true);
    expect(await app.ensureAreaCached(AREA, token)).toEqual({ skipped: 'wifi_only' });
    mockPhone.wifi = true;
    await app.ensureAreaCached(AREA, token);
    expect(await app.listOfflinePacks()).toMatchObject([{ eventId: KEY, hasSat: true }]);
    // The settings go with the packs, so the Wi-Fi wish falls back to false.
    await app.clearAllOfflinePacks();
    expect([mockDisk.size, await app.getWifiOnly()]).toEqual([0, false]);
  });

  test('frees the room that a download took which the phone has killed', async () => {
    putPack('own', {});
    // A finished pack with a broken second download, and a folder that never got its description.
    // Neither key has been downloaded in these tests, so no queue protects them.
    for (const path of ['own/map.pmtiles', 'own/incoming/map.pmtiles', 'killed/incoming/map.pmtiles'])
      mockDisk.set(`offline/${path}`, '');
    // Written to put prefs.json among the pack folders, where the clearing has to step over it.
    await app.setWifiOnly(false);
    await app.ensureAreaCached(AREA, token);
    const left = [...mockDisk.keys()].filter((path) => !path.includes(KEY));
    expect(left).toEqual(['offline/own/meta.json', 'offline/own/map.pmtiles', 'offline/prefs.json']);
  });

  test('drops its oldest packs down to the budget, and none of the rider’s own', async () => {
    // Half of the budget of 2^30 bytes. Three such packs exceed it; after the oldest goes, the two
    // left equal it exactly, which still fits. The rider's own 4 GiB are not counted.
    const half = { map: 2 ** 29 };
    putPack('newest', { auto: true, createdAt: 3, sizes: half });
    putPack('oldest', { auto: true, createdAt: 1, sizes: half });
    putPack('middle', { auto: true, createdAt: 2, sizes: half });
    putPack('own', { createdAt: 0, sizes: { map: 2 ** 32 } });
    await app.enforceAutoBudget();
    expect(await keys()).toEqual(['newest', 'middle', 'own']);
  });

  test('a pack that is deleted while its pictures arrive does not come back', async () => {
    putPack(KEY, { bbox: AREA });
    // Holds back the reply to the cut, so that the deletion is done before the pictures are to be
    // stored.
    server.trouble({ times: 1, delayMs: 30 });
    const topUp = app.topUpPackSat(KEY, token);
    await app.deleteOfflinePack(KEY);
    await expect(topUp).rejects.toThrow('Пак не найден');
    expect(mockDisk.size).toBe(0);
  });
});

describe('styles', () => {
  // Its single source is `omt`, so from the dark style a pack with it can draw that source and
  // layers that need none.
  const light = { glyphs: 'stored', sources: { omt: { url: 'stored' } }, layers: [] };

  test('the dark copy keeps only what the pack can draw, in the pack’s font', async () => {
    putPack('7', { bbox: AREA, style: light });
    const layer = (id: string, source?: string) => ({ id, source, type: 'line' });
    const names = { id: 'names', source: 'omt', type: 'symbol', layout: { 'text-font': ['Night Italic'] } };
    const dark = {
      glyphs: 'online',
      terrain: { source: 'contours' },
      sources: { omt: {}, contours: {}, photos: {} },
      layers: [layer('ground'), layer('heights', 'contours'), layer('photos', 'photos'), names],
    };
    mockDisk.set('style-dark.json', JSON.stringify(dark));

    // The phone has internet here, so the pack is not used even though the point, a corner of the
    // area, counts as inside.
    expect(await app.styleForPointViaServer(55, 60, { dark: true })).toBeNull();
    mockPhone.reachable = false;
    // South of the area's edge at 55.
    expect(await app.styleForPointViaServer(54.99, 60, { dark: true })).toBeNull();
    putPack(RACE, { style: light }); // cut around the event: its bounds are not known
    expect(await app.styleForPointViaServer(54.99, 60, { eventId: 'another' })).toBeNull();
    expect(await app.styleForPointViaServer(54.99, 60, { eventId: RACE })).toMatchObject({ sources: {} });
    expect(await app.styleForPointViaServer(55, 60, { dark: true })).toEqual({
      glyphs: 'tiles://packs/7/fonts/{fontstack}/{range}.pbf',
      sources: { omt: { url: 'pmtiles://tiles://packs/7/map.pmtiles' } },
      layers: [layer('ground'), { ...names, layout: { 'text-font': ['NotoSans'] } }],
    });
  });

  test('without a tile server the stored style stands in, and the next caller tries again', async () => {
    putPack('7', { style: light, hasSat: true });
    // The map's host still answers, so the stored style is not needed.
    expect(await app.offlineStyleIfNeeded('7')).toBeNull();
    jest.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('offline'));
    mockPhone.serves = false;
    expect(await app.offlineStyleIfNeeded('7')).toEqual(light);
    expect(await app.offlineSatUrl('7')).toBe('pmtiles://memory://offline/7/sat.pmtiles');
    // The failed start was forgotten, so a new one is tried, and the two simultaneous callers
    // share it.
    Object.assign(mockPhone, { serves: true, starts: 0 });
    const served = await Promise.all([app.styleViaLocalServer('7'), app.offlineStyleIfNeeded('7')]);
    expect([served[0]!.glyphs, served[1], mockPhone.starts]).toEqual([
      expect.stringMatching(/^tiles/),
      served[0],
      1,
    ]);
  });

  // At 23 hours the copy is still fresh and the rejecting fetch is not reached. At 25 a refused
  // request still reports a usable copy, while a broken connection or a page that is not JSON
  // reports false; the file stays in each case.
  test.each<[number, () => Promise<Response>, boolean]>([
    [23, () => Promise.reject(new Error('not to be asked')), true],
    [25, async () => new Response('{}', { status: 500 }), true],
    [25, () => Promise.reject(new Error('offline')), false],
    [25, async () => new Response('<html>'), false],
  ])('a dark copy of %i hours outlives a failed refresh (%#)', async (hours, answer, outcome) => {
    expect(await app.cacheDarkStyle()).toBe(true);
    const copy = mockDisk.get('style-dark.json');
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + hours * 3_600_000);
    jest.spyOn(globalThis, 'fetch').mockImplementation(answer);
    expect([await app.cacheDarkStyle(), mockDisk.get('style-dark.json')]).toEqual([outcome, copy]);
  });
});

describe('the area layer', () => {
  test('is kept by its cell, and an empty reply does not replace it', async () => {
    const layer = await app.getAreaLayer(55.1, 59.8);
    expect([server.seen[0]!.path, layer!.tracks!.length > 0]).toEqual([
      '/map-layer?lat=55.1000&lng=59.8000&r=40',
      true,
    ]);
    answerOnce(200, null);
    expect(await app.getAreaLayer(55.1, 59.8)).toEqual(layer);
    answerOnce(500, {});
    expect(await app.getAreaLayer(55.1, 59.8)).toEqual(layer);
  });

  // The point lies in cell c_-2_0, as -2.5 rounds to -2 and -0.5 to zero. First row: its own cell
  // is past 14 days, and the step +1 finds c_-1_0 before -1 could reach c_-3_0. Second: nothing is
  // fresh, so its own cell answers despite its age. Third: c_-2_1 is stale, and c_-2_2 lies two
  // columns away and is not looked at.
  test.each<[Record<string, number>, string | null]>([
    [{ 'c_-2_0': 20, 'c_-1_0': 3, 'c_-3_0': 1 }, 'c_-1_0'],
    [{ 'c_-2_0': 20, 'c_-2_1': 15 }, 'c_-2_0'],
    [{ 'c_-2_1': 15, 'c_-2_2': 1 }, null],
  ])('of cells aged %j days, %s answers for a failed request', async (ages, expected) => {
    for (const [cell, days] of Object.entries(ages)) {
      // The data is the cell's own name, so the answer tells which file it came from.
      mockDisk.set(`areaLayer/${cell}.json`, JSON.stringify({ ts: Date.now() - days * DAY_MS, data: cell }));
    }
    answerOnce(500, {});
    expect(await app.getAreaLayer(-0.5, -0.1)).toBe(expected);
  });
});
