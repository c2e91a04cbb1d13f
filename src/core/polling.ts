import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';

/** What a work is told: whether the reason for which it was started still holds. Ask before using an answer. */
export type StillWanted = () => boolean;

/**
 * Repeats a work while `wanted` and the app is in front: at once, then `every` ms after the last one has ended.
 * Never two at a time. Returns the function that ends it.
 */
export function poll(
  work: (wanted: StillWanted) => Promise<unknown> | unknown,
  every: () => number,
): () => void {
  let round = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = async (mine: number) => {
    const wanted = () => mine === round;
    try {
      await work(wanted);
    } catch {
      // A poll is nobody's press: the next one may succeed.
    }
    if (wanted()) timer = setTimeout(() => void run(mine), every());
  };
  const stop = () => {
    round++;
    clearTimeout(timer);
  };
  const follow = (state: string) => {
    stop();
    if (state === 'active') void run(round);
  };
  const subscription = AppState.addEventListener('change', follow);
  follow(AppState.currentState ?? 'active');
  return () => {
    subscription.remove();
    stop();
  };
}

/** `poll` for a screen: only while it is focused. `key` names the cause: when it changes, the poll starts anew. */
export function usePolling(
  key: string | number | null,
  everyMs: number | (() => number),
  work: (wanted: StillWanted) => Promise<unknown> | unknown,
) {
  const focused = useIsFocused();
  const latest = useRef({ work, everyMs });
  useEffect(() => {
    latest.current = { work, everyMs };
  });
  useEffect(() => {
    if (!focused || key === null) return;
    return poll(
      (wanted) => latest.current.work(wanted),
      () =>
        typeof latest.current.everyMs === 'function' ? latest.current.everyMs() : latest.current.everyMs,
    );
  }, [focused, key]);
}
