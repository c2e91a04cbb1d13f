import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { newestWins } from '@/core/load/newestWins';
import { createStore } from '@/core/state/store';
import { swallow } from '@/core/swallow';

import { type EventBrief, type EventList } from '../records/event';
import { idOf } from './lists';

const PAGE = 15;
/** A list of events younger than this is not asked for again. */
export const LIST_AGE_MS = 20_000;

export type Pages = {
  events: EventBrief[];
  /** `events` begins with a first page. */
  isLoaded: boolean;
  hasMore: boolean;
  isLoadingMore: boolean;
  /** How the last load of the first page has ended; null until one has. */
  outcome: 'answered' | 'failed' | null;
};

const hasMoreAfter = (page: EventList) => page.hasMore ?? page.events?.length === PAGE;

/** Everybody's events, those ahead or those past, page by page. Only `read` rejects. */
export function pagedEvents(archive: boolean) {
  const state = createStore<Pages>({
    events: [],
    isLoaded: false,
    hasMore: true,
    isLoadingMore: false,
    outcome: null,
  });
  const change = (part: Partial<Pages>) => state.set((now) => ({ ...now, ...part }));
  const answers = newestWins();
  let wanted: string | null = null;
  /** Made anew with every first page: a further page belongs to the list that has asked for it. */
  let shown: { region: string | null; offset: number } | undefined;

  const listUrl = (offset: number, region: string | null) =>
    `/events?${archive ? 'archive=true&' : ''}limit=${PAGE}&offset=${offset}${region ? apiPath`&city=${region}` : ''}`;

  function show(page: EventList, region: string | null) {
    const events = page.events ?? [];
    shown = { region, offset: events.length };
    change({ events, isLoaded: true, hasMore: hasMoreAfter(page) });
  }

  function showCached(region: string | null) {
    const page = api.peek<EventList | null>(listUrl(0, region));
    if (page) show(page, region);
    return page;
  }
  if (!archive) showCached(null);

  /** The first page replaces the list. Until it comes, the events of the region before stay. */
  async function read(region: string | null, maxAgeMs = LIST_AGE_MS): Promise<void> {
    if (region !== wanted) answers.forget();
    wanted = region;
    const counts = answers.ticket();
    const cached = showCached(region);
    try {
      const page = await api.swr<EventList | null>(listUrl(0, region), cached ? maxAgeMs : 0);
      if (!page) throw noConnection();
      if (page !== cached && counts()) show(page, region);
      change({ outcome: 'answered' });
    } catch (error) {
      if (region === wanted) change({ outcome: 'failed' });
      throw error;
    }
  }

  return {
    state,
    read,
    load: (region: string | null, maxAgeMs?: number) =>
      read(region, maxAgeMs).catch((error) => swallow(error, 'calendar: first page')),

    async loadMore() {
      const list = shown;
      if (!list || list.region !== wanted || !state.get().hasMore || state.get().isLoadingMore) return;
      change({ isLoadingMore: true });
      try {
        const page = await api.get<EventList | null>(listUrl(list.offset, list.region));
        if (!page || list !== shown) return;
        const { events } = state.get();
        const ids = new Set(events.map(idOf));
        const sent = page.events ?? [];
        list.offset += sent.length;
        change({
          events: [...events, ...sent.filter((event) => !ids.has(idOf(event)))],
          hasMore: sent.length > 0 && hasMoreAfter(page),
        });
      } catch (error) {
        swallow(error, 'calendar: further page');
      } finally {
        change({ isLoadingMore: false });
      }
    },

    /** Nothing loaded or under way counts any longer. */
    forget() {
      answers.forget();
      shown = undefined;
      change({ events: [], isLoaded: false });
    },
  };
}
