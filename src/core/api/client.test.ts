import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

const mockRouter = { replace: jest.fn(), push: jest.fn() };
jest.mock('expo-router', () => ({ router: mockRouter }));
jest.mock('@/platform/device/appInfo', () => ({ appVersion: '2.7.0', runtimeVersion: '2.7.0' }));
jest.mock('@/platform/device/updates', () => ({ updates: { embedded: false, updateId: '0123456789abc' } }));

let server: LocalServer;
let client: typeof import('./client');
let session: typeof import('./token');

beforeEach(async () => {
  server = await serveApp();
  jest.resetModules(); // each case begins with the start of the app
  mockRouter.replace.mockClear();
  mockRouter.push.mockClear();
  client = require('./client');
  session = require('./token');
});
afterEach(() => server.close());

const signInAs = (id: number) => session.persistToken(signIn(server.world, server.world.accounts[id - 1]!));
const asked = (path: string) =>
  server.seen.filter((request) => request.path === path).map(({ host }) => host);

test('a reply comes with the rider’s token and the app’s version', async () => {
  await signInAs(1);
  expect(await client.api.get('/app-config')).toMatchObject({ chatDm: true });
  expect(server.seen[0]!.headers).toMatchObject({
    authorization: `Bearer ${await session.getToken()}`,
    'x-app-version': '2.7.0 rt=2.7.0 android ota:01234567',
  });
});

test.each([
  ['the server’s own words', 404, { error: 'Заезд удалён' }, { message: 'Заезд удалён', status: 404 }],
  ['a reply that is no JSON', 500, '<html>', { message: 'Ошибка сервера', status: 500 }],
  [
    'details with a code',
    409,
    { error: 'Уже отмечен', code: 'PASSED', passedAt: '10:15' },
    { code: 'PASSED', passedAt: '10:15', target: null, finishedAt: null },
  ],
])('a refusal carries %s', async (_, status, body, expected) => {
  server.trouble({ status, body });
  await expect(client.api.post('/app-events')).rejects.toMatchObject(expected);
});

test('an empty reply is null', async () => {
  server.trouble({ status: 200, body: '' });
  expect(await client.api.get('/app-config')).toBeNull();
});

test('a reading that breaks off in mid-body is asked again and never cached as empty', async () => {
  server.trouble({ cut: 'body', times: 1 });
  expect(await client.api.get('/app-config')).toMatchObject({ chatDm: true });
  expect(asked('/app-config')).toHaveLength(2);
});

test('a write without an answer is sent once: the server may have acted', async () => {
  server.trouble({ cut: 'after' });
  const failure = client.api.post('/app-events');
  await expect(failure).rejects.toMatchObject({ message: 'Нет соединения с сервером' });
  await expect(failure).rejects.not.toHaveProperty('status');
  expect(asked('/app-events')).toHaveLength(1);
});

test('a host that stalls hands its readings, and all that follows, to the second host', async () => {
  const end = server.trouble({ host: 'api', delayMs: 20_000 });
  const began = Date.now();
  expect(await client.api.get('/app-config')).toMatchObject({ chatDm: true });
  expect(Date.now() - began).toBeGreaterThan(4700);
  await client.api.post('/app-events');
  expect(asked('/app-config')).toEqual(['api', 'fallback']);
  expect(asked('/app-events')).toEqual(['fallback']);

  // The second host fails too: back to the first one, which has recovered.
  end();
  server.trouble({ host: 'fallback', cut: 'before' });
  await client.api.get('/app-config');
  expect(asked('/app-config')).toEqual(['api', 'fallback', 'fallback', 'api']);
}, 15_000);

test('replies 401 sign the rider out once, however late the last one comes', async () => {
  await session.persistToken('expired');
  const clock = jest.spyOn(Date, 'now');
  server.trouble({ path: '/rides', status: 401, delayMs: 200 });
  const late = client.api.get('/rides');
  const both = [client.api.get('/garage'), client.api.get('/events/mine')];
  for (const one of both) await expect(one).rejects.toMatchObject({ status: 401 });
  clock.mockReturnValue(Date.now() + 5000);
  await expect(late).rejects.toMatchObject({ status: 401 });
  clock.mockRestore();
  expect(await session.getToken()).toBeNull();
  expect(mockRouter.replace.mock.calls).toEqual([['/auth']]);
});

test('a late 401 of the old token leaves the new sign-in alone', async () => {
  await session.persistToken('old');
  server.trouble({ path: '/garage', delayMs: 50, status: 401, times: 1 });
  const late = client.api.get('/garage');
  await new Promise((resolve) => setTimeout(resolve, 20));
  await signInAs(2);
  await expect(late).rejects.toMatchObject({ status: 401 });
  expect(session.ownerOf(await session.getToken())).toBe('2');
  expect(mockRouter.replace).not.toHaveBeenCalled();
});

test('what one rider sends does not go out in the name of the next', async () => {
  await signInAs(1);
  const body = JSON.stringify([]);
  await client.apiRequest('/app-events', { method: 'POST', body, sender: '1' });
  await signInAs(2);
  const late = client.apiRequest('/app-events', { method: 'POST', body, sender: '1' });
  await expect(late).rejects.not.toHaveProperty('status');
  expect(asked('/app-events')).toHaveLength(1);
});

test('a wrong code at sign-in and a request without a token redirect nobody', async () => {
  await expect(client.api.get('/garage')).rejects.toMatchObject({ status: 401 });
  await session.persistToken('some');
  server.trouble({ status: 401 });
  await expect(client.api.post('/auth/verify-code')).rejects.toMatchObject({ status: 401 });
  expect(await session.getToken()).toBe('some');
  expect(mockRouter.replace).not.toHaveBeenCalled();
});

test('a second factor is asked for once', async () => {
  server.trouble({ status: 403, body: { needStepUp: true } });
  await expect(client.api.get('/admin/2fa/verify')).rejects.toMatchObject({ needStepUp: true });
  expect(mockRouter.push).not.toHaveBeenCalled();
  for (let i = 0; i < 2; i++)
    await expect(client.api.get('/admin/news')).rejects.toMatchObject({ needStepUp: true });
  expect(mockRouter.push.mock.calls).toEqual([['/admin/stepup']]);
});

test('a screen shows the last reply at once and the fresh one after it', async () => {
  const shown: unknown[] = [];
  const show = (data: { chatDm: boolean }) => shown.push(data.chatDm);
  await client.api.get('/app-config');
  server.world.config.chatDm = false;
  await client.api.swr('/app-config', 60_000, show);
  expect(shown).toEqual([true]);
  await client.api.swr('/app-config', 0, show);
  expect(shown).toEqual([true, true, false]);
});

test('the cache holds the last 150 replies of whoever is signed in', async () => {
  server.trouble({ status: 200, body: 'true' });
  const late = client.api.get('/late');
  for (let i = 0; i <= 150; i++) await client.api.get(`/n/${i}`);
  await late;
  expect([client.api.peek('/n/0'), client.api.peek('/n/2')]).toEqual([undefined, true]);
  client.dropCache('/n/2');
  expect([client.api.peek('/n/2'), client.api.peek('/n/25'), client.api.peek('/n/3')]).toEqual([
    undefined,
    undefined,
    true,
  ]);
  await signInAs(2);
  expect(client.api.peek('/n/3')).toBeUndefined();
});

test('what the last rider asked for does not show to the next one', async () => {
  await signInAs(1);
  server.trouble({ path: '/app-config', delayMs: 50, times: 1 });
  const late = client.api.get('/app-config');
  await new Promise((resolve) => setTimeout(resolve, 20));
  await signInAs(2);
  await late;
  expect(client.api.peek('/app-config')).toBeUndefined();
});
