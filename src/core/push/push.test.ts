import { type Linking } from 'react-native';

import { type PushData, type TappedNotice } from '@/platform/notices/push.types';
import { memoryFiles } from '@/platform/storage/files.memory';
import * as secureStore from '@/platform/storage/secureStore.memory';

const mockDone: string[] = [];
const disk = new Map<string, string>();
const mockServer = { badge: async (): Promise<unknown> => ({ count: 2 }), said: [] as object[] };
const mockPhone = {
  available: true,
  permission: 'granted',
  answer: true,
  token: async () => `token-${mockPhone.address}`,
  reachesServer: true,
  icon: 0,
  online: true,
  /** Changes when the phone leaves the push service. */
  address: 1,
  networkIsBack: () => {},
  signalChanges: () => {},
  tappedAtStart: null as TappedNotice | null,
  receive: (_: PushData) => {},
  tap: (_: TappedNotice) => {},
};

jest.mock('expo-router', () => ({
  router: {
    navigate: (path: string) => mockDone.push(`to ${path}`),
    push: (path: string) => mockDone.push(`on top ${path}`),
  },
}));
let mockRides = false;
jest.mock('@/core/dock/rideRequest', () => ({
  hasRideScreen: () => mockRides,
  openRide: () => mockDone.push('the ride that is there'),
}));
jest.mock('@/platform/device/appInfo', () => ({ appVersion: '2.7.0' }));
jest.mock('@/platform/device/device', () => ({ device: { os: 'android 34' } }));
jest.mock('@/core/api/client', () => ({
  api: {
    get: () => mockServer.badge(),
    async post(path: string, body: object) {
      if (!mockPhone.reachesServer) throw new Error('no connection');
      mockServer.said.push({ path, ...body });
    },
  },
}));
jest.mock('@/platform/notices/notices', () => ({
  notices: {
    permission: async () => mockPhone.permission,
    askPermission: async () => (mockDone.push('the system asks'), mockPhone.answer),
  },
}));
jest.mock('@/platform/notices/push', () => ({
  push: {
    get available() {
      return mockPhone.available;
    },
    openChannel: async () => {},
    token: () => mockPhone.token(),
    async leave() {
      if (!mockPhone.online) throw new Error('SERVICE_NOT_AVAILABLE');
      mockPhone.address++;
    },
    clearShade: async () => void mockDone.push('an empty shade'),
    setBadge: async (count: number) => (mockPhone.icon = count),
    onReceived: (listener: typeof mockPhone.receive) => (mockPhone.receive = listener),
    onTapped: (listener: typeof mockPhone.tap) => (mockPhone.tap = listener),
    lastTapped: () => mockPhone.tappedAtStart,
    forgetLastTapped: () => (mockPhone.tappedAtStart = null),
  },
}));

jest.mock('@/platform/network/network', () => ({
  onNetworkChange(listener: (online: boolean, isNew: boolean) => void) {
    mockPhone.networkIsBack = () => listener(true, true);
    mockPhone.signalChanges = () => listener(true, false);
  },
}));

let push: typeof import('./index');
/** The phone keeps what was stored. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/storage/secureStore', () => secureStore);
  jest.doMock('@/platform/storage/files', () => ({ documents: memoryFiles({ disk }) }));
  push = require('./index');
}
const start = { ...mockPhone };

beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(mockPhone, start);
  mockServer.badge = async () => ({ count: 2 });
  mockServer.said = [];
  mockDone.length = 0;
  disk.clear();
  secureStore.stored.clear();
  startApp();
});
afterEach(() => jest.useRealTimers());

const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms);

test.each([
  ['/chat/42', ['to /chats', 'on top /chat/42']],
  ['/ride', ['to /ride']],
  ['/chat/42?from=push', ['on top /chat/42?from=push']],
  ['/chat/42/info', ['on top /chat/42/info']],
  ['https://ostra.example/news/7', ['site https://ostra.example/news/7']],
  ['https://club.ostra.example/', ['site https://club.ostra.example/']],
  ['https://ostra.example@evil.example/', []],
  ['https://ostra.example.evil.example/', []],
  ['https://evil.example;.ostra.example/', []],
  ['https://evil.example／.ostra.example/', []],
  ['http://ostra.example/', []],
  ['//evil.example/', []],
  ['ride', []],
  [undefined, []],
])('a tap on a notice with the address %s opens %j', async (url, opened) => {
  const { Linking: links } = require('react-native') as { Linking: typeof Linking };
  jest.spyOn(links, 'openURL').mockImplementation(async (site) => mockDone.push(`site ${site}`));
  push.setupPushNavigation();
  mockPhone.tap({ id: 'a', data: { url } });
  await wait(5000);
  expect(mockDone).toEqual(opened);
});

test('the guide’s notice leads to the ride’s screen that is there, which knows the route', async () => {
  mockRides = true;
  push.setupPushNavigation();
  mockPhone.tap({ id: 'a', data: { url: '/ride' } });
  await wait(5000);
  mockRides = false;
  expect(mockDone).toEqual(['the ride that is there']);
});

test('the tap that has started the app opens its screen once, also when it is told again', async () => {
  const notice = { id: 'a', data: { url: '/garage' } };
  mockPhone.tappedAtStart = notice;
  push.setupPushNavigation();
  mockPhone.tap(notice);
  await wait(5000);
  startApp();
  mockPhone.tappedAtStart = notice;
  push.setupPushNavigation();
  await wait(5000);
  expect(mockDone).toEqual(['on top /garage']);
});

test('a phone that refuses to tell of notices still opens the tap that has started the app', async () => {
  const { push: phone } = jest.requireMock('@/platform/notices/push');
  for (const step of ['onReceived', 'onTapped', 'forgetLastTapped']) {
    jest.spyOn(phone, step).mockImplementation(() => {
      throw new Error('no such module');
    });
  }
  mockPhone.tappedAtStart = { id: 'a', data: { url: '/garage' } };
  push.setupPushNavigation();
  await wait(5000);
  expect(mockDone).toEqual(['on top /garage']);
});

test('the icon shows the server’s count; a burst of notices asks for it once more', async () => {
  const asked = jest.spyOn(mockServer, 'badge');
  push.setupPushNavigation();
  await wait(100);
  expect(mockPhone.icon).toBe(2);
  asked.mockResolvedValue({ count: -3 });
  for (let i = 0; i < 10; i++) mockPhone.receive({});
  await wait(2900);
  expect(asked).toHaveBeenCalledTimes(1);
  await wait(10_000);
  expect([asked.mock.calls.length, mockPhone.icon]).toEqual([2, 0]);
});

test('whoever signs out without a network gets no message here later; the next rider has an address of his own', async () => {
  mockPhone.online = false;
  await push.leavePush();
  await wait(100);
  expect([mockDone, mockPhone.address]).toEqual([['an empty shade'], 1]);
  startApp();
  push.keepPushLeft();
  await wait(100);
  mockPhone.online = true;
  mockPhone.networkIsBack();
  await wait(100);
  expect(mockPhone.address).toBe(2);
  await push.registerPushToken();
  mockPhone.networkIsBack();
  await wait(100);
  expect([mockServer.said, mockPhone.address]).toEqual([[expect.objectContaining({ token: 'token-2' })], 2]);
});

test('whoever signs in before the phone could leave the last rider’s address gets one of his own with the network', async () => {
  secureStore.stored.set('token', 'his');
  push.keepPushLeft();
  mockPhone.online = false;
  await push.leavePush();
  await push.registerPushToken();
  mockPhone.online = true;
  mockPhone.reachesServer = false;
  mockPhone.networkIsBack();
  await wait(100);
  mockPhone.reachesServer = true;
  mockPhone.networkIsBack();
  await wait(100);
  expect(mockServer.said.map((one) => 'token' in one && one.token)).toEqual(['token-1', 'token-2']);
  mockPhone.networkIsBack();
  await wait(100);
  expect(mockServer.said).toHaveLength(2);
});

test('an address that could not be had for a moment is asked for again when the network returns', async () => {
  secureStore.stored.set('token', 'his');
  push.keepPushLeft();
  mockPhone.token = () => Promise.reject(new Error('SERVICE_NOT_AVAILABLE'));
  await push.registerPushToken();
  mockPhone.networkIsBack();
  await wait(100);
  mockPhone.token = start.token;
  mockPhone.signalChanges();
  await wait(100);
  expect(mockServer.said).toHaveLength(1);
  mockPhone.networkIsBack();
  await wait(100);
  const about = { path: '/profile/push-token', appVersion: '2.7.0', platform: 'android 34' };
  expect(mockServer.said).toEqual([
    { ...about, pushError: 'SERVICE_NOT_AVAILABLE' },
    { ...about, token: 'token-1' },
  ]);
});

test('an answer that comes after the sign-out does not bring the number back', async () => {
  mockServer.badge = () => new Promise((resolve) => setTimeout(resolve, 500, { count: 7 }));
  push.syncAppBadge(true);
  await push.clearAppBadge();
  await wait(1000);
  expect(mockPhone.icon).toBe(0);
});

const about = { path: '/profile/push-token', appVersion: '2.7.0', platform: 'android 34' };
test.each([
  ['a phone', {}, [{ ...about, token: 'token-1' }]],
  [
    'a phone without the push service',
    { token: () => Promise.reject(new Error('no service')) },
    [{ ...about, pushError: 'no service' }],
  ],
  ['an emulator', { available: false }, []],
  ['a phone whose rider refuses', { permission: 'askable', answer: false }, []],
])('%s registers', async (_, phone, said) => {
  Object.assign(mockPhone, phone);
  await push.registerPushToken();
  expect(mockServer.said).toEqual(said);
});

const DAY = 24 * 3_600_000;

describe('the question about notifications', () => {
  const prompts: string[] = [];
  const host = () => {
    const { hostPushPrompts } = require('./prime') as typeof import('./prime');
    return hostPushPrompts(({ trigger, variant }) => prompts.push(`${trigger} ${variant}`));
  };
  beforeEach(() => {
    prompts.length = 0;
    host();
  });

  test('comes at most every three days, also after a new start of the app', async () => {
    mockPhone.permission = 'askable';
    await push.promptPush('event');
    await push.promptPush('watch');
    startApp();
    host();
    await wait(3 * DAY - 1000);
    await push.promptPush('watch');
    expect(prompts).toEqual(['event ask']);
    await wait(1000);
    await push.promptPush('watch');
    expect(prompts).toEqual(['event ask', 'watch ask']);
  });

  test('offers the phone’s settings twice in all', async () => {
    mockPhone.permission = 'refused';
    await push.requestPushAfterOptIn();
    for (let i = 0; i < 3; i++) {
      await wait(3 * DAY);
      await push.promptPush('event');
    }
    await push.requestPushAfterOptIn();
    expect(prompts).toEqual(['ride settings', 'event settings']);
  });

  test('is the system’s own for somebody who has just opted in', async () => {
    mockPhone.permission = 'askable';
    await push.promptPush('ride');
    await push.requestPushAfterOptIn();
    expect([prompts, mockDone]).toEqual([['ride ask'], ['the system asks']]);
  });

  test('is not asked when notifications are on: the phone registers again', async () => {
    await push.promptPush('ride');
    await wait(0);
    expect([prompts.length, mockServer.said.length]).toEqual([0, 1]);
  });
});
