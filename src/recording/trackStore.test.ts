/*
 * Runs the recording store and its delivery queues against a disk that is only a map in memory.
 * Each test begins with an empty map and freshly loaded modules, then plays a ride through begin,
 * append and read. A second call of start() in mid-test acts as a kill of the app: what the store
 * kept in memory is lost, while the map stays. Disk errors come from one hook that the tests swap,
 * so a failure lasts until the hook is reset or the app starts anew.
 */
import { type FileOperation, memoryFiles } from '@/platform/storage/files.memory';

import { newMeta, ridden } from './testing/testRide';
import type * as Queues from './trackQueues';
import type * as Store from './trackStore';

jest.mock('@/platform/device/crashReports', () => ({ crashReports: null }));
jest.mock('expo-crypto', () => jest.requireActual('node:crypto'));

const disk = new Map<string, string>();
let before: (operation: FileOperation) => void = () => {};
let store: typeof Store;
let queues: typeof Queues;

/** The app starts anew: its memory is gone, the disk stays. */
function start() {
  // Failures end with a restart, so a test that wants them afterwards has to call failAll after
  // start().
  before = () => {};
  // The store keeps its open recording and its unsaved points in module variables. Only a fresh
  // module registry empties them.
  jest.resetModules();
  // This has to come before the store is loaded, which imports the files module. The inner arrow
  // looks the hook up at each call, so a test can replace it later.
  jest.doMock('@/platform/storage/files', () => ({
    documents: memoryFiles({ disk, before: (o) => before(o) }),
  }));
  store = jest.requireActual('./trackStore');
  queues = jest.requireActual('./trackQueues');
}
beforeEach(() => {
  disk.clear();
  start();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});

/**
 * A path that is not on the disk gives null instead of a parse error.
 */
const stored = (path: string) => JSON.parse(disk.get(`tracks/${path}`) ?? 'null');
/**
 * Pairs each points file with its number of points: the slice takes 002 out of seg-002.json.
 */
const sizes = () =>
  [...disk.keys()]
    .filter((path) => path.includes('seg-'))
    .sort()
    .map((path) => [path.slice(-8, -5), JSON.parse(disk.get(path)!).length]);
const failAll = (kind: FileOperation['kind'], path: string) => {
  before = (operation) => {
    if (operation.kind === kind && operation.path.includes(path)) throw new Error('EIO');
  };
};

test('points lie in files of 200, also across a restart', async () => {
  await store.beginActive(newMeta('a'));
  await store.appendPoints(ridden(450), { count: 450 });
  expect(sizes()).toEqual([['000', 200], ['001', 200], ['002', 50]]); // prettier-ignore
  start();
  // The last file holds 50 points, fewer than 200, so it is opened again and the next 150 fill it
  // up.
  await store.resumeActiveTail();
  await store.appendPoints(ridden(150, 450), { count: 600 });
  expect(sizes()).toEqual([['000', 200], ['001', 200], ['002', 200]]); // prettier-ignore
  start();
  await store.resumeActiveTail();
  // Now the last file is full. Point 600 has to open file 003, and the read joins all four in the
  // order of their names.
  await store.appendPoints(ridden(1, 600), { count: 601 });
  expect(await store.readActive()).toEqual({ meta: { ...newMeta('a'), count: 601 }, points: ridden(601) });
});

// A failed beginning stays in memory and is tried again by the next save. Points leave the unsaved
// list only after their file is written, so the first 20 go out together with the next 20.
test.each<[string, FileOperation['kind'], string]>([
  ['the new folder cannot be written', 'write', 'meta'],
  ['the disk is full', 'write', 'seg-'],
  ['a file cannot be moved into place', 'move', 'seg-'],
])('when %s, the next write makes up for it', async (_, kind, path) => {
  failAll(kind, path);
  await store.beginActive(newMeta('a'));
  await store.appendPoints(ridden(20), { count: 20 });
  before = () => {};
  await store.appendPoints(ridden(20, 20), { count: 40 });
  expect(await store.readActive()).toEqual({ meta: { ...newMeta('a'), count: 40 }, points: ridden(40) });
});

// The new points must not land in a file that holds old ones. If the folder cannot be listed, the
// store skips to file floor(250 / 200) + 2 = 3, past 000 and 001. If only file 001 cannot be read,
// it goes on in 002. Without the figures nothing is opened, and the points wait in memory for the
// next write.
test.each<[string, FileOperation['kind'], string]>([
  ['the folder cannot be listed', 'list', 'active'],
  ['its last file cannot be read', 'read', 'seg-001'],
  ['its figures cannot be read', 'read', 'meta'],
])('a recording goes on without overwriting itself when %s', async (_, kind, path) => {
  await store.beginActive(newMeta('a'));
  await store.appendPoints(ridden(250), { count: 250 });
  start();
  failAll(kind, path);
  await store.resumeActiveTail();
  await store.appendPoints(ridden(20, 250), { count: 270 });
  before = () => {};
  await store.appendPoints(ridden(20, 270), { count: 290 });
  expect((await store.readActive())!.points).toEqual(ridden(290));
});

test('the next recording queues the one that was cut off, and only then takes its place', async () => {
  await store.beginActive(newMeta('old', { owner: null }));
  await store.appendPoints(ridden(60), { pausedMs: 9000 });
  start();
  // Queueing fails before the active folder is cleared, so the old ride keeps its place on the
  // disk.
  failAll('write', 'pending');
  await store.beginActive(newMeta('new', { owner: '7' }));
  expect(stored('active/meta.json').id).toBe('old');

  before = () => {};
  // This write repeats the whole beginning: the old ride is queued first, then the folder is
  // cleared, and only then do the new figures and points go in. The old ride had no owner and gets
  // that of the new one.
  await store.appendPoints(ridden(5, 100));
  expect(await queues.listPending()).toMatchObject([
    { id: 'old', kind: 'ride', owner: '7', points: ridden(60), movingTimeS: 50, attempts: 0 },
  ]);
  expect(await store.readActive()).toEqual({
    meta: newMeta('new', { owner: '7' }),
    points: ridden(5, 100),
  });
});

test('points that the disk refused go with their ride when the next one begins', async () => {
  await store.beginActive(newMeta('a'));
  failAll('write', 'seg-');
  await store.appendPoints(ridden(20));
  before = () => {};
  // The ride before is queued from its files, not from memory. So beginActive first saves the 20
  // points still waiting; without that step they would be dropped with the old state.
  await store.beginActive(newMeta('b'));
  expect(await queues.listPending()).toMatchObject([{ id: 'a', points: ridden(20) }]);
  expect(await store.readActive()).toEqual({ meta: newMeta('b'), points: [] });
});

test('an unreadable recording is not an absent one, but it does not keep the next one from the disk', async () => {
  await store.beginActive(newMeta('old'));
  await store.appendPoints(ridden(250));
  start();
  failAll('read', 'seg-000');
  // File 000 held points 0 to 199, so the 50 of file 001 are left. No point was read before the
  // hole, so point 200 gets no break mark.
  expect(await store.readActive()).toMatchObject({ unread: true, points: ridden(50, 200) });
  await store.beginActive(newMeta('new'));
  await store.appendPoints(ridden(1));
  // This is the third attempt to begin. The first two fail on the unreadable file; the third
  // accepts the hole, queues the 50 points and lets the new ride in, with both points that waited.
  await store.appendPoints(ridden(1, 1));
  before = () => {};
  expect((await queues.listPending())[0]!.points).toEqual(ridden(50, 200));
  expect(await store.readActive()).toMatchObject({ meta: { id: 'new' }, points: ridden(2) });
});

test('a ride whose figures cannot be read is queued once, also when the app dies before it has left the disk', async () => {
  await store.beginActive(newMeta('old'));
  await store.appendPoints(ridden(60));
  start();
  before = ({ kind, path }) => {
    if (path.includes('active') && (kind === 'remove' || (kind === 'read' && path.includes('meta')))) {
      throw new Error('EIO');
    }
  };
  await store.beginActive(newMeta('new'));
  // The third attempt gives up on the figures, writes made-up ones with a new id and queues the
  // ride under that id. Then the removal fails and the folder stays.
  for (const from of [100, 101]) await store.appendPoints(ridden(1, from));
  start();
  // The made-up id on the disk is already in the queue, so the folder is cleared at this start.
  // Had the id not been written before queueing, the ride would be found and queued a second time.
  expect(await store.readActive()).toBeNull();
  expect(await queues.listPending()).toMatchObject([{ points: ridden(60) }]);
});

test('a ride whose figures were spoilt by a loss of power or a full disk is still there', async () => {
  await store.beginActive(newMeta('a'));
  await store.appendPoints(ridden(60));
  disk.set('tracks/active/meta.json', '\0\0\0');
  start();
  const found = (await store.readActive())!;
  expect(found.points).toEqual(ridden(60));
  expect(found.meta).toMatchObject({ target: { kind: 'ride' }, startTs: newMeta('a').startTs });
  // The made-up figures are written to the disk, so a second read finds the same id instead of
  // inventing another.
  expect((await store.readActive())!.meta.id).toBe(found.meta.id);

  disk.set('tracks/active/meta.json', '{"id":');
  await store.beginActive(newMeta('b'));
  expect(await queues.listPending()).toMatchObject([{ points: ridden(60) }]);
});

test('what a kill between two steps has left is put right at the next start', async () => {
  const track = JSON.stringify({ id: 'a', points: ridden(3) });
  disk.set('tracks/pending/a.json.tmp', track); // written, not yet moved into place
  disk.set('tracks/pending/half.json.tmp', track.slice(0, 50));
  disk.set('tracks/pending/b.json', track.replace('"a"', '"b"'));
  disk.set('tracks/failed/b.json', track.replace('"a"', '"b"')); // on its way back from there
  disk.set('tracks/failed/c.json.tmp', track);
  disk.set('tracks/pending/gone.note', '{"id":"gone"}'); // its track was sent
  disk.set('tracks/active/meta.json', JSON.stringify(newMeta('a'))); // queued, not yet deleted
  disk.set('tracks/active/seg-000.json', JSON.stringify(ridden(3)));
  // A single read sets all folders in order. Recording a is not offered again, because its track
  // counts as queued, although it lay there under its temporary name alone.
  expect(await store.readActive()).toBeNull();
  expect([...disk.keys()].sort()).toEqual(['tracks/pending/a.json', 'tracks/pending/b.json']);
});

test('a late write or deletion of one recording leaves the next one alone', async () => {
  await store.beginActive(newMeta('a'));
  await store.clearActive('a');
  // No figures are on the disk any more, so the store drops these points instead of creating a
  // folder for a deleted ride.
  await store.appendPoints(ridden(20), { count: 20 });
  await store.updateActiveMeta({ paused: true });
  expect(disk.size).toBe(0);
  await store.beginActive(newMeta('b'));
  await store.clearActive('a');
  expect(await store.readActive()).toEqual({ meta: newMeta('b'), points: [] });
});

test('a ride that came and went while the disk was full takes nothing of the one before with it', async () => {
  await store.beginActive(newMeta('a'));
  await store.appendPoints(ridden(60));
  disk.set('tracks/active/meta.json', '');
  failAll('write', '');
  await store.beginActive(newMeta('b'));
  // Ride b never reached the disk, so it is cleared from memory only. The folder is removed only
  // if its figures carry the id b, which they do not.
  await store.clearActive('b');
  start();
  expect((await store.readActive())!.points).toEqual(ridden(60));
});

test('what changes of a waiting track, and what the cards show, never touches its points', async () => {
  const old = JSON.stringify({ id: 'old', attempts: 2, lastStatus: 503, points: ridden(60) });
  disk.set('tracks/pending/old.json', old);
  await queues.enqueuePending({ id: 'new', title: 'Таганай', eventId: null, points: ridden(60) });
  // The old track lies there without a note, so its distance and number of points have to come
  // from the track itself. This must happen before reads of .json files begin to fail.
  expect(await queues.waitingNotes()).toMatchObject([
    { id: 'old', attempts: 2, lastStatus: 503, km: 0.7, points: 60 },
    { id: 'new', attempts: 0, title: 'Таганай' },
  ]);
  failAll('read', '.json');
  await queues.updatePending('old', { attempts: 3 });
  await queues.movePendingToFailed('old', { lastStatus: 400 });
  expect(await queues.failedNotes()).toMatchObject([{ attempts: 3, lastStatus: 400 }]);
  await queues.requeueFailed('old');
  expect((await queues.waitingNotes()).map(({ id, attempts }) => [id, attempts])).toEqual([
    ['new', 0],
    ['old', 0],
  ]);
  // The file still says 2 attempts and status 503. The newer values lie in the note, and
  // readPending puts them over those of the track.
  expect(disk.get('tracks/pending/old.json')).toBe(old);
  before = () => {};
  expect(await queues.readPending('old')).toMatchObject({
    attempts: 0,
    lastStatus: null,
    points: ridden(60),
  });
});

test('a note without its track is no waiting ride: the engine hours go elsewhere', async () => {
  await queues.enqueuePending({ id: 'a', eventId: null, points: ridden(60) });
  await queues.movePendingToFailed('a');
  failAll('move', 'failed/a.json');
  await expect(queues.requeueFailed('a')).rejects.toThrow('EIO');
  // The note arrives in the waiting folder before its track is moved, so a failed move leaves it
  // there alone.
  expect(disk.has('tracks/pending/a.note')).toBe(true);
  // False tells the caller that no waiting track has taken the hours.
  expect(await queues.updatePending('a', { vehicleLog: { motoId: 'm1', hours: 80 } })).toBe(false);
  start();
  expect([await queues.waitingNotes(), (await queues.failedNotes()).length]).toEqual([[], 1]);
  expect(disk.has('tracks/pending/a.note')).toBe(false);
});

test('after a sign-in, refused tracks wait again; those that never got through do so once', async () => {
  const failWith = async (id: string, lastStatus: number | null) => {
    await queues.enqueuePending({ id, eventId: null, points: ridden(2) });
    await queues.movePendingToFailed(id, { lastStatus, attempts: 50 });
  };
  await failWith('signedOut', 401);
  await failWith('offline', null);
  await failWith('refused', 404);
  // Status 401 and no status at all count here; 404 is a real refusal and stays among the failed.
  expect(await queues.requeueAuthFailed()).toBe(2);
  for (const { id, lastStatus, attempts, requeued } of await queues.listPending()) {
    expect({ lastStatus, attempts, requeued }).toEqual({ lastStatus: null, attempts: 0, requeued: true });
    await queues.movePendingToFailed(id, { lastStatus: id === 'signedOut' ? 401 : null });
  }
  // Both were requeued once and failed again. Only the 401 earns another turn; the track without a
  // status has used up its one.
  expect(await queues.requeueAuthFailed()).toBe(1);
  expect((await queues.listFailed()).map(({ id }) => id).sort()).toEqual(['offline', 'refused']);
});
