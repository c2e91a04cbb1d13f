import { readOrNull } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { refreshAttention } from '@/core/dock/counters';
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
  /** Until the first full load has ended. */
  loading: boolean;
};

const readRequests = () =>
  Promise.all([
    readOrNull<RequestsReply>('/friends/requests'),
    readOrNull<OutgoingReply>('/friends/outgoing'),
  ]);

/** The rider's friendships of every kind. No failure is told: a full load leaves that list empty, a poll as it was. */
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

  function show(part: Partial<Lists>) {
    const waited = state.get().incoming.length;
    state.set((now) => ({ ...now, ...keepingSame(now, part) }));
    if (state.get().incoming.length !== waited) void refreshAttention(); // it takes the reply that has just come
  }

  async function loadAll(): Promise<void> {
    const counts = { friends: answers.friends.ticket(), requests: answers.requests.ticket() };
    const [own, [asked, sent], shut] = await Promise.all([
      readOrNull<FriendsReply>('/friends'),
      readRequests(),
      readOrNull<BlockedReply>('/friends/blocked'),
    ]);
    show({
      loading: false,
      ...(counts.requests() && { incoming: listOf(asked?.requests), outgoing: listOf(sent?.outgoing) }),
      ...(counts.friends() && {
        friends: sortFriends(listOf(own?.friends)),
        myRegionGroup: own?.myRegionGroup ?? null,
        blocked: listOf(shut?.blocked),
      }),
    });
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

  return { state, loadAll, pollRequests };
}
