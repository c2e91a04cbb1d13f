import { listOf } from '@/core/api/record';
import { keepingSame } from '@/core/state/same';

import { sameKeys } from '../carousels/serviceCards';
import { type FeedItem, type FeedPage, type StoryGroup, type TeamFeedPost } from '../records';
import { appendPosts, headIdOf, mergeFreshInto } from './list';

const RETRIES = 3;
const RETRY_MS = 1200;
/** Whoever has scrolled further is reading: the list does not change under the thumb. */
const AT_TOP_PX = 80;

/** Only a success and the rider's own «Повторить» give the retries back. */
type Tries = { retries: number; failed: boolean };
const UNTRIED: Tries = { retries: 0, failed: false };

export type FeedState = {
  list: FeedItem[];
  cursor: string | null;
  /** Counts the replacements of the list: a further page belongs to the list that it was asked for. */
  edition: number;
  /** There is nothing to show yet. */
  loading: boolean;
  /** When a first page last came from the server; 0 before that. */
  loadedAt: number;
  first: Tries;
  next: Tries & { busy: boolean };
  /** A first page that waits behind «Свежие посты». */
  parked: FeedPage | null;
  stories: StoryGroup[];
  teamFeed: TeamFeedPost[];
  serviceKeys: string[];
};

export const EMPTY_FEED: FeedState = {
  list: [],
  cursor: null,
  edition: 0,
  loading: true,
  loadedAt: 0,
  first: UNTRIED,
  next: { ...UNTRIED, busy: false },
  parked: null,
  stories: [],
  teamFeed: [],
  serviceKeys: [],
};

type FirstPage = { page: FeedPage; serviceKeys: string[] };

export type FeedEvent =
  | ({ type: 'cached' } & FirstPage)
  | ({ type: 'firstCame'; force: boolean; offset: number; at: number } & FirstPage)
  | { type: 'firstFailed' | 'firstAgain' | 'parkedTaken' | 'nextAsked' | 'nextAgain' }
  | { type: 'nextCame'; edition: number; page: FeedPage }
  | { type: 'nextFailed'; edition: number }
  | { type: 'changed'; change: (list: FeedItem[]) => FeedItem[] }
  | { type: 'answered'; key: string };

const afterFailure = ({ retries }: Tries): Tries =>
  retries < RETRIES ? { retries: retries + 1, failed: false } : { retries, failed: true };

/** After a failure: how long until the next try, or null when they are used up. */
export const retryAfterMs = ({ retries, failed }: Tries): number | null =>
  failed ? null : RETRY_MS * retries;

const replaced = (state: FeedState, page: FeedPage): FeedState => ({
  ...state,
  list: listOf(page.items),
  cursor: page.nextBefore ?? null,
  edition: state.edition + 1,
  next: { ...state.next, busy: false },
  parked: null,
});

function placed(state: FeedState, page: FeedPage, mayReplace: boolean): FeedState {
  if (mayReplace || state.list.length === 0) return replaced(state, page);
  const items = listOf(page.items);
  const headId = headIdOf(items);
  if (headId === null || headId !== headIdOf(state.list)) return { ...state, parked: page };
  return { ...state, list: mergeFreshInto(state.list, items), parked: null };
}

const withMeta = (state: FeedState, { page: { meta }, serviceKeys }: FirstPage): FeedState =>
  meta
    ? {
        ...state,
        stories: keepingSame(state.stories, listOf(meta.stories)),
        teamFeed: keepingSame(state.teamFeed, listOf(meta.teamFeed)),
        serviceKeys: sameKeys(state.serviceKeys, serviceKeys) ? state.serviceKeys : serviceKeys,
      }
    : state;

export function feedAfter(state: FeedState, event: FeedEvent): FeedState {
  switch (event.type) {
    case 'cached':
      // However empty or short the server's page was, it is newer.
      return state.loadedAt > 0 ? state : { ...withMeta(replaced(state, event.page), event), loading: false };
    case 'firstCame': {
      const shown = placed(state, event.page, event.force || event.offset < AT_TOP_PX);
      return { ...withMeta(shown, event), loading: false, loadedAt: event.at, first: UNTRIED };
    }
    case 'firstFailed': {
      const first = afterFailure(state.first);
      return { ...state, first, loading: state.loading && !first.failed };
    }
    case 'firstAgain':
      return { ...state, first: UNTRIED, loading: true };
    case 'parkedTaken':
      return state.parked ? replaced(state, state.parked) : state;
    case 'nextAsked':
      return { ...state, next: { ...state.next, busy: true } };
    case 'nextAgain':
      return { ...state, next: { ...state.next, ...UNTRIED } };
    case 'nextCame':
      if (event.edition !== state.edition) return state;
      return {
        ...state,
        list: appendPosts(state.list, listOf(event.page.items)),
        cursor: event.page.nextBefore ?? null,
        next: EMPTY_FEED.next,
      };
    case 'nextFailed':
      if (event.edition !== state.edition) return state;
      return { ...state, next: { ...afterFailure(state.next), busy: false } };
    case 'changed':
      return { ...state, list: event.change(state.list), parked: changedPage(state.parked, event.change) };
    case 'answered':
      return { ...state, serviceKeys: state.serviceKeys.filter((key) => key !== event.key) };
  }
}

/** A post that was deleted or liked meanwhile must not come back as it was with the parked page. */
const changedPage = (page: FeedPage | null, change: (list: FeedItem[]) => FeedItem[]) =>
  page && { ...page, items: change(listOf(page.items)) };

export type FeedEnd = 'loading' | 'failed' | 'all' | null;

/** What stands below the last post. */
export function endOf({ list, cursor, next }: FeedState): FeedEnd {
  if (next.busy || (cursor && next.retries > 0 && !next.failed)) return 'loading';
  if (cursor) return next.failed ? 'failed' : null;
  return list.length > 0 ? 'all' : null;
}
