import { useState } from 'react';

import { api } from '@/core/api/client';
import { readOrNull } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { newestWins } from '@/core/load/newestWins';
import { useFocusReading } from '@/core/load/screenFocus';
import { createStore, useStore } from '@/core/state/store';
import { type CommunitySummary, type TeamsReply } from '@/people/records';

import { FINANCE_SUMMARY } from '../account/balance';
import { type MemberFinance } from '../account/records';
import { type BarriersReply, type ClubBarrier, type TeamInbox } from '../records';
import { INBOX, teamPath } from '../team';

export type HubState = {
  mine: CommunitySummary[];
  /** By the community's id. */
  barriers: Map<string, ClubBarrier[]>;
  fin: MemberFinance | null;
  inbox: TeamInbox;
  all: CommunitySummary[];
  /** Until the first load has settled. */
  loading: boolean;
};

const barriersOf = (id: string, reply: BarriersReply | null | undefined) =>
  [id, listOf(reply?.barriers)] as const;

/** The segment is made anew at each visit: what the last one has read shows at once. */
function cachedHub(): HubState {
  const own = api.peek<TeamsReply>('/teams/my');
  const all = api.peek<TeamsReply>('/teams');
  const mine = listOf(own?.teams);
  return {
    mine,
    barriers: new Map(mine.map(({ id }) => barriersOf(String(id), api.peek(teamPath(id, '/barriers'))))),
    fin: api.peek<MemberFinance>(FINANCE_SUMMARY) ?? null,
    inbox: api.peek<TeamInbox>(INBOX) ?? {},
    all: listOf(all?.teams),
    loading: !own || !all,
  };
}

function createHub() {
  const state = createStore(cachedHub());
  const answers = {
    mine: newestWins(),
    barriers: newestWins(),
    fin: newestWins(),
    inbox: newestWins(),
    all: newestWins(),
  };

  /** Undefined leaves the field as it is. */
  async function fill<Key extends keyof typeof answers>(
    key: Key,
    coming: Promise<HubState[Key] | undefined>,
  ) {
    const counts = answers[key].ticket();
    const value = await coming;
    if (value !== undefined && counts()) state.set((now) => ({ ...now, [key]: value }));
  }

  async function readMine() {
    const reply = await readOrNull<TeamsReply>('/teams/my');
    if (!reply) return undefined;
    const mine = listOf(reply.teams);
    const barriers = mine.map(async ({ id }) =>
      barriersOf(String(id), await readOrNull(teamPath(id, '/barriers'))),
    );
    void fill(
      'barriers',
      Promise.all(barriers).then((lists) => new Map(lists)),
    );
    if (mine.length) void fill('fin', readOrNull<MemberFinance>(FINANCE_SUMMARY));
    return mine;
  }

  async function reload(): Promise<void> {
    await Promise.all([
      fill('mine', readMine()),
      fill(
        'inbox',
        readOrNull<TeamInbox>(INBOX).then((inbox) => inbox ?? undefined),
      ),
      fill(
        'all',
        readOrNull<TeamsReply>('/teams').then((reply) => listOf(reply?.teams)),
      ),
    ]);
    state.set((now) => ({ ...now, loading: false }));
  }
  return { state, reload };
}

/** The rider's communities, those to discover, and what waits for an answer. No failure is told. */
export function useHub() {
  const [{ state, reload }] = useState(createHub);
  useFocusReading(reload);
  return { ...useStore(state), reload };
}
