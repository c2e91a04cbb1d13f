import { mayHaveArrived, noConnection } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { refreshAttention } from '@/core/dock/counters';
import { newReading } from '@/core/load/again';
import { newestWins } from '@/core/load/newestWins';
import { keepingSame } from '@/core/state/same';
import { createStore } from '@/core/state/store';
import { type FriendsReply, type FriendSummary } from '@/people/records';

import { sortFriends } from './friends';
import {
  type BlockedPerson,
  type BlockedReply,
  type FriendRequest,
  type OutgoingReply,
  type RequestsReply,
} from './records';

export type Lists = {
  /** Sorted. */
  friends: FriendSummary[];
  myRegionGroup: string | null;
  incoming: FriendRequest[];
  outgoing: FriendRequest[];
  blocked: BlockedPerson[];
  /** Until the server has answered with the friends, or refused them. */
  loading: boolean;
};

/** null after a refusal, which leaves that list empty. Without an answer, undefined: what is shown stays. */
const read = <Reply>(path: string) =>
  readFresh<Reply>(path).catch((error) => (mayHaveArrived(error) ? undefined : null));

const readRequests = () =>
  Promise.all([read<RequestsReply>('/friends/requests'), read<OutgoingReply>('/friends/outgoing')]);

/** The rider's friendships of every kind. No failure is told. */
export function createLists() {
  const state = createStore<Lists>({
    friends: [],
    myRegionGroup: null,
    incoming: [],
    outgoing: [],
    blocked: [],
    loading: true,
  });
  const answers = { friends: newestWins(), requests: newestWins() };
  const reading = newReading();

  function show(part: Partial<Lists>) {
    const waited = state.get().incoming.length;
    state.set((now) => ({ ...now, ...keepingSame(now, part) }));
    if (state.get().incoming.length !== waited) void refreshAttention(); // it takes the reply that has just come
  }

  /** Rejects when one of the lists had no answer. */
  async function readAll(): Promise<void> {
    const counts = { friends: answers.friends.ticket(), requests: answers.requests.ticket() };
    const [own, [asked, sent], shut] = await Promise.all([
      read<FriendsReply>('/friends'),
      readRequests(),
      read<BlockedReply>('/friends/blocked'),
    ]);
    if (counts.requests()) {
      show({
        ...(asked !== undefined && { incoming: listOf(asked?.requests) }),
        ...(sent !== undefined && { outgoing: listOf(sent?.outgoing) }),
      });
    }
    if (counts.friends()) {
      show({
        ...(own !== undefined && {
          loading: false,
          friends: sortFriends(listOf(own?.friends)),
          myRegionGroup: own?.myRegionGroup ?? null,
        }),
        ...(shut !== undefined && { blocked: listOf(shut?.blocked) }),
      });
    }
    if ([own, asked, sent, shut].includes(undefined)) throw noConnection();
  }

  async function pollRequests(): Promise<void> {
    const counts = answers.requests.ticket();
    const [asked, sent] = await readRequests();
    if ((asked || sent) && counts())
      show({
        ...(asked && { incoming: listOf(asked.requests) }),
        ...(sent && { outgoing: listOf(sent.outgoing) }),
      });
  }

  const loadWhole = () => reading.follow(readAll);
  const loadAll = () => loadWhole().catch(() => {});
  return { state, reading, loadWhole, loadAll, pollRequests };
}
