import { useCallback, useEffect, useRef, useState } from 'react';

import { keepingSame } from '../state/same';
import { newReading } from './again';
import { newestWins } from './newestWins';
import { renewed, useRenewal } from './renewed';
import { useReadAgain } from './screenFocus';

type Loaded<T> = { key: string; data?: T; error?: unknown };

// A link may lack the id that its screen is typed to have: then the key is `undefined`, and equals that of no load.
const ofKey = <T>(loaded: Loaded<T> | null, key: string | null) =>
  loaded && loaded.key === key ? loaded : undefined;

/**
 * Loads what a screen shows. A new key starts empty; a failed refresh keeps the data; answers for another key, older
 * than the one shown, or later than the screen are dropped. `show` may be called more than once:
 * `useLoad(path, (show) => api.swr(path, 0, show))`. No key, no load.
 * `before` is what its last load has shown.
 */
export function useLoad<T>(
  cause: string | null,
  load: (show: (data: T) => void, before: T | undefined) => Promise<unknown>,
) {
  // An id that stands twice in a link is a list, and at each drawing another one.
  const key = Array.isArray(cause) ? cause.join() : cause;
  const [loaded, setLoaded] = useState<Loaded<T> | null>(null);
  const [loading, setLoading] = useState(0);
  const [answers] = useState(newestWins);
  const [own] = useState(newReading);
  const current = ofKey(loaded, key);
  const ask = (show: (data: T) => void) => load(show, current?.data);
  const latestLoad = useRef(ask);
  useEffect(() => {
    latestLoad.current = ask;
  });

  const read = useCallback(
    async (why: 'asked' | 'poll' | 'doubt') => {
      if (key === null) return;
      const counts = answers.ticket();
      const put = (after: (now: Loaded<T> | null) => Loaded<T>): boolean => {
        const isNews = counts();
        if (isNews) setLoaded((now) => (why === 'poll' ? keepingSame(now, after(now)) : after(now)));
        return isNews;
      };
      async function loadNow() {
        let isShown = true;
        await latestLoad.current((data) => void (isShown = put(() => ({ key: key!, data }))));
        return isShown;
      }
      if (why === 'asked') setLoading((n) => n + 1);
      try {
        // A poll that was overtaken is not asked for anew: it would undo what was just pressed.
        await (why === 'poll' ? loadNow() : own.follow(loadNow));
      } catch (error) {
        if (why !== 'doubt') put((now) => ({ key, data: ofKey(now, key)?.data, error }));
      } finally {
        if (why === 'asked') setLoading((n) => n - 1);
      }
    },
    [key, answers, own],
  );
  const reload = useCallback(() => read('asked'), [read]);
  /** For a poll: what says nothing new is not drawn again. */
  const poll = useCallback(() => read('poll'), [read]);
  /** For a reading that nobody has asked for: it tells no failure. */
  const reloadQuietly = useCallback(() => read('doubt'), [read]);

  useEffect(() => {
    void reload();
    return () => answers.forget();
  }, [reload, answers]);
  useReadAgain(own, reloadQuietly);
  useRenewal(() => setLoaded((now) => now && { ...now, data: renewed(now.data) }));

  /** What the screen knows better, as the answer to a write. Loads that began before it no longer count. */
  const setData = (next: (now: T | undefined) => T) => {
    if (key === null) return;
    answers.forget();
    setLoaded((now) => ({ key, data: next(ofKey(now, key)?.data) }));
  };

  return {
    data: current?.data,
    error: current?.error,
    loading: loading > 0,
    reload,
    poll,
    reloadQuietly,
    setData,
  };
}
