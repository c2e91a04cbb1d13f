import { act, renderHook } from '@testing-library/react-native';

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
/** Whatever reads from the server goes through one of them. */
let readings: jest.SpyInstance[];

beforeAll(async () => {
  server = await serveApp();
  ({ api } = require('../api/client'));
  readings = [jest.spyOn(api, 'get'), jest.spyOn(api, 'swr')];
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
/** Until every try of every reading is over, and for a while no other has begun. */
async function quiet() {
  const begun = () => readings.flatMap(({ mock }) => mock.results.map(({ value }) => value));
  let known: unknown[];
  do {
    known = begun();
    await act(async () => {
      await Promise.allSettled(known);
      await new Promise((resolve) => setTimeout(resolve, 100));
    });
  } while (begun().length > known.length);
}

type Shown = Pick<ReturnType<typeof useLoad<Event>>, 'data' | 'poll' | 'setData'>;
const READERS: Record<string, () => Shown> = {
  useApi: () => useApi<Event>(PATH, { onFocus: false }),
  useLoad: () => useLoad<Event>(PATH, (show) => readFresh<Event>(PATH).then(show)),
};

describe.each(Object.entries(READERS))('what %s shows', (_, read) => {
  async function open() {
    event().title = 'Вчера';
    const screen = renderHook(read);
    await quiet();
    expect(screen.result.current.data?.title).toBe('Вчера');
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
    await quiet();
    const vain = asked();
    await act(() => api.get('/chats/unread').catch(() => {})); // no reason to try
    await quiet();
    expect([asked(), result.current.data?.title]).toEqual([vain, 'Вчера']);

    mend();
    await act(() => api.get('/chats/unread'));
    await quiet();
    expect(result.current.data?.title).toBe('Отменено');
    await act(() => api.get('/chats/unread'));
    await quiet();
    expect(asked()).toBe(vain + 1);
    unmount();
  });

  test('is not asked for again after a refusal', async () => {
    const { result, unmount } = await open();
    mend = server.trouble({ path: PATH, status: 403 });
    await act(async () => readAgain());
    await quiet();
    mend();
    const before = asked();
    await act(() => api.get('/chats/unread'));
    await quiet();
    expect([asked(), result.current.data?.title]).toEqual([before, 'Вчера']);
    unmount();
  });

  test('is asked for anew when a press has overtaken the reading, but not a poll', async () => {
    const { result, unmount } = await open();
    const press = () => result.current.setData((now) => ({ ...(now as Event), title: 'Нажато' }));
    const overtaken = async (start: () => unknown) => {
      await act(async () => {
        void start();
        press();
      });
      await quiet();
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
  await quiet();
  expect(result.current.data?.title).toBe('Вчера');
  mend();
  await act(() => api.get('/chats/unread'));
  await quiet();
  expect(result.current.data?.title).toBe('Отменено');
  unmount();
});

test('on a dead network another strength of its signal is no reason to read again, a new network is one', async () => {
  event().title = 'Вчера';
  const { result, unmount } = renderHook(READERS.useApi!);
  await quiet();
  expect(result.current.data?.title).toBe('Вчера');
  event().title = 'Отменено';
  mend = server.trouble({ cut: 'before' });
  await act(async () => readAgain());
  await quiet();
  mend();
  act(() => mockNetwork(true, false));
  await quiet();
  expect(result.current.data?.title).toBe('Вчера');
  act(() => mockNetwork(true, true));
  await quiet();
  expect(result.current.data?.title).toBe('Отменено');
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
  const before = server.seen.length;
  const screens = [7, 12, 19].map((ms) => renderHook(() => useLoad(`${ms}`, readerOf(ms))));
  await act(async () => readAgain());
  await quiet();
  await act(() => api.get('/chats/unread'));
  await quiet();
  expect(server.seen.length - before).toBeLessThan(500); // it takes them some 200
  for (const { unmount } of screens) unmount();
});

test('an id that stands twice in a link asks once', async () => {
  const load = jest.fn(async () => {});
  const { rerender } = renderHook(() => useLoad(['1', '2'] as never, load));
  await quiet();
  rerender({});
  await quiet();
  expect(load).toHaveBeenCalledTimes(1);
});

test('an answer is drawn once', async () => {
  const drawn: unknown[] = [];
  renderHook(() => drawn.push(useApi<Event>(PATH, { onFocus: false }).data));
  await quiet();
  const answers = drawn.filter(Boolean);
  expect(answers).toHaveLength(1);
});
