import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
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

/** The server has no code for it: only its words tell. */
const PRIVACY = /скрыт|друзь/i;

const orNone = <Reply>(path: string | null) => (path ? api.get<Reply | null>(path).catch(() => null) : null);

async function readStats(id: string | null): Promise<PassportStats | null> {
  try {
    const stats = await api.get<PassportStats | null>(id ? apiPath`/users/${id}/stats` : '/profile/stats');
    if (!stats) throw noConnection();
    return stats;
  } catch (error) {
    if (PRIVACY.test((error as Error).message)) return null;
    throw error;
  }
}

/** The own passport without an id. Fails with its stats; whatever else could not be read counts as absent. */
export async function loadPassport(id: string | null): Promise<Passport> {
  const [stats, posts, friendship, friends] = await Promise.all([
    readStats(id),
    orNone<PassportPosts>(apiPath`/users/${id ?? 'me'}/posts`),
    orNone<FriendshipStatus>(id && apiPath`/friends/status/${id}`),
    orNone<Sent<{ count: number; mutual: unknown[] }>>(id && apiPath`/users/${id}/mutual-friends`),
  ]);
  return {
    stats,
    posts: posts ?? { total: 0, posts: [] },
    status: friendship?.status || 'NONE',
    friendshipId: friendship?.friendshipId,
    mutual: friends?.count || listOf(friends?.mutual).length,
  };
}
