/*
 * Runs the real client against a local server to check that local changes to the chat list outlive
 * an answer that was requested before them.
 */
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { CHAT } from '@server/world/chats';

import { type ChatsReply } from './records';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
beforeAll(async () => {
  server = await serveApp();
  const { persistToken }: typeof import('@/core/api/token') = require('@/core/api/token');
  await persistToken(signIn(server.world, server.world.accounts[0]!));
});
afterAll(() => server.close());

test('a deleted chat stays away from a list that opens anew, until the server was asked after that', async () => {
  const { api }: typeof import('@/core/api/client') = require('@/core/api/client');
  const { noteChat, noteChatGone }: typeof import('./changes') = require('./changes');
  // Gives two facts from the cached list: whether the direct chat is in it, and the unread count
  // of the event chat.
  const opened = () => {
    const chats = api.peek<ChatsReply>('/chats')?.chats ?? [];
    return [chats.some(({ id }) => id === CHAT.direct), chats.find(({ id }) => id === CHAT.event)?.unread];
  };
  await api.get('/chats');
  const { chats = [] } = api.peek<ChatsReply>('/chats')!;
  const unread = chats!.find(({ id }) => id === CHAT.event)!.unread;
  expect(opened()).toEqual([true, unread]);

  server.trouble({ path: '/chats', delayMs: 200, times: 1 });
  const slow = api.get('/chats');
  // The delayed request is on its way by now and still has about 150 ms to go, so both changes
  // fall between question and answer.
  await new Promise((resolve) => setTimeout(resolve, 50));
  noteChatGone(CHAT.direct);
  noteChat(CHAT.event, { unread: 0 });
  expect(opened()).toEqual([false, 0]);
  await slow;
  expect(opened()).toEqual([false, 0]);
  await api.get('/chats');
  // The server was never told of either change, so a request made afterwards brings back the chat
  // and its count.
  expect(opened()).toEqual([true, unread]);
});
