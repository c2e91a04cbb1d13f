import { api } from '@/core/api/client';
import { onTokenChange } from '@/core/api/token';
import { syncAppBadge } from '@/core/push';
import { getAppConfig } from '@/core/session/appConfig';

import { newestWins } from '../load/newestWins';
import { createStore, useStore } from '../state/store';

// Small counts of what waits for the rider: the dock and the community tab show them. A refresh never rejects, and
// without an answer the last count stays.

type Reply = Record<string, unknown> | null;

/** A count that the server keeps. An answer that comes later than a newer one does not bring the old count back. */
function serverCount(path: string, maxAgeMs: number, countOf: (reply: Reply) => number) {
  const count = createStore(0);
  const answers = newestWins();
  onTokenChange(() => {
    answers.forget();
    count.set(0); // the next rider has counts of his own
  });
  return {
    count,
    async refresh(force: boolean): Promise<void> {
      const cached = force ? undefined : api.peek<Reply>(path);
      if (cached) count.set(countOf(cached));
      const counts = answers.ticket();
      const reply: Reply = force ? await api.get(path) : await api.swr(path, maxAgeMs);
      // What was known already is no news: an answer that is still under way may be newer. null is a public Wi-Fi's page.
      if (reply && reply !== cached && counts()) count.set(countOf(reply));
    },
  };
}

const countField = (reply: Reply) => Number(reply?.count) || 0;
const lengthOf = (list: unknown) => (Array.isArray(list) ? list.length : 0);

const chats = serverCount('/chats/unread', 20_000, countField);
const chatsOn = createStore(false);
const friends = serverCount('/friends/requests', 30_000, countField);
const teams = serverCount(
  '/teams/my/requests',
  30_000,
  (reply) => lengthOf(reply?.requests) + lengthOf(reply?.invites) + lengthOf(reply?.transferOffers),
);

/** Unread chat messages. `force` asks the server though the last answer is still fresh. */
export async function refreshChatUnread(force = false): Promise<void> {
  try {
    const config = await getAppConfig();
    // No configuration is no answer: chats that were on stay on.
    if (config) chatsOn.set(config.chatDm === true);
    if (!chatsOn.get()) return;
    await chats.refresh(force);
    if (force) syncAppBadge();
  } catch {
    // As above: the last count stays.
  }
}

export function useChatBadge(): { enabled: boolean; unread: number } {
  return { enabled: useStore(chatsOn), unread: useStore(chats.count) };
}

/** Friend requests, and what the rider's teams ask of them. */
export async function refreshAttention(force = false): Promise<void> {
  try {
    await teams.refresh(force);
    await friends.refresh(force);
  } catch {
    // As above.
  }
}

export function useAttention(): { teams: number; friends: number; total: number } {
  const asked = { teams: useStore(teams.count), friends: useStore(friends.count) };
  return { ...asked, total: asked.teams + asked.friends };
}
