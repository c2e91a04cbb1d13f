import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, listOf, type Sent } from '@/core/api/record';

import { type FriendshipStatus, type PassportPosts, type PassportStats } from '../records';

export type Passport = {
  stats: PassportStats | null;
  /** The rider's privacy setting keeps the viewer out. */
  hidden: boolean;
  posts: PassportPosts;
  status: string;
  friendshipId?: Id | null;
  mutual: number;
};

/** The server has no code for it: only its words tell. */
const PRIVACY = /скрыт|друзь/i;

const orNone = <Reply>(path: string | null) => (path ? api.get<Reply | null>(path).catch(() => null) : null);

/** The own passport without an id. Never fails: what could not be read counts as absent. */
export async function loadPassport(id: string | null): Promise<Passport> {
  let hidden = false;
  const [stats, posts, friendship, friends] = await Promise.all([
    api
      .get<PassportStats | null>(id ? apiPath`/users/${id}/stats` : '/profile/stats')
      .catch((error: Error) => {
        hidden = PRIVACY.test(error.message);
        return null;
      }),
    orNone<PassportPosts>(apiPath`/users/${id ?? 'me'}/posts`),
    orNone<FriendshipStatus>(id && apiPath`/friends/status/${id}`),
    orNone<Sent<{ count: number; mutual: unknown[] }>>(id && apiPath`/users/${id}/mutual-friends`),
  ]);
  return {
    stats,
    hidden,
    posts: posts ?? { total: 0, posts: [] },
    status: friendship?.status || 'NONE',
    friendshipId: friendship?.friendshipId,
    mutual: friends?.count || listOf(friends?.mutual).length,
  };
}
