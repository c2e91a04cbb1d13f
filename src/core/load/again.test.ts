import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));
let mockNetwork: (online: boolean, isNew: boolean) => void;
jest.mock('@/platform/network/network', () => ({
  ...jest.requireActual('@/platform/network/network'),
  onNetworkChange: (listener: typeof mockNetwork) => (mockNetwork = listener),
}));
jest.mock('../time/uptime', () => ({ uptimeMs: () => 1e6 })); // at the start a reading tries for longer

type Event = { id: string; title: string };
const PATH = '/events/201';

let server: LocalServer;
let api: typeof import('../api/client').api;
let readFresh: typeof import('../api/readFresh').readFresh;
let readAgain: typeof import('./again').readAgain;
let useApi: typeof import('./useApi').useApi;
let useLoad: typeof import('./load').useLoad;
let mend = () => {};

beforeAll(async () => {
  server = await serveApp();
  ({ api } = require('../api/client'));
  ({ readFresh } = require('../api/readFresh'));
  ({ readAgain } = require('./again'));
  ({ useApi } = require('./useApi'));
  ({ useLoad } = require('./load'));
});
beforeEach(() => require('../api/token').persistToken(signIn(server.world, server.world.accounts[0]!)));
afterEach(() => mend());
afterAll(() => server.close());

const event = () => server.world.events.rows.find(({ id }) => String(id) === '201')!;
const asked = () => server.seen.filter(({ path }) => path === PATH).length;
const rest = (ms = 300) => act(() => new Promise((resolve) => setTimeout(resolve, ms)));

type Shown = Pick<ReturnType<typeof useLoad<Event>>, 'data' | 'poll' | 'setData'>;
const READERS: Record<string, () => Shown> = {
  useApi: () => useApi<Event>(PATH, { onFocus: false }),
  useLoad: () => useLoad<Event>(PATH, (show) => readFresh<Event>(PATH).then(show)),
};

describe.each(Object.entries(READERS))('what %s shows', (_, read) => {
  async function open() {
    event().title = 'Вчера';
    const screen = renderHook(read);
    await waitFor(() => expect(screen.result.current.data?.title).toBe('Вчера'));
    event().title = 'Отменено';
    return screen;
  }

  test.each([
    ['a network that is connected but dead', { cut: 'before' }],
    ['a public Wi-Fi', { status: 200, body: '<html>Войдите в сеть</html>' }],
    ['a gateway without its server', { status: 502, body: '<html>Bad Gateway</html>' }],
  ] as const)('is read again with the first sound answer after %s', async (_what, trouble) => {
    const { result, unmount } = await open();
    mend = server.trouble(trouble);
    await act(async () => readAgain());
    await rest(1800);
    const vain = asked();
    await act(() => api.get('/chats/unread').catch(() => {})); // no reason to try
    await rest();
    expect([asked(), result.current.data?.title]).toEqual([vain, 'Вчера']);

    mend();
    await act(() => api.get('/chats/unread'));
    await waitFor(() => expect(result.current.data?.title).toBe('Отменено'));
    await act(() => api.get('/chats/unread'));
    await rest();
    expect(asked()).toBe(vain + 1);
    unmount();
  });

  test('is not asked for again after a refusal', async () => {
    const { result, unmount } = await open();
    mend = server.trouble({ path: PATH, status: 403 });
    await act(async () => readAgain());
    await rest();
    mend();
    const before = asked();
    await act(() => api.get('/chats/unread'));
    await rest();
    expect([asked(), result.current.data?.title]).toEqual([before, 'Вчера']);
    unmount();
  });

  test('is asked for anew when a press has overtaken the reading, but not a poll', async () => {
    const { result, unmount } = await open();
    const press = () => result.current.setData((now) => ({ ...(now as Event), title: 'Нажато' }));
    const overtaken = async (start: () => unknown) => {
      server.trouble({ path: PATH, delayMs: 100, times: 1 });
      await act(async () => void start());
      act(press);
      await rest();
      return result.current.data?.title;
    };
    expect(await overtaken(() => result.current.poll())).toBe('Нажато');
    expect(await overtaken(readAgain)).toBe('Отменено');
    unmount();
  });
});

test('what opens from the cache on a dead network is read with the first answer', async () => {
  event().title = 'Вчера';
  await api.get(PATH);
  event().title = 'Отменено';
  mend = server.trouble({ cut: 'before' });
  const { result, unmount } = renderHook(READERS.useApi!);
  await rest(1800);
  expect(result.current.data?.title).toBe('Вчера');
  mend();
  await act(() => api.get('/chats/unread'));
  await waitFor(() => expect(result.current.data?.title).toBe('Отменено'));
  unmount();
});

test('on a dead network another strength of its signal is no reason to read again, a new network is one', async () => {
  event().title = 'Вчера';
  const { result, unmount } = renderHook(READERS.useApi!);
  await waitFor(() => expect(result.current.data?.title).toBe('Вчера'));
  event().title = 'Отменено';
  mend = server.trouble({ cut: 'before' });
  await act(async () => readAgain());
  await rest(1800);
  mend();
  act(() => mockNetwork(true, false));
  await rest();
  expect(result.current.data?.title).toBe('Вчера');
  act(() => mockNetwork(true, true));
  await waitFor(() => expect(result.current.data?.title).toBe('Отменено'));
  unmount();
});

test('readings that fail halfway do not set off each other without end', async () => {
  mend = server.trouble({ path: PATH, status: 500 });
  const readerOf = (ms: number) => async () => {
    for (let k = 0; k < 10; k++) {
      await api.get('/chats/unread');
      await new Promise((resolve) => setTimeout(resolve, ms));
    }
    await api.get(PATH);
  };
  const screens = [7, 12, 19].map((ms) => renderHook(() => useLoad(`${ms}`, readerOf(ms))));
  await act(async () => readAgain());
  await rest(600);
  await act(() => api.get('/chats/unread'));
  await rest(1800);
  const before = server.seen.length;
  await rest(500);
  expect(server.seen.length).toBe(before);
  for (const { unmount } of screens) unmount();
});

test('an id that stands twice in a link asks once', async () => {
  const load = jest.fn(async () => {});
  const { rerender } = renderHook(() => useLoad(['1', '2'] as never, load));
  await rest(50);
  rerender({});
  await rest(50);
  expect(load).toHaveBeenCalledTimes(1);
});

test('an answer is drawn once', async () => {
  const drawn: unknown[] = [];
  renderHook(() => drawn.push(useApi<Event>(PATH, { onFocus: false }).data));
  await rest();
  const answers = drawn.filter(Boolean);
  expect(answers).toHaveLength(1);
});
