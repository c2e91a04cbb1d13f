import { useCallback, useSyncExternalStore } from 'react';

import { swallow } from '@/core/swallow';

// What the feed, its cards and other screens tell each other while the app runs.

/** After so long, the feed loads anew when it is seen again. */
export const FEED_STALE_MS = 60_000;

let isDirty = false;

/** Something that the feed shows has changed: it loads its first page when it is next seen. */
export function markFeedDirty(): void {
  isDirty = true;
}

const feedsInSight = new Set<() => void>();

/** Returns the function that ends it. */
export function onPublished(look: () => void): () => void {
  feedsInSight.add(look);
  return () => void feedsInSight.delete(look);
}

/** A post or a story is out. It may have been on its way for minutes: whoever is back in the feed sees it at once. */
export function notePublished(): void {
  markFeedDirty();
  for (const look of [...feedsInSight]) look();
}

export function takeFeedDirty(): boolean {
  const was = isDirty;
  isDirty = false;
  return was;
}

/** The active post's video plays; the warm one's, the next, loads ahead. */
let slots: { active: string | null; warm: string | null } = { active: null, warm: null };
const cards = new Map<string, Set<() => void>>();

export const getFeedActive = () => slots;

/** Tells only the cards that gain or lose a slot. */
export function setFeedActive(activeId?: string | null, warmId?: string | null): void {
  const before = slots;
  const next = { active: activeId || null, warm: warmId || null };
  if (next.active === before.active && next.warm === before.warm) return;
  slots = next;
  for (const id of new Set([before.active, before.warm, next.active, next.warm])) {
    for (const tell of [...((id && cards.get(id)) || [])]) {
      try {
        tell();
      } catch (error) {
        swallow(error, 'feed.slot');
      }
    }
  }
}

export function onFeedSlot(postId: string, tell: () => void): () => void {
  const listeners = cards.get(postId) ?? new Set();
  cards.set(postId, listeners.add(tell));
  return () => {
    listeners.delete(tell);
    if (listeners.size === 0) cards.delete(postId);
  };
}

export function useFeedSlot(postId: string) {
  const subscribe = useCallback((tell: () => void) => onFeedSlot(postId, tell), [postId]);
  return {
    isActive: useSyncExternalStore(subscribe, () => slots.active === postId),
    isWarm: useSyncExternalStore(subscribe, () => slots.warm === postId),
  };
}

const livePosts = new Set<string>();

export function markPlayerLive(postId: string, live: boolean): void {
  if (!postId) return;
  if (live) livePosts.add(postId);
  else livePosts.delete(postId);
}

export const isPlayerLive = (postId: string): boolean => livePosts.has(postId);

let scrolledAt = 0;

export function noteFeedScroll(): void {
  scrolledAt = Date.now();
}

export const feedIdleMs = (): number => Date.now() - scrolledAt;
