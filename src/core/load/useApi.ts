import { useCallback, useEffect, useMemo } from 'react';

import { api } from '../api/client';
import { mayHaveArrived, noConnection } from '../api/error';
import { keepingSame } from '../state/same';
import { createStore, useStore } from '../state/store';
import { newReading } from './again';
import { newestWins } from './newestWins';
import { useLastDefined } from './previous';
import { renewed, useRenewal } from './renewed';
import { useReadAgain, useScreenFocus } from './screenFocus';

type State<T> = {
  data: T | undefined;
  /** When a load last succeeded, a poll aside; until one has, when the screen opened. */
  loadedAt: number;
  /** Of the last load. The data of an earlier one stays. */
  error: unknown;
  /** A request is under way, or about to be. */
  loading: boolean;
  /** … one that the rider has asked for. */
  refreshing: boolean;
};

export type Query<T> = State<T> & {
  /** Asks the server again, past the cache. Never rejects: a failure shows in `error`. */
  reload(): Promise<void>;
  /** The same for a pull. Rejects, so that the screen can tell. */
  refresh(): Promise<void>;
  /** The same for a poll, which never rejects: what says nothing new is not drawn again. */
  poll(): Promise<void>;
  /** What the screen knows better, as the answer to a write. Loads that began before it no longer count. */
  setData(next: T | ((now: T) => T)): void;
};

/**
 * For what disappears from its screen when it fails to load. Only a refusal takes it away: without a network, or behind
 * a gateway whose server is down, it stays as long as there is any.
 */
export const leavesNothing = ({ data, error }: Pick<State<unknown>, 'data' | 'error'>): boolean =>
  Boolean(error) && (data === undefined || !mayHaveArrived(error));

export type ApiOptions = {
  /** A cached reply younger than this needs no request. */
  maxAgeMs?: number;
  /** False: only at opening, and not at every return to the screen. */
  onFocus?: boolean;
  /** With `onFocus: false`: whenever this changes, the path is read again. */
  asOf?: unknown;
  /** While a new path loads, the data of the one before stays: for filters and searches. */
  keepPrevious?: boolean;
};

/** The reading of one path. Another path is another reader: a late answer has nowhere to land. */
function readerOf<T>(path: string | null) {
  const cached = path === null ? undefined : (api.peek<T | null>(path) ?? undefined);
  const state = createStore<State<T>>({
    data: cached,
    loadedAt: Date.now(),
    error: null,
    loading: path !== null,
    refreshing: false,
  });
  const change = (part: Partial<State<T>>) => state.set((now) => ({ ...now, ...part }));
  const answers = newestWins();
  const reading = newReading(() => state.get().data !== undefined);
  let running = 0;
  let isChanged = false;

  async function read(maxAgeMs: number, isAsked = true): Promise<void> {
    if (path === null) return;
    const counts = answers.ticket();
    running++;
    change({ loading: true });
    try {
      await reading.follow(async () => {
        // The cache knows nothing of what `setData` has changed.
        const data = await api.swr<T | null>(path, isChanged ? 0 : maxAgeMs);
        if (data === null) throw noConnection(); // an empty body, or a public Wi-Fi's own page
        if (!counts()) return false;
        isChanged = false;
        change({ data, error: null, loadedAt: Date.now() });
        return true;
      });
    } catch (error) {
      if (isAsked && counts()) change({ error });
      throw error;
    } finally {
      change({ loading: --running > 0 });
    }
  }

  const load = (maxAgeMs: number) => read(maxAgeMs).catch(() => {});
  const again = () => read(0, false).catch(() => {});
  const actions: Omit<Query<T>, keyof State<T>> = {
    reload: () => load(0),
    async refresh() {
      change({ refreshing: true });
      await read(0).finally(() => change({ refreshing: false }));
    },
    async poll() {
      if (path === null) return;
      const counts = answers.ticket();
      const answer = await api.swr<T | null>(path, 0).then(
        (data) => (data === null ? { error: noConnection() } : { data, error: null }),
        (error: unknown) => ({ error }),
      );
      if (!counts()) return;
      if (!answer.error) isChanged = false;
      change(keepingSame(state.get(), answer));
    },
    setData(next) {
      const { data } = state.get();
      if (typeof next === 'function' && data === undefined) return;
      answers.forget();
      isChanged = true;
      change({ data: typeof next === 'function' ? (next as (now: T) => T)(data!) : next, error: null });
    },
  };
  const renew = () => state.set((now) => ({ ...now, data: renewed(now.data) }));
  return { state, reading, load, again, renew, actions };
}

/** What a screen reads from the server: its first frame from the cache, then one request. No path, no request. */
export function useApi<T>(
  path: string | null,
  { maxAgeMs = 0, onFocus = true, asOf, keepPrevious = false }: ApiOptions = {},
): Query<T> {
  const reader = useMemo(() => readerOf<T>(path), [path]);
  const state = useStore(reader.state);
  const load = useCallback(() => void reader.load(maxAgeMs), [reader, maxAgeMs]);
  useScreenFocus(useCallback(() => (onFocus ? load() : undefined), [onFocus, load]));
  useEffect(() => (onFocus ? undefined : load()), [onFocus, load, asOf]);
  useReadAgain(reader.reading, reader.again);
  useRenewal(reader.renew);

  const previous = useLastDefined(keepPrevious ? state.data : undefined);
  return { ...state, data: keepPrevious ? previous : state.data, ...reader.actions };
}
