import { useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';

import { isOnline, onNetworkChange } from '@/platform/network/network';

const WAITS_MS = [1500, 4000, 10000];

/** Those that were given up. */
const waiting = new Set<() => void>();
let stopListening: (() => void) | null = null;

function listen(): () => void {
  // A phone tells of its network all the time: only a return is news.
  let wasOnline: boolean | null = null;
  void isOnline().then(
    (online) => (wasOnline ??= online),
    () => {},
  );
  const beginAnew = () => {
    for (const begin of [...waiting]) begin();
  };
  const stopNetwork = onNetworkChange((online) => {
    if (online && wasOnline === false) beginAnew();
    wasOnline = online;
  });
  const front = AppState.addEventListener('change', (state) => state === 'active' && beginAnew());
  return () => {
    stopNetwork();
    front.remove();
  };
}

/** Once, when the network returns or the app comes to the front. Returns the function that gives up waiting. */
function atNextChance(work: () => void): () => void {
  const stop = () => {
    waiting.delete(begin);
    if (waiting.size) return;
    stopListening?.();
    stopListening = null;
  };
  const begin = () => {
    stop();
    work();
  };
  waiting.add(begin);
  stopListening ??= listen();
  return stop;
}

/**
 * How often a picture has been tried again, and the handler for its load errors. The image view is made anew when
 * the count changes: `<Image key={tries} onError={failed} />`. `key` names the picture. One that was given up begins
 * anew when the network returns or the app comes to the front: that is the next of its `rounds`.
 */
export function useImageRetry<E>(
  key: string | null | undefined,
  onFinalError?: (error: E) => void,
): [tries: number, failed: (error: E) => void, rounds: number] {
  const [now, setNow] = useState({ key, tries: 0, rounds: 0 });
  if (now.key !== key) setNow({ key, tries: 0, rounds: 0 });
  const cancel = useRef<() => void>(undefined);
  useEffect(() => () => cancel.current?.(), [key]);

  const failed = (error: E) => {
    cancel.current?.();
    const wait = WAITS_MS[now.tries];
    if (wait === undefined) {
      cancel.current = atNextChance(() => setNow({ key, tries: 0, rounds: now.rounds + 1 }));
      onFinalError?.(error);
    } else {
      const timer = setTimeout(() => setNow({ ...now, key, tries: now.tries + 1 }), wait);
      cancel.current = () => clearTimeout(timer);
    }
  };
  return [now.tries, failed, now.rounds];
}
