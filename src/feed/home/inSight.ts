import { api } from '@/core/api/client';
import { batcher } from '@/core/load/batcher';

import { flushAdTrack, reportAdImpression } from '../ads';
import { type FeedItem, type Post, postsOf } from '../records';
import { feedIdleMs, getFeedActive, isPlayerLive, setFeedActive } from '../state';

/** A flick past a video starts no player. */
const PAUSE_MS = 160;

function isLoaded(postId: string): boolean {
  const { active, warm } = getFeedActive();
  return postId === active || postId === warm || isPlayerLive(postId);
}

/** What follows from the posts that are in sight: whose video plays, and what counts as seen. */
export function watchSight(currentList: () => readonly FeedItem[]) {
  const seen = batcher<string>((postIds) => api.post('/feed/seen', { postIds }));
  let inSight: Post[] = [];
  let activeId: string | null = null;
  let isFocused = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function switchTo(postId: string | null) {
    activeId = postId;
    const posts = postsOf(currentList());
    const index = posts.findIndex(({ id }) => id === postId);
    setFeedActive(postId, index < 0 ? null : posts[index + 1]?.id);
  }

  function stopWaiting() {
    clearTimeout(timer);
    timer = undefined;
  }

  function switchWhenAtRest() {
    stopWaiting();
    if (feedIdleMs() < PAUSE_MS) timer = setTimeout(switchWhenAtRest, PAUSE_MS);
    else switchTo(inSight[0]?.id ?? null);
  }

  function look() {
    for (const { id, ad } of inSight) {
      reportAdImpression(ad);
      seen.add(id);
    }
    const candidate = inSight[0]?.id ?? null;
    if (candidate === null || isLoaded(candidate)) {
      stopWaiting();
      switchTo(candidate);
    } else timer ??= setTimeout(switchWhenAtRest, PAUSE_MS);
  }

  return {
    /** A list under another screen tells of its rows too: they count when the rider comes back. */
    onViewable(rows: readonly { type: string }[]) {
      inSight = postsOf(rows);
      if (isFocused) look();
    },
    /** The warm post is whichever follows the active one now. */
    onListChange() {
      if (isFocused && activeId) switchTo(activeId);
    },
    /** Returns what is done when the focus goes. */
    onFocus() {
      isFocused = true;
      switchTo(activeId);
      look();
      return () => {
        isFocused = false;
        stopWaiting();
        setFeedActive(null, null);
        seen.flush();
        flushAdTrack();
      };
    },
  };
}
