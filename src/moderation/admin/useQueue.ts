import { useEffect, useState } from 'react';

import { dropCache } from '@/core/api/client';
import { listOf } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { runAction } from '@/ui/sheets';

/** Sends a decision. Its card leaves at once, and comes back if the server has not taken it. */
export type Decide = (request: () => Promise<unknown>) => Promise<void>;

/** What waits for an administrator: the list `field` of the reply at `path`. */
export function useQueue<Item>(path: string, field: string, idOf: (item: Item) => string) {
  const query = useApi<Record<string, Item[] | null>>(path);
  const [deciding, setDeciding] = useState<string[]>([]);
  useErrorToast(query.error);
  // The next visit must not offer what a colleague has long settled.
  useEffect(() => () => dropCache(path), [path]);

  const decideOn =
    (item: Item): Decide =>
    async (request) => {
      const id = idOf(item);
      setDeciding((now) => [...now, id]);
      if (await runAction(request))
        query.setData((now) => ({ [field]: listOf(now[field]).filter((one) => idOf(one) !== id) }));
      else void query.reload();
      setDeciding((now) => now.filter((one) => one !== id));
    };

  return {
    query,
    decideOn,
    items: listOf(query.data?.[field]).filter((item) => !deciding.includes(idOf(item))),
  };
}
