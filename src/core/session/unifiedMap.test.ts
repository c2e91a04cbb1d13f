import type * as Memory from '@/platform/storage/secureStore.memory';
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';

const mockRouter = {
  push: jest.fn(),
  navigate: jest.fn(),
  canDismiss: jest.fn(),
  dismissTo: jest.fn(),
  replace: jest.fn(),
};
jest.mock('expo-router', () => ({ router: mockRouter }));
jest.mock('@/platform/device/appInfo', () => ({ appVersion: '2.7.0', runtimeVersion: '2.7.0' }));
jest.mock('@/platform/device/nativeVersion', () => ({ nativeVersion: null }));
jest.mock('@/platform/device/updates', () => ({ updates: { runtimeVersion: '2.7.0-beta' } }));

let server: LocalServer;
let map: typeof import('./unifiedMap');
let client: typeof import('../api/client');

beforeEach(async () => {
  server = await serveApp();
  jest.resetModules(); // each case begins with the start of the app
  jest.clearAllMocks();
  map = require('./unifiedMap');
  client = require('../api/client');
});
afterEach(async () => {
  jest.useRealTimers();
  await server.close();
});

const switchOn = async (config: object) => {
  Object.assign(server.world.config, config);
  await map.refreshUnified();
};

test.each([
  [['2.7'], true],
  [['2.10.0'], true],
  [['2.7.0.1'], true],
  [['2.6.9'], false],
  [['2.7.0-beta', null, ' 2.6 '], false],
  [[null, '', '3'], true],
  [[null, 'new'], false],
])('an app of the versions %j can show the map in its dock: %s', (versions, ready) => {
  expect(map.isRuntimeReady(...versions)).toBe(ready);
});

test('a reply that somebody else got decides until the server is asked, and a failure changes nothing', async () => {
  expect(map.isUnifiedOn()).toBe(false);
  server.world.config.unifiedMap = true;
  await client.api.get('/app-config');
  expect([map.isUnifiedOn(), map.isRideInMapOn()]).toEqual([true, false]);

  client.clearCache();
  server.trouble({ status: 500 });
  expect(await map.refreshUnified()).toBe(true);
});

test('an answer with nothing in it changes no switch, and the next start finds them without a network', async () => {
  await switchOn({ unifiedMap: true, rideInMap: true });
  const { stored } = require('@/platform/storage/secureStore.memory') as typeof Memory;
  const kept = [...stored];
  client.clearCache();
  server.trouble({ status: 200, body: '<!doctype html><title>Wi-Fi</title>' });
  await new Promise((forgotten) => setTimeout(forgotten, 1100)); // the last refresh serves for a second
  await map.refreshUnified();
  expect(server.seen).toHaveLength(2);
  expect([map.isUnifiedOn(), map.isRideInMapOn()]).toEqual([true, true]);

  jest.resetModules();
  const next = require('@/platform/storage/secureStore.memory') as typeof Memory;
  for (const [key, value] of kept) next.stored.set(key, value);
  const restarted = require('./unifiedMap') as typeof map;
  expect([restarted.isUnifiedOn(), restarted.isRideInMapOn()]).toEqual([true, true]);
});

test('all who ask at once share one request', async () => {
  server.world.config.unifiedMap = true;
  const { getAppConfig } = require('./appConfig') as typeof import('./appConfig');
  const answers = await Promise.all([map.refreshUnified(), getAppConfig(), map.refreshUnified()]);
  expect(answers).toEqual([true, expect.objectContaining({ unifiedMap: true }), true]);
  expect(server.seen).toHaveLength(1);
});

describe('opening the ride', () => {
  const ride = () => require('../dock/rideRequest') as typeof import('../dock/rideRequest');

  test.each([
    [undefined, '/ride'],
    [{ autostart: 1, title: '', event: null }, '/ride?autostart=1'],
    [{ title: 'Ночь & грязь' }, `/ride?title=${encodeURIComponent('Ночь & грязь')}`],
  ] as const)('with %j leads to %s', (params, path) => {
    ride().openRide(params);
    expect(mockRouter.push.mock.calls).toEqual([[path]]);
  });

  test('inside the map hands it the newest request, once', async () => {
    await switchOn({ unifiedMap: true, rideInMap: true });
    const { openRide, subscribeRideRequest, takeRideRequest } = ride();
    const told = jest.fn();
    subscribeRideRequest(() => {
      throw new Error('gone');
    });
    subscribeRideRequest(told);
    mockRouter.navigate.mockImplementationOnce(() => {
      throw new Error('no tabs yet');
    });
    openRide();
    openRide({ autostart: 1 });
    expect(takeRideRequest()).toEqual({ autostart: 1, _k: expect.any(Number) });
    expect([takeRideRequest(), told.mock.calls.length, mockRouter.push.mock.calls.length]).toEqual([
      null,
      2,
      0,
    ]);
    expect(mockRouter.navigate).toHaveBeenLastCalledWith('/map');

    mockRouter.canDismiss.mockReturnValueOnce(true); // from a screen above the tabs
    openRide();
    expect(mockRouter.dismissTo.mock.calls).toEqual([['/map']]);
  });
});

describe('counting uses of the map', () => {
  const track = (layer: string) =>
    (require('./appEvents') as typeof import('./appEvents')).track('map_layer', { layer, on: true });
  const sent = () => server.seen.filter(({ path }) => path === '/app-events').map(({ body }) => body.events);
  const eightSeconds = async (posts: number) => {
    jest.advanceTimersByTime(8000);
    jest.useRealTimers();
    while (sent().length < posts) await new Promise((resolve) => setTimeout(resolve, 5));
    jest.useFakeTimers();
  };

  test('of 120 the newest 100 are kept, and fifty go at a time', async () => {
    await switchOn({ unifiedMap: true });
    jest.useFakeTimers();
    for (let i = 1; i <= 120; i++) track(String(i));
    await eightSeconds(1);
    track('121');
    await eightSeconds(2);
    const layers = sent().map((events) => events.map((event: any) => event.props.layer));
    expect(layers.map((list) => [list.length, list[0], list.at(-1)])).toEqual([
      [50, '21', '70'],
      [50, '71', '120'],
    ]);
    expect(sent()[0][0]).toEqual({
      name: 'map_layer',
      props: { layer: '21', on: true },
      t: expect.stringMatching(/^\d{4}-.*\.\d{3}Z$/),
    });
  });

  test('nothing is counted while the map is not in the dock', async () => {
    jest.useFakeTimers();
    track('1');
    expect(jest.getTimerCount()).toBe(0);
  });
});
