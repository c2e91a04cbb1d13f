import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import { batcher } from './batcher';
import { optimistic } from './optimistic';
import { type ApiOptions } from './useApi';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
let useApi: typeof import('./useApi').useApi;

beforeAll(async () => {
  server = await serveApp();
  useApi = require('./useApi').useApi;
});
beforeEach(async () => {
  await require('../api/token').persistToken(signIn(server.world, server.world.accounts[0]!)); // and an empty cache
  server.seen.length = 0;
});
afterAll(() => server.close());

const open = (id: string, options?: ApiOptions) =>
  renderHook((path: string) => useApi<{ id: string; title?: string }>(path, options), {
    initialProps: `/events/${id}`,
  });
async function opened(id: string, options?: ApiOptions) {
  const screen = open(id, options);
  await waitFor(() => expect(screen.result.current.loading).toBe(false));
  return screen;
}

test('a screen asks once, opens from the cache the next time, and a pull passes the cache by', async () => {
  (await opened('201', { maxAgeMs: 20_000 })).unmount();
  const { result } = open('201', { maxAgeMs: 20_000 });
  expect(result.current.data?.id).toBe('201');
  await waitFor(() => expect(result.current.loading).toBe(false));
  expect(server.seen).toHaveLength(1);
  await act(result.current.refresh);
  expect(server.seen).toHaveLength(2);
});

test.each([
  ['a failure', { status: 500 }],
  ['a Wi-Fi’s own page', { status: 200, body: '<html>Войдите в сеть</html>' }],
])('%s fails the pull, and leaves what is shown and what is cached', async (_what, trouble) => {
  const { result } = await opened('201');
  server.trouble({ ...trouble, times: 1 });
  await act(() => expect(result.current.refresh()).rejects.toThrow());
  expect(result.current).toMatchObject({ data: { id: '201' }, error: expect.any(Error), refreshing: false });
  const again = open('201');
  expect(again.result.current.data?.id).toBe('201');
  await waitFor(() => expect(again.result.current.loading).toBe(false));
});

test.each([
  [false, undefined],
  [true, '201'],
])('a late answer for another id is never shown (keepPrevious: %s)', async (keepPrevious, meanwhile) => {
  const { result, rerender } = await opened('201', { keepPrevious });
  const readings = jest.spyOn(require('../api/client').api, 'swr');
  server.trouble({ path: '/events/202', delayMs: 150, times: 1 });
  rerender('/events/202');
  expect(result.current.data?.id).toBe(meanwhile);
  rerender('/events/203');
  await act(() => Promise.all(readings.mock.results.map(({ value }) => value)));
  expect(result.current.data?.id).toBe('203');
});

test('a poll that brings nothing new draws nothing', async () => {
  let drawn = 0;
  const { result } = renderHook(() => (drawn++, useApi<{ title?: string }>('/events/201')));
  await waitFor(() => expect(result.current.loading).toBe(false));
  const drawnBy = async (answer?: Parameters<typeof server.trouble>[0]) => {
    const before = drawn;
    if (answer) server.trouble({ ...answer, times: 1 });
    await act(() => result.current.poll());
    return drawn - before;
  };
  const cut = { status: 500 };
  expect([await drawnBy(), await drawnBy(cut), await drawnBy(cut), await drawnBy()]).toEqual([0, 1, 0, 1]);
  expect(await drawnBy({ status: 200, body: { title: 'Новое' } })).toBeGreaterThan(0);
  expect(result.current.data).toEqual({ title: 'Новое' });
});

test('a load that began before a change does not undo it', async () => {
  const { result } = await opened('201');
  await act(async () => {
    const late = result.current.reload();
    result.current.setData((event) => ({ ...event, title: 'Новое' }));
    await late;
  });
  expect(result.current.data?.title).toBe('Новое');
});

test('a refused change takes back its own fields only', async () => {
  let post = { liked: false, likes: 1, text: 'а' };
  const sent = optimistic(
    (change) => (post = change(post)),
    post,
    { liked: true, likes: 2 },
    () => Promise.reject(new Error('no')),
  );
  post = { ...post, likes: 7, text: 'б' };
  await expect(sent).rejects.toThrow('no');
  expect(post).toEqual({ liked: false, likes: 7, text: 'б' });
});

test('views are told together, each once', () => {
  jest.useFakeTimers();
  const sent: number[][] = [];
  const seen = batcher<number>(async (ids) => sent.push(ids));
  for (const id of [1, 2, 1]) seen.add(id);
  jest.advanceTimersByTime(3000);
  for (const id of [2, 3]) seen.add(id);
  seen.flush();
  jest.advanceTimersByTime(3000);
  jest.useRealTimers();
  expect(sent).toEqual([[1, 2], [3]]);
});
