import { listOf } from '@/core/api/record';
import { leavesNothing, useApi } from '@/core/load/useApi';
import { type TeamsReply } from '@/people/records';

import { FINANCE_SUMMARY } from '../account/balance';
import { type MemberFinance } from '../account/records';
import { type BarriersReply, type TeamInbox } from '../records';
import { INBOX, teamPath } from '../team';
import { quickTeam } from './hub';

/** The rider's communities, those to discover, and what waits for an answer. No failure is told. */
export function useHub() {
  const own = useApi<TeamsReply>('/teams/my');
  const all = useApi<TeamsReply>('/teams');
  const inbox = useApi<TeamInbox>(INBOX);
  const mine = listOf(own.data?.teams);
  /** Its card alone has buttons for the barriers, and the balance. */
  const first = quickTeam(mine);
  const barriers = useApi<BarriersReply>(first ? teamPath(first.id, '/barriers') : null);
  const finance = useApi<MemberFinance>(first ? FINANCE_SUMMARY : null);

  return {
    mine,
    first,
    all: listOf(all.data?.teams),
    inbox: inbox.data ?? {},
    barriers: listOf(barriers.data?.barriers),
    fin: (!leavesNothing(finance) && finance.data) || null,
    loading: [own, all].some(({ data, error }) => !data && !error),
    async reload() {
      await Promise.all([own, all, inbox, barriers, finance].map((query) => query.reload()));
    },
  };
}
