import { apiPath } from '@/core/api/apiPath';
import { dropCache } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';

const listeners = new Set<(userId: Id) => void>();

/** Told of each rider whom the user has blocked. Returns the function that ends it. */
export function onBlocked(hear: (userId: Id) => void): () => void {
  listeners.add(hear);
  return () => void listeners.delete(hear);
}

/** From then on, what that rider writes is not shown. Rejects when it fails: the words are the caller's. */
export async function blockRider(userId: Id): Promise<void> {
  await write.post(apiPath`/friends/${userId}/block`);
  dropCache('/friends');
  for (const hear of [...listeners]) hear(userId);
}
