import { api, outdateCache } from '@/core/api/client';
import { listOf } from '@/core/api/record';
import { isLiveActive } from '@/recording';

import { type Badge } from './badge';

const CHECK_EVERY_MS = 120_000;

let listener: ((fresh: Badge[]) => void) | null = null;
let isAsking = false;
let askedAt = 0;

/** For the view that celebrates. Returns the function that ends it. */
export function onNewBadges(show: (fresh: Badge[]) => void): () => void {
  listener = show;
  return () => {
    if (listener === show) listener = null;
  };
}

/** Asks what the rider has earned since the last celebration. Never fails: the next check finds the same badges. */
export async function checkNewBadges({ force = false, delayMs = 0 } = {}): Promise<void> {
  if (!listener || isAsking) return;
  if (!force && Date.now() - askedAt < CHECK_EVERY_MS) return;
  if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
  // The map and the call for help must not lie under a window that wants a press. The badges wait for the next check.
  if (isLiveActive()) return;
  isAsking = true;
  askedAt = Date.now();
  const answer = await api.get<{ fresh?: Badge[] } | null>('/profile/achievements/new').catch(() => null);
  isAsking = false;
  const fresh = listOf(answer?.fresh);
  if (!fresh.length) return;
  outdateCache('/profile/achievements');
  listener?.(fresh);
}

export function markSeen(badges: Badge[]): void {
  // Lost on the way, it only means a second celebration.
  api.post('/profile/achievements/seen', { codes: badges.map(({ code }) => code) }).catch(() => {});
}
