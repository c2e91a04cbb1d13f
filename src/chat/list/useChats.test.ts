/*
 * Runs the real useChats with fake timers, a mocked API and a mocked source of pushes. The first
 * test counts loads to see what sets one off; the second holds back the server's answer so that a
 * poll comes in between.
 */
import { act, renderHook } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { write } from '@/core/api/write';
import { refreshChatUnread } from '@/core/dock/counters';
import { type PushData } from '@/core/push';

import { useChats } from './useChats';

/**
 * jest.mock is hoisted above this line, and its factory may use outside variables only if their
 * names begin with "mock".
 */
const mockListeners = new Set<(data: PushData) => void>();
jest.mock('@/core/push', () => ({
  onPushReceived(listener: (data: PushData) => void) {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
}));
jest.mock('@/core/dock/counters', () => ({ refreshChatUnread: jest.fn() }));

test("the list follows a chat's push and the clock, until it is left", async () => {
  jest.useFakeTimers();
  let loads = 0;
  jest
    .spyOn(api, 'swr')
    .mockImplementation(async () => ({ chats: [{ id: 1, kind: 'dm', unread: ++loads }] }));
  const { result, unmount } = renderHook(useChats);
  // `act` lets the promises of the event settle before the list is read.
  const after = async (event: () => unknown) => {
    await act(async () => void event());
    return result.current.query.data?.chats?.[0]?.unread;
  };
  const push = (data: PushData) => () => mockListeners.forEach((listener) => listener(data));

  // The 1 is from the first load: a push without a chatId loads nothing.
  expect(await after(push({ url: '/garage' }))).toBe(1);
  expect(await after(push({ chatId: 1 }))).toBe(2);
  expect(refreshChatUnread).toHaveBeenCalledTimes(1);
  expect(await after(() => jest.advanceTimersByTime(15_000))).toBe(3);

  unmount();
  await after(push({ chatId: 1 }));
  await after(() => jest.advanceTimersByTime(15_000));
  // Neither the push nor the clock loads after unmounting. The second call of refreshChatUnread
  // comes from the cleanup itself, not from this push.
  expect(loads).toBe(3);
  expect(refreshChatUnread).toHaveBeenCalledTimes(2);
});

test('an archived chat stays away though a poll has overtaken the request', async () => {
  jest.useFakeTimers();
  jest.spyOn(api, 'swr').mockImplementation(async () => ({ chats: [{ id: 1, kind: 'dm' }] }));
  // Replaced by the promise's resolver, so the test chooses when the server agrees.
  let agree = (_: unknown) => {};
  jest.spyOn(write, 'post').mockReturnValue(new Promise((answer) => (agree = answer)));
  const { result } = renderHook(useChats);
  const after = async (event: () => unknown) => {
    await act(async () => void event());
    return Boolean(result.current.query.data?.chats?.[0]?.archived);
  };
  await after(() => {});
  expect(await after(() => result.current.actions.toggleArchive({ id: 1, kind: 'dm' }))).toBe(true);
  // The polled reply knows nothing of the archiving yet and brings the chat back; the answer below
  // makes toggleArchive note the change a second time.
  expect(await after(() => jest.advanceTimersByTime(15_000))).toBe(false);
  expect(await after(() => agree({}))).toBe(true);
});
