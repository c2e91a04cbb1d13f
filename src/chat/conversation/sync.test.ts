/*
 * Runs the chat's loading, ticking, reading and sending code against a local server, and checks
 * what the rider sees and what the server holds after answers that are lost, late or refused. A
 * test opens a chat, has `server.trouble` spoil chosen requests, and then looks at the thread, the
 * toasts and the server's own rows. The server, its world and its list of seen requests are set up
 * once and shared: messages, copies and memberships that one test leaves are still there for the
 * next, so the order of the tests matters.
 */
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { CHAT } from '@server/world/chats';
import { addMessage } from '@server/world/chats/rows';

import { type ChatPoll } from '../cardRecords';
import { type ChatMessage } from '../records';
import { type Chat } from './chat';

jest.mock('@/ui/cues');
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

let server: LocalServer;
let toasts: string[];
beforeAll(async () => {
  server = await serveApp();
  // The app's modules are required here and inside the tests, once the server is up; at the top
  // stand only their types.
  const { persistToken }: typeof import('@/core/api/token') = require('@/core/api/token');
  await persistToken(signIn(server.world, server.world.accounts[0]!));
  const { setToastListener }: typeof import('@/ui/sheets/toasts') = require('@/ui/sheets/toasts');
  setToastListener(({ text }) => toasts.push(text));
});
// The listener pushes to whichever array the variable holds at that moment, so a new array is
// enough to begin without toasts.
beforeEach(() => (toasts = []));
afterAll(() => server.close());

const rowOf = (id: string) => server.world.chats.rows.find((row) => row.id === id)!;

async function open(id: string) {
  const { newChat }: typeof import('./chat') = require('./chat');
  const sync: typeof import('./sync') = require('./sync');
  // With `screens` at 0, `loadFirstPage` would drop its answer. The ticks are made by hand, so a
  // test decides what happens between two of them.
  const chat = Object.assign(newChat(id), { screens: 1 });
  await sync.loadFirstPage(chat);
  return { chat, tick: () => sync.pollTick(chat) };
}

test('that the rider has read is told again, until the server knows it', async () => {
  const seat = rowOf(CHAT.direct).seats[1]!;
  // Without `times`, the trouble lasts until `mend` is called: the receipt of the first page
  // fails, and so does any that the tick sends.
  const mend = server.trouble({ path: /read$/, status: 502 });
  const { tick } = await open(CHAT.direct);
  await tick();
  expect(seat.readSeq).toBe(10);
  mend();
  await tick();
  // `pollTick` does not wait for the receipt that it sends. The second tick gives that receipt
  // another round trip to arrive in.
  await tick();
  expect(seat.readSeq).toBe(12);
  const told = () => server.seen.filter(({ path }) => path.endsWith('/read')).length;
  const before = told();
  await tick();
  // The receipt has arrived and nothing foreign has come since, so `isUnread` stays false and
  // `markRead` returns at once.
  expect(told()).toBe(before);
});

test.each([
  ['is told of it all the same', [], true],
  ['is not, once something new has come', ['Ты где?'], false],
])('when the receipt of a rider who has left is lost, the server %s', async (_, news, isRead) => {
  const { finishReading }: typeof import('./sync') = require('./sync');
  const row = rowOf(CHAT.direct);
  // Written by user 2, so the first page holds a foreign message and opening the chat sends a
  // receipt.
  addMessage(server.world.chats, row, 2, { text: 'Ау' });
  server.trouble({ path: /\/read$/, status: 502, times: 1 });
  const { chat } = await open(CHAT.direct);
  chat.screens = 0;
  // After the lost receipt comes one real pause of `POLL_MS`, 3 seconds, and then a request for
  // what follows `lastSeq`. If nothing has come, the receipt is sent again. If 'Ты где?' has, the
  // loop ends, because a receipt would mark that message as read too.
  const finishing = finishReading(chat);
  for (const text of news) addMessage(server.world.chats, row, 2, { text });
  await finishing;
  expect(row.seats[1]!.readSeq === row.messages.at(-1)!.seq).toBe(isRead);
});

test('a receipt that arrives after the rider has left puts the count of unread messages right', async () => {
  const { refreshChatUnread }: typeof import('@/core/dock/counters') = require('@/core/dock/counters');
  const { finishReading }: typeof import('./sync') = require('./sync');
  const before = server.seen.length;
  addMessage(server.world.chats, rowOf(CHAT.direct), 2, { text: 'Ау' });
  // The slash in the pattern keeps `/chats/unread` from using up the one delay.
  server.trouble({ path: /\/read$/, delayMs: 300, times: 1 });
  const { chat } = await open(CHAT.direct);
  chat.screens = 0;
  const finishing = finishReading(chat);
  // This count leaves while the receipt is held up for 300 ms, so it can still include the message
  // just read. When the receipt arrives and finds `screens` at 0, it asks for the count once more:
  // two requests in all.
  await refreshChatUnread(true); // as the screen does when it is left
  await finishing;
  // The receipt starts the second count without waiting for it, so `finishReading` may end before
  // the server has seen that request.
  await new Promise((resolve) => setTimeout(resolve, 100));
  const counts = server.seen.slice(before).filter(({ path }) => path === '/chats/unread');
  expect(counts).toHaveLength(2);
});

test('whoever is put out of the chat sees it; whoever has to confirm a second factor keeps it', async () => {
  const { chat, tick } = await open(CHAT.club);
  server.trouble({ path: /messages/, status: 403, body: { needStepUp: true }, times: 1 });
  await tick();
  expect(chat.thread.get().gone).toBe(false);
  // Unlike the 403 with `needStepUp`, which the tick passes over, this refusal is for good. No
  // later test opens the club's chat, so the membership is not restored.
  delete server.world.clubs.find(({ id }) => id === '11')!.members[1];
  await tick();
  expect(chat.thread.get().gone).toBe(true);
});

test('each message is forwarded once, whatever answers are lost, and those that have not gone stay selected', async () => {
  const { forwardMany }: typeof import('../actions/forwarding') = require('../actions/forwarding');
  const { chat, tick } = await open(CHAT.event);
  const { messages } = chat.thread.get();
  const copies = () => rowOf(CHAT.direct).messages.filter(({ forwardedFrom }) => forwardedFrom);
  const forward = (selected: ChatMessage[]) => forwardMany(chat, selected, [CHAT.direct]);
  const path = /forward$/;

  // With `cut: 'after'` the server does what it was asked and only the answer is lost. With
  // 'before', nothing has been done.
  server.trouble({ path, cut: 'after', times: 1 });
  await forward(messages);
  expect([toasts, copies().length, chat.selection.get()]).toEqual([['Переслано сообщений: 3'], 3, null]);

  await tick();
  // The copies cannot be looked for either.
  const mends = [server.trouble({ path, cut: 'after' }), server.trouble({ path: /messages$/, status: 502 })];
  await forward(messages);
  for (const mend of mends) mend();
  expect(toasts[1]).toBe('Не переслано: нет связи');
  expect(chat.selection.get()).toEqual(messages.map(({ id }) => id));
  await forward(messages);
  // Three copies from the first round and three from this one. Whatever the failed round had left
  // at the server is not copied a second time.
  expect([toasts[2], copies().length, chat.selection.get()]).toEqual(['Переслано сообщений: 3', 6, null]);
});

test('of two messages with the same words, the one that is lost does not pass for forwarded', async () => {
  const { forwardMany }: typeof import('../actions/forwarding') = require('../actions/forwarding');
  for (const text of ['Ок', 'Ок']) addMessage(server.world.chats, rowOf(CHAT.event), 1, { text });
  const { chat } = await open(CHAT.event);
  const messages = chat.thread.get().messages.slice(-2);
  // Narrowed by text, because the test before has left copies of its own in the same chat.
  const copies = () =>
    rowOf(CHAT.direct).messages.filter(({ text, forwardedFrom }) => forwardedFrom && text === 'Ок');
  let asked = 0;
  // Only the second request is lost, before the server acts on it. The first message's copy has
  // the same words, and must not be taken as proof that the second has gone.
  server.trouble({ path: /forward$/, when: () => ++asked === 2, cut: 'before', times: 1 });
  await forwardMany(chat, messages, [CHAT.direct]);
  expect([toasts, copies().length]).toEqual([['Переслано 1 из 2: нет связи'], 1]);
  expect(chat.selection.get()).toEqual([messages[1]!.id]);
  await forwardMany(chat, messages.slice(1), [CHAT.direct]);
  expect([toasts[1], copies().length]).toEqual(['Переслано сообщений: 1', 2]);
});

test('a reaction whose answer is lost is there, and a second tap never takes it back unseen', async () => {
  const { react }: typeof import('../actions/messageActions') = require('../actions/messageActions');
  const { chat } = await open(CHAT.event);
  // Looked up anew each time: the thread puts a new object in a message's place instead of
  // altering the old one.
  const message = () => chat.thread.get().messages[0]!;
  const stored = () => rowOf(CHAT.event).messages[0]!.reactions?.[1];
  const path = /reaction$/;

  server.trouble({ path, cut: 'after', times: 1 });
  await react(chat, message(), '👍');
  expect([toasts, message().reactions, stored()]).toEqual([
    [],
    [{ emoji: '👍', count: 1, mine: true }],
    '👍',
  ]);

  // It cannot be looked at either, and the rider sees a failure.
  const mends = [server.trouble({ path, cut: 'after' }), server.trouble({ path: /messages\?/, status: 502 })];
  await react(chat, message(), '🔥');
  for (const mend of mends) mend();
  expect([toasts.length, stored()]).toEqual([1, '🔥']);
  // The server has had '🔥' since the failed tap. Repeating it must end with the reaction set on
  // both sides, not toggled off, and without another toast.
  await react(chat, message(), '🔥');
  expect([toasts.length, message().reactions?.[0]?.emoji, stored()]).toEqual([1, '🔥', '🔥']);
});

test('a vote whose answer is lost is no failure', async () => {
  const { changeCard }: typeof import('../cards/cardRequests') = require('../cards/cardRequests');
  const { hasChosen }: typeof import('../cards/poll') = require('../cards/poll');
  const card = { question: 'Едем?', options: ['Да', 'Нет'], multi: false, votes: {} };
  addMessage(server.world.chats, rowOf(CHAT.event), 2, { poll: card });
  const { chat } = await open(CHAT.event);
  const poll = () => chat.thread.get().messages.find(({ kind }) => kind === 'poll')!;
  // The last argument tells from the card as it is now whether the vote has counted. That
  // separates the lost answer, which passes, from the lost request, which rejects.
  const vote = (options: number[]) =>
    changeCard<ChatPoll>({ chat, m: poll(), canAct: true }, 'vote', { options }, (now) =>
      hasChosen(now, options),
    );
  server.trouble({ path: /vote$/, cut: 'after', times: 1 });
  await vote([1]);
  expect(hasChosen(poll().card as ChatPoll, [1])).toBe(true);
  server.trouble({ path: /vote$/, cut: 'before', times: 1 });
  await expect(vote([0])).rejects.toThrow();
});

test.each([
  [
    'reaction',
    (chat: Chat, [first]: ChatMessage[]) => {
      const { react }: typeof import('../actions/messageActions') = require('../actions/messageActions');
      return ['👍', '🔥'].map((emoji) => react(chat, first!, emoji));
    },
  ],
  [
    'forward',
    (chat: Chat, messages: ChatMessage[]) => {
      const { forwardMany }: typeof import('../actions/forwarding') = require('../actions/forwarding');
      return [forwardMany(chat, messages, [CHAT.direct])];
    },
  ],
])(
  'a %s that waits for the one before it never leaves in the name of the next rider',
  async (what, press) => {
    const { persistToken }: typeof import('@/core/api/token') = require('@/core/api/token');
    const [rider, next] = server.world.accounts.map((account) => signIn(server.world, account));
    await persistToken(rider!);
    const { chat } = await open(CHAT.event);
    // The name in the table is also the end of the request's path.
    server.trouble({ method: 'POST', path: new RegExp(`${what}$`), delayMs: 200, times: 1 });
    const pressed = press(chat, chat.thread.get().messages.slice(0, 2));
    // After 50 of the 200 ms the first request is still under way and the second action waits
    // behind it. The token changes in that gap.
    await new Promise((resolve) => setTimeout(resolve, 50));
    await persistToken(next!);
    await Promise.all(pressed);
    const writers = server.seen
      .filter(({ method }) => method === 'POST')
      .map(({ headers }) => headers.authorization);
    expect(writers).toContain(`Bearer ${rider}`);
    expect(writers).not.toContain(`Bearer ${next}`);
    // The next test expects to write as user 1.
    await persistToken(rider!);
  },
);

test('a message that waits for the one before it never leaves in the name of the next rider', async () => {
  const { send }: typeof import('./sending') = require('./sending');
  const { persistToken }: typeof import('@/core/api/token') = require('@/core/api/token');
  const { EMPTY_DRAFT }: typeof import('../composer/draft') = require('../composer/draft');
  const { chat } = await open(CHAT.direct);
  server.trouble({ method: 'POST', path: /messages$/, delayMs: 200, times: 1 });
  // Both sends share one draft, so `send` has to take the text before it first waits; otherwise
  // 'Второе' would replace 'Первое'.
  const sending = ['Первое', 'Второе'].map((text) => {
    chat.draft.set({ ...EMPTY_DRAFT, text });
    return send(chat);
  });
  await new Promise((resolve) => setTimeout(resolve, 50));
  await persistToken(signIn(server.world, server.world.accounts[1]!));
  await Promise.all(sending);
  const arrived = rowOf(CHAT.direct).messages.filter(({ text }) => /^(Первое|Второе)$/.test(text ?? ''));
  // `toMatchObject` also compares the length of an array: exactly one message may have arrived.
  expect(arrived).toMatchObject([{ text: 'Первое', userId: 1 }]);
  // The message held back is not lost: it stays pending, marked as failed, for its writer.
  expect(chat.thread.get().pending).toMatchObject([{ text: 'Второе', failed: true }]);
});
