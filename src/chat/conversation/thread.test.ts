/*
 * Feeds events to `nextThread` one after another, without a server, and checks the list that
 * results. Each step takes the thread returned by the step before, so the order of the calls
 * stands for the order in which answers arrive.
 */
import { type ChatMessage, type MessagesReply } from '../records';
import { NEW_THREAD, nextThread, type Thread } from './thread';

/**
 * The empty `createdAt` parses to NaN, so on a first page no listed message counts as younger than
 * the reply.
 */
const message = (seq: number): ChatMessage => ({
  id: `m${seq}`,
  seq,
  userId: 2,
  createdAt: '',
  text: 'Привет',
});
const opened = (reply: MessagesReply) => nextThread(NEW_THREAD, { type: 'firstPage', reply });
/**
 * The thread itself serves as `asked`: nothing has changed while the tick was under way.
 */
const ticked = (thread: Thread, reply: MessagesReply) =>
  nextThread(thread, { type: 'tick', asked: thread, reply });

test('a tick keeps what describes the chat, and forgets what described a moment', () => {
  const peer = { id: 2, name: 'Марина' };
  const moment = { canWrite: true, request: 'incoming', pinned: { id: 'm1' } } as const;
  const first = opened({
    kind: 'dm',
    peer,
    peerSeen: { online: true },
    editHours: 12,
    ...moment,
    typing: [2],
  });
  const second = ticked(first, { editHours: 0 });
  expect(second.meta).toMatchObject({ peer, peerSeen: { online: true }, editHours: 12 });
  expect(second.meta).toMatchObject({ canWrite: false, typing: [], request: null, pinned: null });
  // A missing `peerSeen` keeps the old value, whereas null replaces it.
  expect(ticked(second, { peerSeen: null }).meta?.peerSeen).toBeNull();
});

test('a deleted message stays deleted through a late copy and a roll-back', () => {
  let thread = nextThread(opened({ messages: [message(1)] }), { type: 'deleting', id: 'm1' });
  thread = nextThread(thread, { type: 'changing', id: 'm1', fields: { text: 'Пока' } });
  thread = ticked(thread, { deleted: ['m1', 'unlisted'] });
  // A refusal only takes the id off `deleting`; the tick's own word that m1 is deleted stands.
  thread = nextThread(thread, { type: 'deletionEnded', id: 'm1', done: false });
  thread = nextThread(thread, { type: 'changeEnded', id: 'm1', fields: message(1) });
  // Message 7 is not added: `changed` only rewrites what is listed.
  thread = ticked(thread, { changed: [message(1), message(7)] });
  expect(thread.messages).toEqual([expect.objectContaining({ deleted: true, text: null })]);
});

const numbered = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, i) => message(first + i));

// The list holds 41 to 90. A page from 71 overlaps it, so 41 to 70 stay, and `since` goes back to
// 'first' for their changes. A page from 97 would leave 91 to 96 missing, so the older part is
// dropped.
test.each([
  ['continues the list: what stood above it stays', 71, true, 41, 'first'],
  ['begins far behind the list', 97, true, 97, 'second'],
  ['is all that the chat has left', 71, false, 71, 'second'],
])('the page of a return that %s', (_, begin, hasMore, oldest, since) => {
  const before = opened({ messages: numbered(41, 90), hasMore: true, now: 'first' });
  const reply = { messages: numbered(begin, 120), hasMore, now: 'second' };
  const after = nextThread(before, { type: 'firstPage', reply });
  expect(after.messages).toEqual(numbered(oldest, 120));
  expect(after).toMatchObject({ hasMore, since });
});

test('a message that arrives while the chat has no list yet does not pass for its history', () => {
  const pending = { clientMsgId: 'c1', text: 'Еду', replyTo: null, assets: [], createdAt: '', failed: false };
  const closed = nextThread(nextThread(opened({}), { type: 'queued', message: pending }), { type: 'closed' });
  const stored = {
    type: 'stored',
    asked: closed,
    clientMsgId: 'c1',
    reply: { message: message(9) },
  } as const;
  // Closing has cleared `meta`, by which `stored` knows that no list has come: it drops the
  // pending entry but does not list message 9.
  expect(nextThread(closed, stored)).toMatchObject({ messages: [], pending: [] });
});
