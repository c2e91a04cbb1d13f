import type * as Token from '@/core/api/token';
import { type FileOperation, memoryFiles } from '@/platform/storage/files.memory';
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer, type Trouble } from '@server/index';
import { signIn } from '@server/world';

import {
  type DeviceSnapshot,
  type LiveStats,
  type NewRecordingMeta,
  type PendingTrack,
  type TrackPoint,
} from './records';
import { killApp } from './testing/testPhone';
import { newMeta, ridden, START } from './testing/testRide';
import type * as Delivery from './trackDelivery';
import type * as Queues from './trackQueues';
import type * as Store from './trackStore';

jest.mock('react-native', () => ({ AppState: { addEventListener: jest.fn() } }));
jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));
let mockOnline: boolean;
jest.mock('@/platform/network/network', () => ({ isOnline: async () => mockOnline }));
jest.mock('expo-crypto', () => jest.requireActual('node:crypto'));
jest.mock('@/core/api/mediaHosts', () => ({ rewriteMedia: (text: string) => text, onCdnOff() {} }));
jest.mock('@/platform/device/crashReports', () => ({ crashReports: null }));
jest.mock('@/platform/device/appInfo', () => ({ appVersion: '2.7.0', runtimeVersion: '2.7.0' }));
jest.mock('@/platform/device/updates', () => ({ updates: { embedded: true } }));
jest.mock('@/platform/native/nativeModules', () => ({ nativeModules: {} }));

const disk = new Map<string, string>();
let server: LocalServer;
let store: typeof Store;
let queues: typeof Queues;
let delivery: typeof Delivery;
let token: typeof Token;
let recording: { meta: ReturnType<typeof newMeta>; points: TrackPoint[] } | null;

const signInAs = (id: number) => token.persistToken(signIn(server.world, server.world.accounts[id - 1]!));

/** The app starts anew: its memory is gone, disk and server stay. `before` runs within each file operation. */
async function start(before?: (operation: FileOperation) => void | Promise<void>) {
  jest.resetModules();
  jest.doMock('@/platform/storage/files', () => ({ documents: memoryFiles({ disk, before }) }));
  store = jest.requireActual('./trackStore');
  queues = jest.requireActual('./trackQueues');
  delivery = jest.requireActual('./trackDelivery');
  token = jest.requireActual('@/core/api/token');
  recording = null;
  delivery.connectRecorder({
    sendFarewells: async () => {},
    getRecordingMeta: () => recording?.meta ?? null,
    getLiveTrack: () => [...(recording?.points ?? [])],
    getLiveStats: () => recording && ({ startTs: START, elapsedMs: 60_000 } as LiveStats),
    drainNativeSources: async () => {},
    stopLiveTransmission: async () => void (recording = null),
    getDeviceSnapshot: async () => ({ batt: 80 }) as DeviceSnapshot,
  });
  await signInAs(1);
}

beforeAll(async () => {
  killApp(); // notes every timer from now on
  server = await serveApp();
});
afterAll(async () => {
  killApp();
  await server.close();
});
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  reseed(server);
  server.seen.length = 0;
  disk.clear();
  mockOnline = true;
  await start();
});

const record = (id: string, points: TrackPoint[], change: Partial<NewRecordingMeta> = {}) => {
  recording = { meta: newMeta(id, change), points };
};
const queue = (id: string, change: Partial<PendingTrack> = {}) =>
  queues.enqueuePending({ id, kind: 'ride', eventId: null, points: ridden(10), owner: '1', ...change });
const posts = (path: string) => server.seen.filter((asked) => asked.method === 'POST' && asked.path === path);

async function until(done: () => boolean) {
  for (let i = 0; !done() && i < 1000; i++) await new Promise((resolve) => setTimeout(resolve, 1));
}

// ——— The queue ———

test.each<[Partial<PendingTrack>, string, object]>([
  [{ kind: 'ride', note: 'Таганай' }, '/rides', { id: 'a', note: 'Таганай', device: null }],
  [{ kind: 'participant', eventId: '7' }, '/events/7/participant-track', { id: 'a', device: null }],
  [
    { kind: 'route', eventId: '7', classId: '2', day: 1 },
    '/events/7/routes',
    { classId: '2', day: 1, name: 'Записанный трек', allowedDeviation: 50, penaltySeconds: 60 },
  ],
  [{ kind: 'qualification', eventId: '7?x=/' }, '/events/7%3Fx%3D%2F/qualification/track', { filename: 'recorded.gpx' }], // prettier-ignore
])('a track of %j goes to %s', async (change, path, body) => {
  await queue('a', change);
  await delivery.trySyncPending();
  expect(posts(path)[0]!.body).toMatchObject(body);
  expect(disk.size).toBe(0);
});

test.each<[string, Trouble, Partial<PendingTrack>, 'waiting' | 'failed', object]>([
  ['a second refusal', { status: 400 }, { attempts: 1 }, 'waiting', { attempts: 2, lastStatus: 400 }],
  ['a third refusal', { status: 400 }, { attempts: 2 }, 'failed', { attempts: 3, lastStatus: 400 }],
  ['a server in trouble', { status: 503 }, { attempts: 48 }, 'waiting', { attempts: 49 }],
  ['its 50th trouble', { status: 503 }, { attempts: 49 }, 'failed', { attempts: 50 }],
  ['its 50th answer that confirms nothing', { status: 200, body: '{}' }, { attempts: 49 }, 'failed', { attempts: 50 }], // prettier-ignore
  ['too many requests', { status: 429 }, { attempts: 5 }, 'waiting', { attempts: 6 }],
  ['no network', { cut: 'before' }, { attempts: 2 }, 'waiting', { attempts: 3, lastStatus: null }],
  [
    'a public Wi-Fi’s own page',
    { status: 200, body: '<html>' },
    { attempts: 49 },
    'waiting',
    { attempts: 49 },
  ],
  ['a token that ran out', { status: 401 }, { attempts: 2 }, 'waiting', { attempts: 2, lastStatus: 401 }],
  ['nothing worth keeping', {}, { points: ridden(2) }, 'failed', { lastStatus: 200, reason: 'Слишком короткая запись — сервер такие не сохраняет' }], // prettier-ignore
  ['an unknown kind', {}, { kind: 'lap' as 'ride', attempts: 49 }, 'failed', { lastStatus: null }],
])('after %s a track is where it belongs', async (_, trouble, change, where, expected) => {
  const end = Object.keys(trouble).length ? server.trouble({ ...trouble, method: 'POST' }) : () => {};
  await queue('a', change);
  await delivery.trySyncPending();
  end();
  await signInAs(1);
  const { waiting, failed } = await delivery.pendingOverview();
  expect({ waiting: waiting.length, failed: failed.length }).toEqual({ waiting: 0, failed: 0, [where]: 1 });
  expect([...waiting, ...failed][0]).toMatchObject(expected);
});

test('while the phone says that it is offline, no attempt counts', async () => {
  mockOnline = false;
  await queue('a', { attempts: 49 });
  server.trouble({ path: '/rides', cut: 'before', times: 1 });
  await delivery.trySyncPending();
  expect(await delivery.pendingOverview()).toMatchObject({ waiting: [{ attempts: 49 }], failed: [] });
});

test.each<[Partial<PendingTrack>, string[]]>([
  [{ kind: 'ride' }, ['', '{}', '[]', 'null', '"ok"']],
  [{ kind: 'participant', eventId: '7' }, ['', '{}', '[]', 'null', '"ok"']],
  [{ kind: 'qualification', eventId: '7' }, ['', '{}', '[]', 'null', '"ok"']],
  [{ kind: 'route', eventId: '7', classId: '2', day: 1 }, ['', '{}', '[]', 'null', '"ok"', '{"ok":true}']],
])('a stranger’s 200 takes no track of %j from the phone', async (change, bodies) => {
  await queue('a', change);
  for (const body of bodies) {
    server.trouble({ method: 'POST', status: 200, body, times: 1 });
    await delivery.trySyncPending();
    expect(await queues.listPending()).toMatchObject([{ id: 'a' }]);
  }
  await delivery.trySyncPending();
  expect(disk.size).toBe(0);
});

test('an event may take a ride without naming it', async () => {
  await queue('a', { kind: 'participant', eventId: '7' });
  server.trouble({ method: 'POST', status: 200, body: { ok: true }, times: 1 });
  await delivery.trySyncPending();
  expect(disk.size).toBe(0);
});

test('a failing disk throws into no screen, promises nothing and loses nothing', async () => {
  await queue('waits');
  await queue('refused');
  await queues.movePendingToFailed('refused');
  const before = new Map(disk);
  await start(() => {
    throw new Error('EIO');
  });
  expect(
    await Promise.all([
      delivery.countPendingTracks(),
      delivery.pendingOverview(),
      delivery.retryFailedTrack('refused'),
      delivery.attachVehicleLog('waits', { motoId: 'm1', hours: 80 }),
      delivery.queuedTrackGpx('waits'),
      delivery.deleteFailedTrack('refused'),
    ]),
  ).toEqual([0, { waiting: [], failed: [] }, false, false, null, undefined]);
  expect(disk).toEqual(before);
});

test.each<[string, Trouble[], number]>([
  ['two requests without an answer in a row', [{ cut: 'before' }, { cut: 'before' }], 2],
  ['an answer in between', [{ cut: 'before' }, { status: 500 }, { cut: 'before' }], 4],
  ['a token that ran out', [{ status: 401 }], 1],
  ['two answers that confirm nothing', [{ status: 200, body: '{}' }, { status: 200, body: '{}' }], 4], // prettier-ignore
])('a pass meets %s', async (_, troubles, sent) => {
  for (const id of ['a', 'b', 'c', 'd']) await queue(id);
  for (const trouble of troubles) server.trouble({ ...trouble, path: '/rides', times: 1 });
  await delivery.trySyncPending();
  expect(posts('/rides')).toHaveLength(sent);
});

test('a track of another account waits for its owner', async () => {
  await queue('theirs', { owner: '2' });
  await delivery.trySyncPending();
  expect([posts('/rides').length, await delivery.countPendingTracks()]).toEqual([0, 0]);
  record('mine', ridden(20), { owner: '1' });
  await signInAs(2);
  await delivery.onAuthChanged();
  expect(server.world.rides).toMatchObject([{ id: 'theirs', ownerId: 2 }]);
  expect(await queues.listPending()).toMatchObject([{ id: 'mine', owner: '1', attempts: 0 }]);
});

test('a pass that hung is overtaken, and then leaves everything to the next one', async () => {
  await queue('a');
  await queue('b');
  server.trouble({ path: '/rides', delayMs: 60, times: 1 });
  const now = Date.now();
  const clock = jest.spyOn(Date, 'now');
  const hung = delivery.trySyncPending();
  await until(() => posts('/rides').length > 0);
  clock.mockReturnValue(now + 4 * 60_000);
  await delivery.trySyncPending();
  expect(posts('/rides')).toHaveLength(1);
  clock.mockReturnValue(now + 6 * 60_000);
  await delivery.trySyncPending();
  clock.mockRestore();
  await hung;
  expect(posts('/rides').map(({ body }) => body.id)).toEqual(['a', 'b']);
  expect(disk.size).toBe(0);
});

// ——— Engine hours ———

const hours = () => posts('/garage/m1/log-outing').map(({ body }) => body);

test('engine hours follow their ride, whenever the rider has typed them', async () => {
  await queue('early');
  await queue('late');
  expect(await delivery.attachVehicleLog('early', { motoId: 'm1', deltaHours: 1.25 })).toBe(true);
  server.trouble({ path: '/rides', delayMs: 30, times: 1 });
  const pass = delivery.trySyncPending();
  await until(() => posts('/rides').length > 0);
  expect(await delivery.attachVehicleLog('early', { motoId: 'm1', deltaHours: 1.5 })).toBe(true); // corrected
  await pass;
  expect(await delivery.attachVehicleLog('late', { motoId: 'm1', hours: 80 })).toBe(true); // already delivered
  await until(() => disk.size === 0);
  expect(hours()).toEqual([
    { rideId: 'early', eventId: null, deltaHours: 1.5 },
    { rideId: 'late', eventId: null, hours: 80 },
  ]);
  expect(await delivery.attachVehicleLog('unknown', { motoId: 'm1', hours: 80 })).toBe(false);
});

test.each([
  [404, 0],
  [408, 1],
  [429, 1],
  [503, 1],
  [200, 1], // a public Wi-Fi's page
])('engine hours answered %i: %i left', async (status, left) => {
  // prettier-ignore
  await queues.enqueueVehicleLog({ id: 'a', owner: '1', eventId: null, rideId: 'a', motoId: 'm1', hours: 5 });
  server.trouble({ path: '/garage/m1/log-outing', status, body: '<h1>Wi-Fi</h1>', times: 1 });
  await delivery.trySyncPending();
  expect(await queues.listVehicleLogs()).toHaveLength(left);
});

// ——— The end of a ride, and the next one ———

test('a finished ride arrives with its name, its times and the phone’s state', async () => {
  record('a', ridden(20));
  expect(await delivery.finishActiveRecording({ note: 'Таганай' })).toMatchObject({
    ok: true,
    res: { id: 'a' },
  });
  const startedAt = new Date(START).toISOString();
  expect(server.world.rides).toMatchObject([
    { note: 'Таганай', startedAt, movingTimeS: 60, device: { batt: 80 } },
  ]);
});

test('two presses finish a ride once, and the next ride begun meanwhile stays on the disk', async () => {
  record('a', ridden(20));
  await store.beginActive(recording!.meta);
  server.trouble({ path: '/rides', delayMs: 60, times: 1 });
  const presses = [delivery.finishActiveRecording(), delivery.finishActiveRecording()];
  await until(() => posts('/rides').length > 0);
  presses.push(delivery.finishActiveRecording());
  record('b', ridden(20));
  await store.beginActive(recording!.meta);
  await store.appendPoints(ridden(20));
  await delivery.saveOrphanRecording(); // the question about an older ride, answered late
  await delivery.discardOrphanRecording();
  expect(new Set((await Promise.all(presses)).map((result) => JSON.stringify(result))).size).toBe(1);
  expect(posts('/rides')).toHaveLength(1);
  expect(await store.readActive()).toMatchObject({ meta: { id: 'b' }, points: ridden(20) });
});

test('a ride that is found too short after its rider was told that it waits is kept for him', async () => {
  const realTimeout = setTimeout;
  const impatient = (work: () => void, ms?: number) => realTimeout(work, ms === 4900 ? 1 : ms);
  const timers = jest.spyOn(globalThis, 'setTimeout').mockImplementation(impatient as typeof setTimeout);
  server.trouble({ path: '/rides', delayMs: 100, times: 1 });
  record('a', ridden(2));
  expect(await delivery.finishActiveRecording()).toEqual({ queued: true, id: 'a' });
  await delivery.attachVehicleLog('a', { motoId: 'm1', hours: 80 });
  timers.mockRestore();
  await until(() => delivery.replyTo('a') !== null);
  expect(await delivery.pendingOverview()).toMatchObject({
    waiting: [],
    failed: [{ id: 'a', lastStatus: 200 }],
  });
  expect(hours()).toEqual([]);
});

test('a ride without points leaves nothing behind, but an unreadable one is kept', async () => {
  record('a', ridden(1));
  await store.beginActive(recording!.meta);
  await store.appendPoints(ridden(1));
  expect(await delivery.finishActiveRecording()).toEqual({ ok: true, empty: true });
  expect(disk.size).toBe(0);

  await store.beginActive(newMeta('b'));
  await store.appendPoints(ridden(20));
  await start(({ kind, path }) => {
    if (kind === 'read' && path.includes('seg-')) throw new Error('EIO');
  });
  expect(await delivery.saveOrphanRecording()).toBe(false);
  await start();
  expect(await delivery.finishActiveRecording()).toEqual({ queued: true, fromDisk: true });
  await until(() => disk.size === 0);
});

test('a ride that can be neither queued nor sent stays where it is', async () => {
  await start(({ kind, path }) => {
    if (kind === 'write' && path.includes('pending')) throw new Error('ENOSPC');
  });
  record('a', ridden(20));
  await store.beginActive(recording!.meta);
  await store.appendPoints(ridden(20));
  server.trouble({ path: '/rides', cut: 'before', times: 1 });
  await expect(delivery.finishActiveRecording()).rejects.toThrow('Нет соединения с сервером');
  expect((await store.readActive())!.points).toEqual(ridden(20));
});

test.each(['room on the disk', 'a network'])('… and goes out whole as soon as there is %s', async (what) => {
  let isFull = false;
  await start(({ kind }) => {
    if (isFull && kind === 'write') throw new Error('ENOSPC');
  });
  record('a', ridden(40));
  await store.beginActive(recording!.meta);
  await store.appendPoints(ridden(20));
  isFull = true;
  await store.appendPoints(ridden(20, 20));
  const networkIsBack = server.trouble({ path: '/rides', cut: 'before' });
  await expect(delivery.finishActiveRecording()).rejects.toThrow();

  if (what === 'a network') networkIsBack();
  else isFull = false;
  await delivery.trySyncPending();
  if (what !== 'a network') expect((await queues.readPending('a'))!.points).toEqual(ridden(40));
  networkIsBack();
  await delivery.trySyncPending();
  expect(server.world.rides.map(({ points }) => points)).toEqual([ridden(40)]);
  expect(disk.size).toBe(0);
});

test('the rider sends a refused track again', async () => {
  await queue('a', { attempts: 2 });
  server.trouble({ path: '/rides', status: 403, times: 2 });
  await delivery.trySyncPending();
  expect(await delivery.retryFailedTrack('a')).toBe(false);
  const { failed } = await delivery.pendingOverview();
  expect(failed).toMatchObject([{ id: 'a', reason: 'Нет доступа: вы не участник этого события' }]);
  expect(await delivery.retryFailedTrack('a')).toBe(true);
  expect(await delivery.queuedTrackGpx('a')).toBeNull();
});
