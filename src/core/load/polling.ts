import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';

/** What a work is told: whether the reason for which it was started still holds. Ask before using an answer. */
export type StillWanted = () => boolean;

/**
 * Repeats a work while the app is in front: at once, then `every` ms after the last one has ended. Never two at a time:
 * who returns while an old one still runs gets a new one at its end. Returns the function that ends it.
 */
export function poll(
  work: (wanted: StillWanted) => Promise<unknown> | unknown,
  every: () => number,
): () => void {
  let round = 0;
  let awake = false;
  let busy = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = async () => {
    if (busy) return;
    busy = true;
    const mine = round;
    const wanted = () => mine === round;
    try {
      await work(wanted);
    } catch {
      // A poll is nobody's press: the next one may succeed.
    }
    busy = false;
    if (awake) timer = setTimeout(() => void run(), wanted() ? every() : 0);
  };
  const follow = (state: string) => {
    round++;
    clearTimeout(timer);
    awake = state === 'active';
    if (awake) void run();
  };
  const subscription = AppState.addEventListener('change', follow);
  follow(AppState.currentState ?? 'active');
  return () => {
    subscription.remove();
    follow('ended');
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
