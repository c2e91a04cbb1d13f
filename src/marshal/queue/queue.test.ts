/*
 * Tests the queue of marks through an app started on a fake phone against a local server. Marks
 * are added with enqueue, the server is told how to answer each path, and flush sends them; the
 * results are read from the app or from the phone's disk. Starting the app again on the same phone
 * shows what has outlived the process.
 */
import { serveApp } from '@server/forTests';
import { type LocalServer, type Trouble } from '@server/index';

import { type App, newPhone, type Phone, startApp } from '../testing/marshalPhone';

const FILE = 'marshal/queue.json';

let server: LocalServer;
let phone: Phone;
let app: App;
/**
 * Applies to one request unless the trouble itself says otherwise. A mark's path is made from its
 * num, so answer('a', …) meets the mark added as 'a'.
 */
const answer = (path: string, trouble: Trouble) => server.trouble({ path: `/${path}`, times: 1, ...trouble });
const add = (num: string, eventId = '7') =>
  app.enqueue({ eventId, path: `/${num}`, body: {}, num, label: 'КП' });
const stored = () => JSON.parse(phone.disk.get(FILE)!).items.map(({ num }: { num: string }) => num);

beforeAll(async () => void (server = await serveApp()));
afterAll(() => server.close());
beforeEach(async () => {
  phone = newPhone();
  app = await startApp(phone, server);
});

test('marks of all events go in their order; a refused one is kept until it is dismissed, a finished rider’s is dropped', async () => {
  await Promise.all([add('a'), add('b', '8'), add('c'), add('d')]);
  answer('a', { status: 200, body: null });
  answer('b', { status: 409, body: { code: 'ALREADY_FINISHED' } });
  answer('c', { status: 409, body: { error: 'Нет отметок', missedCps: ['КП-1'] } });
  answer('d', { status: 500, body: null });
  expect((await app.pending('8')).items).toMatchObject([{ num: 'b' }]);
  // The finished rider's mark counts neither as sent nor as failed. The two failures are c, which
  // the server refused, and d, whose 500 is not among the statuses that keep a mark in the queue.
  expect(await app.flush()).toEqual({ sent: 1, failed: 2, left: 0 });

  app = await startApp(phone, server);
  const { failed } = await app.pending('7');
  expect(failed).toMatchObject([
    { num: 'c', error: 'Нет отметок', code: null, missedCps: ['КП-1'] },
    { num: 'd', error: 'Сервер не принял отметку' },
  ]);
  await app.dismissFailed(failed[0]!.id);
  expect((await app.pending('7')).failed).toMatchObject([{ num: 'd' }]);
});

// In none of these cases has the server judged the mark, not even in the last, where a network's
// sign-in page comes with status 200. The flush stops at b, so c is not sent ahead of it.
test.each<Trouble>([
  { cut: 'before' },
  ...[401, 408, 429, 502, 503, 504].map((status) => ({ status, body: {} })),
  { status: 200, body: '<!doctype html><h1>Вход в сеть</h1>' },
])('after %j the mark keeps its place', async (trouble) => {
  for (const num of 'abc') await add(num);
  answer('a', { status: 200, body: {} });
  answer('b', trouble);
  expect(await app.flush()).toEqual({ sent: 1, failed: 0, left: 2 });
  expect(stored()).toEqual(['b', 'c']);
});

test('a refused mark that waits for another marshal’s outlives a failure of the server', async () => {
  await add('a');
  answer('a', { status: 409, body: { error: 'Нет отметок', missedCps: ['КП-1'] } });
  await app.flush();
  // A fresh mark would be refused for good by a 500. This one already has a refusal with
  // missedCps, which has to keep its words and be tried again.
  answer('a', { status: 500, body: null });
  await app.flush();
  expect((await app.pending('7')).failed).toMatchObject([{ num: 'a', error: 'Нет отметок' }]);
  answer('a', { status: 200, body: {} });
  await app.flush();
  expect(await app.pending('7')).toEqual({ items: [], failed: [] });
});

test('one flush runs at a time, and takes along what is added meanwhile', async () => {
  await add('a');
  // The delay keeps a under way while b is added. The second call gets the very same result
  // object, so no second flush has run beside the first.
  answer('a', { status: 200, body: {}, delayMs: 100 });
  answer('b', { status: 200, body: {} });
  const [first, second] = await Promise.all([app.flush(), app.flush(), add('b')]);
  expect(first).toEqual({ sent: 2, failed: 0, left: 0 });
  expect(second).toBe(first);
});

test('a file that cannot be read is not written over: new marks wait in memory, and then stand behind its own', async () => {
  await add('a');
  // The new start has to read the file again, and that read fails. Writing b now would destroy a,
  // so b is only in memory until reading works; the write for c then puts all three in order.
  app = await startApp(phone, server);
  phone.onFile = ({ kind }) => (kind === 'read' ? Promise.reject(new Error('busy')) : undefined);
  await add('b');
  expect([stored(), (await app.pending('7')).items.length]).toEqual([['a'], 1]);
  phone.onFile = () => {};
  await add('c');
  expect(stored()).toEqual(['a', 'b', 'c']);
});

// Broken JSON, a null and fields of the wrong type must neither stop a mark from being stored nor
// let an offset of "x" spoil the time.
test.each(['{"items":[{"nu', 'null', '{"items":7,"offset":"x"}'])(
  'the file %s is an empty queue',
  async (text) => {
    phone.disk.set(FILE, text);
    await add('a');
    expect(stored()).toEqual(['a']);
    expect(Math.abs(app.nowMs() - Date.now())).toBeLessThan(50);
  },
);

test('the clock is set by a quick answer only, and stays set after a restart', async () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(1_000_000);
  const runningClock = performance.now;
  // The running clock follows the mocked one, so the two agree and no jump is seen. The mocked
  // time moves by 6000 ms before the answer comes, which is over ROUND_TRIP_MS, and nothing has
  // been measured yet that it could confirm.
  performance.now = Date.now;
  answer('health', { status: 200, body: { time: new Date(1_005_000) }, delayMs: 300 });
  setTimeout(() => now.mockReturnValue(1_006_000), 100);
  await app.syncClock();
  expect(app.isClockSure()).toBe(false);
  now.mockReturnValue(1_000_000);
  app = await startApp(phone, server);
  // No time passes on the mocked clock here, so the offset is 1,010,000 − 1,000,000 = 10,000.
  answer('health', { status: 200, body: { time: new Date(1_010_000) } });
  expect(await app.syncClock()).toBe(10_000);

  app = await startApp(phone, server);
  // An answer without a time confirms the stored offset. The slow one after it is far off and is
  // ignored: 1,006,000 + 10,000 = 1,016,000.
  answer('health', { status: 200, body: {} });
  expect(await app.syncClock()).toBe(10_000);
  answer('health', { status: 200, body: { time: new Date(5_000_000) }, delayMs: 300 });
  setTimeout(() => now.mockReturnValue(1_006_000), 100);
  await app.syncClock();
  expect(app.nowMs()).toBe(1_016_000);
  now.mockRestore();
  performance.now = runningClock;
});
