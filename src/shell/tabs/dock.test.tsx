/*
 * Runs the real tab layout in a test router, with fake timers and with recording, network, token
 * and push replaced by mocks. The tests steer those mocks through the variables below, then press
 * buttons and look at the path and at which screens were drawn. Time moves only through wait, so
 * hold lengths and polling intervals can be checked to the millisecond.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { registerScrollTop } from '@/core/dock/dock';
import { noteRideLeft } from '@/core/dock/rideRequest';
import { clearAppConfigCache } from '@/core/session/appConfig';

import { shortKm } from './riding';
import { TABS } from './tabs';
import { TabsLayout } from './TabsLayout';

/**
 * Metres, and null means that no ride is recorded; 0 is a ride that has just begun. Jest lifts the
 * mock factories above the imports and lets them refer to outer variables only if their names
 * begin with "mock". They read them inside functions, so a test can change the value midway.
 */
let mockDistM: number | null;
jest.mock('@/recording', () => ({
  isLiveActive: () => mockDistM !== null,
  getLiveStats: () => ({ distM: mockDistM }),
}));
let mockUnified: boolean;
jest.mock('@/core/session/unifiedMap', () => ({
  UNIFIED_RUNTIME: true,
  isRideInMapOn: () => false,
  useUnifiedMap: () => mockUnified,
}));
let mockReplies: Record<string, object>;
/**
 * A path without a reply gives null, so a test lists only the answers it needs.
 */
const mockRead = async (path: string) => mockReplies[path] ?? null;
jest.mock('@/core/api/client', () => ({
  api: { get: (path: string) => mockRead(path), swr: (path: string) => mockRead(path), peek() {} },
}));
let mockToken: string | null;
jest.mock('@/core/api/token', () => ({ getToken: async () => mockToken, onTokenChange() {} }));
jest.mock('@/core/session/session', () => ({ useRequireAuth() {}, onSignedOut() {} }));
jest.mock('@/core/push', () => ({ refreshPushIfGranted() {}, setupPushNavigation() {} }));

// The app config is cached between tests, so it has to be cleared, or the flags of one test would
// reach the next.
beforeEach(() => {
  jest.useFakeTimers();
  mockDistM = null;
  mockUnified = false;
  mockToken = 'mine';
  mockReplies = {};
  clearAppConfigCache();
  drawn.mockClear();
});
afterEach(() => jest.useRealTimers());

const drawn = jest.fn();
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Builds a route for each tab plus the ride screen, and each screen notes its name in drawn when
 * it renders. The wait lets the token promise resolve; before that the layout draws nothing.
 */
async function openTabs() {
  const screenOf = (name: string) =>
    function Screen() {
      drawn(name);
      return <Text>{name}</Text>;
    };
  const tabs = Object.keys(TABS).map((name) => [`(tabs)/${name}`, screenOf(name)]);
  const app = renderRouter({
    '(tabs)/_layout': TabsLayout,
    ...Object.fromEntries(tabs),
    ride: screenOf('ride'),
  });
  await wait(100);
  return {
    at: app.getPathnameWithParams,
    rides: () => drawn.mock.calls.filter(([name]) => name === 'ride').length,
  };
}
/**
 * Fits both labels of the record button, idle and recording. The shelf's label has a comma after
 * the word, so it does not match.
 */
const fab = () => screen.getByRole('button', { name: /запис[ьи] поездки/ });

describe('the record button', () => {
  // The press event follows the lift, as on a device. It must not count as a tap, since the finger
  // came down to start a ride.
  test('lets go after 799 ms and nothing starts', async () => {
    const app = await openTabs();
    fireEvent(fab(), 'pressIn');
    await wait(799);
    fireEvent(fab(), 'pressOut');
    fireEvent.press(fab());
    await wait(1000);
    expect(app.at()).toBe('/');
  });

  test('starts a ride once after 800 ms, though the finger lifts when it is already being recorded', async () => {
    const app = await openTabs();
    const button = fab();
    fireEvent(button, 'pressIn');
    await wait(800);
    expect(app.at()).toBe('/ride?autostart=1');
    // The ride becomes active under the finger, and 2000 ms is longer than the 1500 ms poll, so
    // the button has turned to its recording state before the lift.
    mockDistM = 0;
    await wait(2000);
    fireEvent(button, 'pressOut');
    fireEvent.press(button);
    await wait(100);
    expect([app.at(), app.rides()]).toEqual(['/ride?autostart=1', 1]);
  });

  test('leads to the running ride at a tap, once for a double one', async () => {
    mockDistM = 3440;
    const app = await openTabs();
    const shelf = screen.getByRole('button', { name: 'Идёт запись, 3.4 километра, открыть' });
    // Two different buttons, 10 ms apart, and still the ride screen may be drawn only once.
    for (const button of [fab(), shelf]) {
      fireEvent(button, 'pressIn');
      fireEvent(button, 'pressOut');
      fireEvent.press(button);
      await wait(10);
    }
    expect([app.at(), app.rides()]).toEqual(['/ride', 1]);
  });

  test('leads to the running ride at a slow tap, too', async () => {
    mockDistM = 3440;
    const app = await openTabs();
    const button = fab();
    fireEvent(button, 'pressIn');
    // No lift is sent: the long press alone has to open the ride.
    fireEvent(button, 'longPress');
    await wait(10);
    expect(app.at()).toBe('/ride');
  });

  test('starts at once for a screen reader, which cannot hold', async () => {
    const app = await openTabs();
    // A press without a pressIn before it is how the button recognises a screen reader.
    fireEvent.press(fab());
    await wait(10);
    expect(app.at()).toBe('/ride?autostart=1');
  });
});

test('nobody sees the tabs without a token', async () => {
  mockToken = null;
  await openTabs();
  expect(drawn).not.toHaveBeenCalled();
});

test('with the map in the dock, its button shows the ride and leads to it', async () => {
  mockUnified = true;
  mockDistM = 3440;
  const app = await openTabs();
  screen.getByText('3,4 км');
  const press = async () => {
    fireEvent.press(screen.getByRole('tab', { name: 'Запись идёт, 3,4 км. Открыть экран записи' }));
    await wait(10);
  };
  await press();
  expect(app.at()).toBe('/ride');

  // The second tap of whoever has left the ride by a double one.
  act(() => {
    noteRideLeft();
    router.back();
  });
  // A tap this soon after the ride was left must be ignored; 500 ms later the same tap works
  // again.
  await wait(50);
  await press();
  expect(app.at()).toBe('/');
  await wait(500);
  await press();
  expect(app.at()).toBe('/ride');
});

// 9.96 rounds to 10.0 in tenths, which is no longer below ten, so it is written without a decimal
// instead of as "10,0".
test.each([
  [3.44, '3,4'],
  [9.96, '10'],
  [11.6, '12'],
])('%s km stand on the button as %s', (km, text) => {
  expect(shortKm(km)).toBe(text);
});

// Only the first tab is mounted, since the others are lazy, and it is drawn once. The new distance
// still has to reach the shelf: 1500 ms covers one poll.
test('a growing ride and new counts draw no tab anew', async () => {
  mockDistM = 1000;
  await openTabs();
  mockDistM = 2500;
  await wait(1500);
  screen.getByText(/2\.5 км/);
  expect(drawn.mock.calls).toEqual([['index']]);
});

test('a second tap scrolls a tab to its top where there is something to scroll', async () => {
  const app = await openTabs();
  const toTop = jest.fn();
  const leave = registerScrollTop('calendar', toTop);
  const calendar = screen.getByRole('tab', { name: 'Календарь' });
  // The first press only switches to the tab, hence 0 scrolls; the next two scroll once each.
  // After leave() the count stays at 2.
  for (const times of [0, 1, 2]) {
    fireEvent.press(calendar);
    await wait(10);
    expect([app.at(), toTop.mock.calls.length]).toEqual(['/calendar', times]);
  }
  leave();
  fireEvent.press(calendar);
  await wait(10);
  expect([app.at(), toTop.mock.calls.length]).toEqual(['/calendar', 2]);
});

// With chatDm the 98 unread messages and 2 friend requests add up to 100, spoken in full but drawn
// as "99+". Without it only the requests count.
test.each([
  [{ chatDm: true }, 'Общение, непрочитанных: 100', '99+'],
  [{ chatDm: false }, 'Общение, непрочитанных: 2', '2'],
])('with %j the community button says "%s"', async (config, name, text) => {
  mockReplies = {
    '/app-config': config,
    '/chats/unread': { count: 98 },
    '/friends/requests': { count: 2 },
  };
  await openTabs();
  screen.getByRole('tab', { name });
  screen.getByText(text);
});
