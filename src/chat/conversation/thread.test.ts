import { type Ask } from '@server/api/ask';
import { messageRecord } from '@server/api/chat/messageRecord';
import { messages as handlers } from '@server/api/chat/messages';
import { newWorld } from '@server/world';
import { CHAT } from '@server/world/chats';
import { addMessage } from '@server/world/chats/rows';

import { type ChatMessage, type MessagesReply } from '../records';
import { NEW_THREAD, nextThread, type Thread, type ThreadEvent } from './thread';

function randomOf(seed: number) {
  return (below: number) => {
    seed = (Math.imul(seed, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((seed / 2 ** 32) * below);
  };
}

const gist = ({ id, text, deleted, reactions }: ChatMessage) => (deleted ? [id] : [id, text, reactions]);

/** Two riders on the real handlers. A request is made, acted on and answered at three moments of its own, or is lost. */
function play(seed: number) {
  const random = randomOf(seed);
  const world = newWorld();
  const row = world.chats.rows.find(({ id }) => id === CHAT.club)!;
  const underWay: (() => void)[] = [];
  let isLossy = true;
  let written = 0;

  function rider(userId: number) {
    const asker = { world, me: world.accounts[userId - 1] } as Ask;
    const call = (route: string, rest: { query?: string; body?: object; mid?: string }) => {
      const { query, body = {}, mid = '' } = rest;
      const ask = { ...asker, params: { id: row.id, mid }, query: new URLSearchParams(query), body };
      return JSON.parse(JSON.stringify(handlers[route]!(ask)));
    };
    let thread = NEW_THREAD;
    let isTicking = false;
    const tell = (event: ThreadEvent) => expectWhole((thread = nextThread(thread, event)));
    const request = (act: () => any, answered: (reply: any, asked: Thread) => void, lost = () => {}) => {
      const asked = thread;
      const isLost = () => isLossy && random(8) === 0;
      underWay.push(() => {
        if (isLost()) return lost();
        const reply = act();
        underWay.push(() => (isLost() ? lost() : answered(reply, asked)));
      });
    };
    const page = (query: string) => (): MessagesReply => call('GET /chats/:id/messages', { query });
    const post = (clientMsgId: string) =>
      request(
        () => call('POST /chats/:id/messages', { body: { clientMsgId, text: clientMsgId } }),
        (reply, asked) => tell({ type: 'stored', asked, clientMsgId, reply }),
        () => tell({ type: 'pendingChanged', clientMsgId, fields: { failed: true } }),
      );
    const moves = {
      firstPage: () => request(page(''), (reply) => tell({ type: 'firstPage', reply })),
      tick() {
        if (isTicking) return;
        isTicking = true;
        const end = () => void (isTicking = false);
        const query = `after=${thread.lastSeq}${thread.since ? `&since=${thread.since}` : ''}`;
        request(page(query), (reply, asked) => (end(), tell({ type: 'tick', asked, reply })), end);
      },
      history() {
        const before = thread.messages[0]?.seq;
        if (!before || !thread.hasMore) return;
        request(page(`before=${before}`), ({ messages, users }, asked) =>
          tell({ type: 'history', asked, before, messages, users, full: messages.length >= 50 }),
        );
      },
      write() {
        if (!thread.meta) return; // no composer yet
        const clientMsgId = `c${++written}`;
        const content = { text: clientMsgId, replyTo: null, assets: [], createdAt: '', failed: false };
        tell({ type: 'queued', message: { clientMsgId, ...content } });
        post(clientMsgId);
      },
      retry() {
        for (const { clientMsgId } of thread.pending.filter(({ failed }) => failed)) {
          tell({ type: 'pendingChanged', clientMsgId, fields: { failed: false } });
          post(clientMsgId);
        }
      },
      change() {
        const { id: mid, deleted, userId: author } = row.messages.at(-1 - random(random(2) ? 5 : 120))!;
        if (deleted) return;
        if (author !== userId) call('POST /chats/:id/messages/:mid/reaction', { mid, body: { emoji: '👍' } });
        else if (random(2)) call('DELETE /chats/:id/messages/:mid', { mid });
        else call('POST /chats/:id/messages/:mid/reaction', { mid, body: { emoji: '🔥' } });
      },
    };
    const truth = () => row.messages.map((message) => messageRecord(asker, row, message));
    return { moves, truth, thread: () => thread };
  }

  const riders = [rider(1), rider(2)];
  const step = () => {
    jest.advanceTimersByTime(random(3));
    // The newest of them more often: so some stay behind for long.
    underWay.splice(random(2) ? -1 : random(underWay.length), 1)[0]?.();
  };
  const MOVES = [
    'tick',
    'tick',
    'tick',
    'write',
    'write',
    'retry',
    'history',
    'change',
    'change',
    'firstPage',
  ] as const;
  for (let i = 0; i < 300; i++) {
    if (random(100) === 0) for (let n = 0; n < 60; n++) addMessage(world.chats, row, 9, { text: 'шум' });
    if (random(5) < 2) riders[random(2)]!.moves[MOVES[random(MOVES.length)]!]();
    else step();
  }
  isLossy = false;
  for (let round = 0; round < 16; round++) {
    while (underWay.length) step();
    for (const { moves } of riders) for (const move of [moves.retry, moves.history, moves.tick]) move();
  }
  return { riders, written, stored: row.messages.filter(({ clientMsgId }) => clientMsgId).length };
}

/** What has to hold after every event: in order, nothing twice, no hole in what counts as fetched. */
function expectWhole({ messages, pending, lastSeq }: Thread) {
  const faults = messages.filter(({ seq, clientMsgId }, i) => {
    const gap = seq - (messages[i - 1]?.seq ?? seq - 1);
    return gap < 1 || (gap > 1 && seq <= lastSeq) || pending.some((one) => one.clientMsgId === clientMsgId);
  });
  if (faults.length) throw new Error(`Out of place: ${faults.map(({ seq }) => seq)}`);
}

test('whatever the network loses or delays, both riders end with exactly the server’s messages, in order', () => {
  jest.useFakeTimers();
  for (let seed = 1; seed <= 80; seed++) {
    const { riders, written, stored } = play(seed);
    expect({ seed, stored }).toEqual({ seed, stored: written });
    for (const { thread, truth } of riders) {
      const { messages, pending } = thread();
      expect(JSON.stringify({ seed, pending, shown: messages.map(gist) })).toBe(
        JSON.stringify({ seed, pending: [], shown: truth().map(gist) }),
      );
    }
  }
  jest.useRealTimers();
});

const message = (seq: number): ChatMessage => ({
  id: `m${seq}`,
  seq,
  userId: 2,
  createdAt: '',
  text: 'Привет',
});
const opened = (reply: MessagesReply) => nextThread(NEW_THREAD, { type: 'firstPage', reply });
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
  expect(ticked(second, { peerSeen: null }).meta?.peerSeen).toBeNull();
});

test('a deleted message stays deleted through a late copy and a roll-back', () => {
  let thread = nextThread(opened({ messages: [message(1)] }), { type: 'deleting', id: 'm1' });
  thread = ticked(thread, { deleted: ['m1', 'unlisted'] });
  thread = nextThread(thread, { type: 'deletionEnded', id: 'm1', done: false });
  thread = nextThread(thread, { type: 'changed', id: 'm1', change: () => message(1) });
  thread = ticked(thread, { changed: [message(1), message(7)] });
  expect(thread.messages).toEqual([expect.objectContaining({ deleted: true, text: null })]);
});
