import { apiPath } from '@/core/api/apiPath';
import { readFresh, readOrNull } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';

import { type FriendshipStatus, type PassportPosts, type PassportStats } from '../records';

export type Passport = {
  /** Null when the rider's privacy setting keeps the viewer out. */
  stats: PassportStats | null;
  posts: PassportPosts;
  status: string;
  friendshipId?: Id | null;
  mutual: number;
};

type MutualFriends = Sent<{ count: number; mutual: unknown[] }>;

/** The server has no code for it: only its words tell. */
const PRIVACY = /скрыт|друзь/i;

async function readStats(id: string | null): Promise<PassportStats | null> {
  try {
    return await readFresh<PassportStats>(id ? apiPath`/users/${id}/stats` : '/profile/stats');
  } catch (error) {
    if (PRIVACY.test((error as Error).message)) return null;
    throw error;
  }
}

/** The own passport without an id. Fails with its stats; whatever else could not be read counts as absent. */
export async function loadPassport(id: string | null): Promise<Passport> {
  const [stats, posts, friendship, friends] = await Promise.all([
    readStats(id),
    readOrNull<PassportPosts>(apiPath`/users/${id ?? 'me'}/posts`),
    id ? readOrNull<FriendshipStatus>(apiPath`/friends/status/${id}`) : null,
    id ? readOrNull<MutualFriends>(apiPath`/users/${id}/mutual-friends`) : null,
  ]);
  return {
    stats,
    posts: posts ?? { total: 0, posts: [] },
    status: friendship?.status || 'NONE',
    friendshipId: friendship?.friendshipId,
    mutual: friends?.count || listOf(friends?.mutual).length,
  };
}
