import { type LegendListRef } from '@legendapp/list/react-native';

import { api } from '@/core/api/client';
import { batcher } from '@/core/load/batcher';

import { flushAdTrack, reportAdImpression } from '../ads';
import { type FeedItem, type Post, postsOf } from '../records';
import { feedIdleMs, getFeedActive, isPlayerLive, setFeedActive } from '../state';

/** A flick past a video starts no player. */
const PAUSE_MS = 160;

/** So much of a card has to be in sight. */
export const SIGHT_PERCENT = 55;

type Row = { type: string; post?: Post };
type ListNow = Pick<
  ReturnType<LegendListRef['getState']>,
  'data' | 'start' | 'end' | 'scroll' | 'scrollLength' | 'positionAtIndex' | 'sizeAtIndex'
>;

/**
 * What the list calls `viewable`, but for a card that is taller than the window: that one counts by its pictures, which
 * stand at its top. Else a long caption would push the card's own video out of sight.
 */
export function rowsInSight(
  { data, start, end, scroll, scrollLength, positionAtIndex, sizeAtIndex }: ListNow,
  viewable: readonly Row[],
  headHeight: number,
  mediaHeightOf: (post: Post) => number,
): readonly Row[] {
  const rows: Row[] = data.slice(Math.max(0, start), end + 1);
  const isTall = rows.map((_, i) => sizeAtIndex(Math.max(0, start) + i) > scrollLength);
  if (!isTall.includes(true)) return viewable;
  const ids = new Set(viewable.map(({ post }) => post?.id));
  return rows.filter(({ post }, i) => {
    if (!post || !isTall[i]) return post && ids.has(post.id);
    const top = headHeight + positionAtIndex(Math.max(0, start) + i) - scroll;
    const height = mediaHeightOf(post);
    const inWindow = Math.min(top + height, scrollLength) - Math.max(top, 0);
    return inWindow * 100 >= height * SIGHT_PERCENT;
  });
}

/** Tells of the rows in sight whenever they are others. */
export function listSight(tell: (rows: readonly Row[]) => void) {
  let viewable: readonly Row[] = [];
  let headHeight = 0;
  let told = '';
  return {
    setViewable(rows: readonly Row[]) {
      viewable = rows;
    },
    setHead({ headerSize }: { headerSize: number }) {
      headHeight = headerSize;
    },
    look(list: ListNow | undefined, mediaHeightOf: (post: Post) => number) {
      const rows = list ? rowsInSight(list, viewable, headHeight, mediaHeightOf) : viewable;
      const ids = rows.map(({ post }) => post?.id).join();
      if (ids === told) return;
      told = ids;
      tell(rows);
    },
  };
}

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
