import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';

const listeners = new Set<(postId: Id) => void>();

/** Told of each post that the user has taken away as a moderator. Returns the function that ends it. */
export function onPostTakenAway(hear: (postId: Id) => void): () => void {
  listeners.add(hear);
  return () => void listeners.delete(hear);
}

/** From then on, nobody's feed shows it. Rejects when it fails: the words are the caller's. */
export async function takePostAway(postId: Id, how: 'hide' | 'delete'): Promise<void> {
  await (how === 'hide'
    ? write.post(apiPath`/admin/posts/${postId}/hide`)
    : write.delete(apiPath`/posts/${postId}`));
  for (const hear of [...listeners]) hear(postId);
}
