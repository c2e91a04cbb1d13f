import { act, renderHook } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
let counters: typeof import('./counters');

beforeAll(async () => {
  server = await serveApp();
  counters = require('./counters');
  const { persistToken } = require('../api/token') as typeof import('../api/token');
  await persistToken(signIn(server.world, server.world.accounts[0]!));
});
afterAll(() => server.close());

const answer = (path: string, body: object, rest?: object) =>
  server.trouble({ path, status: 200, body, times: 1, ...rest });

test('what waits for the rider is counted, and a failure leaves the last counts', async () => {
  const { result } = renderHook(() => ({ ...counters.useAttention(), ...counters.useChatBadge() }));
  const refresh = () =>
    act(async () => {
      await Promise.all([counters.refreshAttention(true), counters.refreshChatUnread(true)]);
    });
  answer('/teams/my/requests', { requests: [{}, {}], invites: [{}] });
  answer('/friends/requests', { count: 2, requests: [] });
  answer('/chats/unread', { count: 7 });
  await refresh();
  const counted = { teams: 3, friends: 2, total: 5, enabled: true, unread: 7 };
  expect(result.current).toEqual(counted);

  for (const trouble of [{ status: 500 }, { status: 200, body: '<h1>Wi-Fi</h1>' }]) {
    const mend = server.trouble(trouble);
    await refresh();
    mend();
    expect(result.current).toEqual(counted);
  }
});

test('an answer that comes late does not bring read messages back', async () => {
  const { result } = renderHook(counters.useChatBadge);
  answer('/chats/unread', { count: 9 }, { delayMs: 200 });
  answer('/chats/unread', { count: 0 });
  await act(async () => {
    const slow = counters.refreshChatUnread(true);
    while (server.seen.at(-1)?.path !== '/chats/unread') await new Promise((r) => setTimeout(r, 5));
    await counters.refreshChatUnread(true);
    await slow;
  });
  expect(result.current.unread).toBe(0);
});

test('a fresh answer under way is not lost to a glance at the last one', async () => {
  const { result } = renderHook(counters.useChatBadge);
  answer('/chats/unread', { count: 4 });
  await act(() => counters.refreshChatUnread(true));
  answer('/chats/unread', { count: 1 }, { delayMs: 50 });
  await act(async () => {
    await Promise.all([counters.refreshChatUnread(true), counters.refreshChatUnread()]);
  });
  expect(result.current.unread).toBe(1);

  const { clearToken } = require('../api/token') as typeof import('../api/token');
  await act(clearToken);
  expect(result.current.unread).toBe(0); // the next rider does not see them
});
