import { api } from '@/core/api/client';
import { listOf, sameId, type Sent } from '@/core/api/record';
import { type Query, useApi } from '@/core/load/useApi';

import { type MerchReply, type OrdersReply } from '../merch/records';
import { type TeamInbox } from '../records';
import { FRESH_MS, INBOX, listOrEmpty, teamPath, useOfTeam, useTeam } from '../team';
import { type AuditEntry } from './audit';

const CACHED = { maxAgeMs: FRESH_MS };

/** The five reads of the management, each of which lands on its own. */
export function useManagement(id: string) {
  const record = useTeam(id, CACHED);
  const inbox = useApi<TeamInbox>(INBOX, CACHED);
  const audit = useOfTeam<Sent<{ log: AuditEntry[] }>>(id, '/audit', CACHED);
  const merch = useOfTeam<MerchReply>(id, '/merch', CACHED);
  const orders = useOfTeam<OrdersReply>(id, '/merch-orders', CACHED);

  /** Unlike a load of the whole screen, a failure here leaves the list as it was. */
  async function readAgain<Reply>(query: Query<Reply>, tail: string) {
    const reply = await api.get<Reply | null>(teamPath(id, tail)).catch(() => null);
    if (reply) query.setData(reply);
  }

  return {
    id,
    record,
    requests: listOf(inbox.data?.requests).filter(({ teamId }) => sameId(teamId, id)),
    log: listOrEmpty(audit, (reply) => reply.log),
    items: listOrEmpty(merch, (reply) => reply.items),
    orders: listOrEmpty(orders, (reply) => reply.orders),
    async reload() {
      await Promise.all([record, inbox, audit, merch, orders].map((query) => query.reload()));
    },
    reloadMerch: () => Promise.all([readAgain(merch, '/merch'), readAgain(orders, '/merch-orders')]),
  };
}

export type Management = ReturnType<typeof useManagement>;
