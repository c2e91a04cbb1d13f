/*
 * Plays random sessions of two riders in one chat, with the client's real sync, sending and
 * editing code against the server's real handlers. Only the transport is replaced: each request
 * waits in a list, from which it is acted on and later answered in a shuffled order, or lost.
 * `expectWhole` checks the thread after each change. At the end the losses stop, the riders catch
 * up, and what they show must equal what the server stores. The randomness is seeded, so a failing
 * seed can be played again.
 */
import { ApiError, noConnection } from '@/core/api/error';
import { type Ask, type Refusal } from '@server/api/ask';
import { chatCards } from '@server/api/chat/cards';
import { messageRecord } from '@server/api/chat/messageRecord';
import { messages as chatMessages } from '@server/api/chat/messages';
import { findRoute, routesOf } from '@server/http/router';
import { newWorld } from '@server/world';
import { CHAT, newChats } from '@server/world/chats';
import { addMessage } from '@server/world/chats/rows';

import { react, removeMsg, saveEdit } from '../actions/messageActions';
import { type ChatPoll } from '../cardRecords';
import { changeCard } from '../cards/cardRequests';
import { choiceAfter, hasChosen } from '../cards/poll';
import { EMPTY_DRAFT, withEditing } from '../composer/draft';
import { type ChatMessage } from '../records';
import { newChat } from './chat';
import { retry, send } from './sending';
import { loadFirstPage, loadMore, pollTick } from './sync';
import { type Thread } from './thread';

jest.mock('@/ui/cues');
jest.mock('@/core/load/again', () => ({ readAgain() {} }));
// Jest lifts this factory above the imports and lets it refer to outer variables only if their
// names begin with `mock`. `mockRequest` is looked up at the moment of a call, so each play can
// put in its own.
jest.mock('@/core/api/client', () => {
  const request = (method: string) => (path: string, body?: unknown) => mockRequest(method, path, body);
  // Callers of `apiRequest` pass the body as a JSON string, unlike those of `api`, so it is parsed
  // to give `mockRequest` the same shape.
  const apiRequest = (path: string, { method, body }: { method: string; body: string }) =>
    mockRequest(method, path, JSON.parse(body));
  return {
    apiRequest,
    dropCache() {},
    api: { get: request('GET'), post: request('POST'), handOver: request('POST') },
  };
});

/** How a request of a rider is made, by the play that is on. */
let mockRequest: (method: string, path: string, body: unknown) => Promise<unknown>;

const routes = routesOf([chatMessages, chatCards]);
/**
 * Lets the promise callbacks that are due run to their end. The real `setImmediate` is needed
 * because the faked one would wait for the test's clock.
 */
const settled = () => new Promise((resolve) => jest.requireActual('node:timers').setImmediate(resolve));

/**
 * A linear congruential generator: the same seed gives the same numbers, unlike `Math.random`.
 * `>>> 0` keeps the state an unsigned 32-bit number, so the result lies between 0 and `below - 1`.
 * Seed 1 first becomes 1015568748, about 0.236 of 2^32, so `random(100)` gives 23.
 */
function randomOf(seed: number) {
  return (below: number) => {
    seed = (Math.imul(seed, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((seed / 2 ** 32) * below);
  };
}

/**
 * What both sides must agree on. Of a deleted message only the id is compared, whatever else
 * either side still keeps.
 */
const gist = ({ id, text, deleted, reactions, card }: ChatMessage) =>
  JSON.stringify(deleted ? [id] : [id, text, reactions, card]);

/** Two riders on the real handlers. A request is made, acted on and answered at three moments of its own, or is lost. */
async function play(world: ReturnType<typeof newWorld>, seed: number) {
  const random = randomOf(seed);
  const pick = <T>(from: readonly T[]) => from[random(from.length)]!;
  world.chats = newChats();
  const row = world.chats.rows.find(({ id }) => id === CHAT.club)!;
  row.messages.splice(0, 60);
  // Steps of requests that are still to happen: either the server's turn to act or the answer's
  // turn to arrive.
  const underWay: (() => void)[] = [];
  let isLossy = true;
  let written = 0;

  // Account ids start at 1 and the array at 0, so rider 1 is `accounts[0]`.
  const askerOf = (userId: number) => ({ world, me: world.accounts[userId - 1] }) as Ask;
  function act(method: string, path: string, body: unknown) {
    // Each rider's chat id has the rider's number in front, which tells the handler who asks:
    // `/chats/2@x/messages` splits into rider 2 and `x/messages`. Decoding comes first, as an
    // escaped `@` would not match.
    const [, userId, rest] = /^\/chats\/(\d)@(.*)$/.exec(decodeURIComponent(path))!;
    const url = new URL(`/chats/${rest}`, 'http://local');
    const { params, route } = findRoute(routes, method, url.pathname)!;
    const ask = { ...askerOf(Number(userId)), params, query: url.searchParams, body: body as object };
    // The round trip through JSON hands over a copy, as a network would: the client cannot share
    // objects with the server's rows, and undefined fields vanish.
    return JSON.parse(JSON.stringify(route.handler(ask)));
  }
  mockRequest = (method, path, body) =>
    new Promise((resolve, reject) => {
      const isLost = () => isLossy && random(8) === 0;
      const lose = () => reject(noConnection());
      underWay.push(() => {
        // Lost on the way there: the handler has not run, and the server knows nothing of the
        // request.
        if (isLost()) return lose();
        let answer: () => void;
        try {
          const reply = act(method, path, body);
          answer = () => resolve(reply);
        } catch (error) {
          // A refusal must arrive as an `ApiError` with its status, because `deliver` tells a
          // server's no from a broken connection by that field.
          const { message, status } = error as Refusal;
          answer = () => reject(new ApiError(message, status));
        }
        // Lost on the way back: the server has already acted, yet the client gets the same error
        // as if it had not. This is the case in which a careless retry would store a message
        // twice.
        underWay.push(() => (isLost() ? lose() : answer()));
      });
    });

  function rider(userId: number) {
    // With `screens` at 1 the chat counts as open.
    const chat = Object.assign(newChat(`${userId}@${row.id}`), { screens: 1 });
    chat.thread.subscribe(() => expectWhole(chat.thread.get()));
    // Chooses among the last 20 fitting messages that are not deleted, or gives null when there
    // are none.
    const listed = (isFit: (message: ChatMessage) => unknown) => {
      const fit = chat.thread.get().messages.filter((message) => !message.deleted && isFit(message));
      return fit.length ? pick(fit.slice(-20)) : null;
    };
    const write = (text: string) => chat.draft.set({ ...EMPTY_DRAFT, text });
    const moves = {
      firstPage: () => loadFirstPage(chat),
      tick: () => pollTick(chat),
      history: () => loadMore(chat),
      reopen() {
        chat.tell({ type: 'closed' });
        return loadFirstPage(chat);
      },
      write() {
        if (!chat.thread.get().meta) return; // no composer yet
        // Every text is new (c1, c2 and so on), and the counter later tells how many messages the
        // server must hold.
        write(`c${++written}`);
        void send(chat);
      },
      retry() {
        // Goes through all that is pending; `retry` itself skips what has not failed.
        for (const { clientMsgId } of chat.thread.get().pending) void retry(chat, clientMsgId);
      },
      react() {
        const message = listed(() => true);
        if (message) void react(chat, message, pick(['👍', '🔥']));
      },
      edit() {
        const message = listed(({ mine, text }) => mine && text);
        if (!message) return;
        chat.draft.set({ ...withEditing(EMPTY_DRAFT, message), text: `${message.text}, ${random(100)}` });
        void saveEdit(chat);
      },
      remove() {
        const message = listed(({ mine }) => mine);
        if (message) void removeMsg(chat, message);
      },
      vote() {
        const m = listed(({ kind }) => kind === 'poll');
        const options = m && choiceAfter(m.card as ChatPoll, random(3));
        if (!m || !options) return;
        const isDone = (poll: ChatPoll) => hasChosen(poll, options);
        // A lost vote rejects here, and without the `catch` it would be an unhandled rejection.
        void changeCard({ chat, m, canAct: true }, 'vote', { options }, isDone).catch(() => {});
      },
    };
    // Built from the server's rows when called, and for this rider, since a record depends on who
    // asks.
    const truth = () => row.messages.map((message) => messageRecord(askerOf(userId), row, message));
    return { moves, truth, thread: () => chat.thread.get() };
  }

  const riders = [rider(1), rider(2)];
  const step = () => {
    // Moves the faked clock by 0 to 2 ms, so that events may share a moment or not.
    jest.advanceTimersByTime(random(3));
    // The newest of them more often: so some stay behind for long.
    underWay.splice(random(2) ? -1 : random(underWay.length), 1)[0]?.();
    return settled();
  };
  // Repetition sets the odds: 6 of the 20 entries are ticks, 4 are reactions, and only one removes
  // a message.
  const MOVES = [
    ...(['tick', 'tick', 'tick', 'tick', 'tick', 'tick', 'write', 'write', 'retry', 'history'] as const),
    ...(['react', 'react', 'react', 'react', 'edit', 'edit', 'edit', 'vote', 'vote', 'remove'] as const),
  ];
  const RARE = ['firstPage', 'reopen'] as const;
  for (let i = 0; i < 300; i++) {
    // About once in a hundred turns 60 messages from another account appear at a stroke, written
    // straight into the row, which leaves both riders far behind.
    if (random(100) === 0) for (let n = 0; n < 60; n++) addMessage(world.chats, row, 9, { text: 'шум' });
    // Two turns in five start a move, without waiting for it, so moves overlap; the others let one
    // request advance. One move in thirty comes from `RARE`.
    if (random(5) < 2) void pick(riders).moves[pick(random(30) ? MOVES : RARE)]();
    else await step();
  }
  isLossy = false;
  // With nothing lost any more, each round empties the list and then retries, reads further back
  // and polls, so that the riders can catch up step by step.
  for (let round = 0; round < 16; round++) {
    while (underWay.length) await step();
    for (const { moves } of riders) for (const move of [moves.retry, moves.history, moves.tick]) void move();
  }
  return { riders, written, stored: row.messages.filter(({ clientMsgId }) => clientMsgId).length };
}

/** What has to hold after every event: in order, nothing twice, no hole in what counts as fetched. */
function expectWhole({ messages, pending, lastSeq }: Thread) {
  // The first message has no predecessor and gets a gap of 1. For 5, 6, 9 the last gap is 3:
  // allowed while `lastSeq` is 6, as 7 and 8 may still come, but a fault once it is 9. A gap below
  // 1 means a repeat or a wrong order. A stored message must not be pending as well.
  const faults = messages.filter(({ seq, clientMsgId }, i) => {
    const gap = seq - (messages[i - 1]?.seq ?? seq - 1);
    return gap < 1 || (gap > 1 && seq <= lastSeq) || pending.some((one) => one.clientMsgId === clientMsgId);
  });
  if (faults.length) throw new Error(`Out of place: ${faults.map(({ seq }) => seq)}`);
}

test('whatever the network loses or delays, both riders end with exactly the server’s messages, in order', async () => {
  jest.useFakeTimers();
  const world = newWorld();
  for (let seed = 1; seed <= 60; seed++) {
    const { riders, written, stored } = await play(world, seed);
    // The seed stands on both sides, so that a failure names the play to repeat. Fewer stored than
    // written means a lost message, more means a doubled one.
    expect({ seed, stored }).toEqual({ seed, stored: written });
    for (const { thread, truth } of riders) {
      const { messages, pending } = thread();
      expect({ seed, pending, shown: messages.map(gist) }).toEqual({
        seed,
        pending: [],
        shown: truth().map(gist),
      });
    }
  }
  jest.useRealTimers();
});
