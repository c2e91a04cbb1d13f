import { AppState } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { listOf, sameId } from '@/core/api/record';
import { newReading } from '@/core/load/again';
import { whenIdle } from '@/core/load/idle';
import { newestWins } from '@/core/load/newestWins';
import { createStore } from '@/core/state/store';
import { onPostTakenAway } from '@/moderation/takenAway';
import { onBlocked } from '@/people/blocking';
import { prefetchImages } from '@/ui/media/SmartImage';

import { readFeedCache, writeFeedCache } from '../cache';
import { resolveServiceCards } from '../carousels/serviceCards';
import { notePostsGone, onPostsChanged } from '../changes';
import { type FeedItem, type FeedPage, itemsOf } from '../records';
import { FEED_STALE_MS, noteFeedScroll, onPublished, takeFeedDirty } from '../state';
import { EMPTY_FEED, feedAfter, type FeedEvent, retryAfterMs } from './feedState';
import { picturesAhead } from './list';

type Change = (list: FeedItem[]) => FeedItem[];

const serviceKeysOf = async ({ meta }: FeedPage) =>
  meta
    ? resolveServiceCards({
        moto: meta.defaultMoto,
        marketingConsent: meta.marketingConsent,
        prompts: meta.prompts,
      })
    : [];

const prefetch = (items: FeedPage['items']) =>
  void whenIdle(() => prefetchImages(picturesAhead(listOf(items))));

export type FeedLoader = ReturnType<typeof feedLoader>;

/** The requests, the timers and the file around the feed's state: one for each mounted feed. */
export function feedLoader() {
  const state = createStore(EMPTY_FEED);
  const tell = (event: FeedEvent) => state.set((now) => feedAfter(now, event));
  const timers: Partial<Record<'first' | 'next', ReturnType<typeof setTimeout>>> = {};
  const answers = newestWins();
  /** For each page on its way, what the rider has done since it was asked for. */
  const meanwhile = new Set<Change[]>();
  const reading = newReading();
  let offset = 0;
  let isGone = false;

  async function readPage(before?: string): Promise<FeedPage> {
    const changes: Change[] = [];
    meanwhile.add(changes);
    try {
      const page = await api.get<FeedPage | null>(
        before ? apiPath`/feed?limit=15&before=${before}` : '/feed?limit=15',
      );
      if (!page) throw noConnection(); // a public Wi-Fi's own page is no empty feed
      // The server may not have heard of it then: a new like would go out, and a deleted post come back.
      return { ...page, items: changes.reduce((items, change) => change(items), itemsOf(page)) };
    } finally {
      meanwhile.delete(changes);
    }
  }

  function retry(which: 'first' | 'next', load: () => Promise<void>) {
    clearTimeout(timers[which]);
    const wait = retryAfterMs(state.get()[which]);
    if (wait !== null && !isGone) timers[which] = setTimeout(() => void load(), wait);
  }

  /** Never rejects. Only a pull forces the fresh page on a reader who has scrolled away. */
  async function loadFirst(force = false): Promise<void> {
    const counts = answers.ticket();
    try {
      const page = await reading.follow(readPage);
      const serviceKeys = await serviceKeysOf(page);
      // Somebody else may have signed in: this is not their cache.
      if (isGone || !counts()) return;
      clearTimeout(timers.first);
      const { edition } = state.get();
      tell({ type: 'firstCame', page, serviceKeys, force, offset, at: Date.now() });
      if (state.get().edition !== edition) prefetch(page.items);
      api.warmTabs();
      void writeFeedCache(page.items, page.nextBefore, page.meta);
    } catch {
      tell({ type: 'firstFailed' });
      retry('first', loadFirst);
    }
  }

  async function loadNext(): Promise<void> {
    const { cursor, edition, next } = state.get();
    if (!cursor || next.busy) return;
    clearTimeout(timers.next);
    tell({ type: 'nextAsked' });
    try {
      const page = await readPage(cursor);
      const before = state.get();
      tell({ type: 'nextCame', edition, page });
      const after = state.get();
      if (after.list !== before.list) prefetch(page.items);
      // Nothing but known posts: the list has not grown, and would not ask again.
      else if (after.cursor !== before.cursor) void loadNext();
    } catch {
      tell({ type: 'nextFailed', edition });
      if (edition === state.get().edition) retry('next', loadNext);
    }
  }

  function setList(change: Change) {
    for (const changes of meanwhile) changes.push(change);
    tell({ type: 'changed', change });
  }

  return {
    state,
    loadFirst,
    loadNext,
    /** Returns what ends it. */
    start() {
      isGone = false;
      void readFeedCache().then(async (page) => {
        if (page) tell({ type: 'cached', page, serviceKeys: await serviceKeysOf(page) });
      });
      const ends = [
        onPostsChanged(setList),
        onBlocked((id) => notePostsGone(({ userId }) => sameId(userId, id))),
        onPostTakenAway((postId) => notePostsGone(({ id }) => sameId(id, postId))),
      ];
      return () => {
        for (const end of ends) end();
        isGone = true;
        Object.values(timers).forEach(clearTimeout);
      };
    },
    /** Returns what is done when the focus goes. */
    onFocus() {
      const look = () => {
        if (takeFeedDirty() || Date.now() - state.get().loadedAt > FEED_STALE_MS) void loadFirst();
      };
      look();
      const returns = AppState.addEventListener('change', (app) => app === 'active' && look());
      const ends = [onPublished(look), reading.whileSeen(loadFirst)];
      return () => {
        returns.remove();
        for (const end of ends) end();
      };
    },
    onScroll(y: number) {
      noteFeedScroll();
      offset = y;
    },
    retryFirst() {
      tell({ type: 'firstAgain' });
      void loadFirst();
    },
    retryNext() {
      tell({ type: 'nextAgain' });
      void loadNext();
    },
    takeParked() {
      prefetch(state.get().parked?.items);
      tell({ type: 'parkedTaken' });
    },
    setList,
    onAnswered: (key: string) => tell({ type: 'answered', key }),
  };
}
