import { useEffect, useRef, useState } from 'react';

const WAITS_MS = [1500, 4000, 10000];

/**
 * How often a picture has been tried again, and the handler for its load errors. The image view is made anew when
 * the count changes: `<Image key={tries} onError={failed} />`. `key` names the picture.
 */
export function useImageRetry<E>(
  key: string | null | undefined,
  onFinalError?: (error: E) => void,
): [tries: number, failed: (error: E) => void] {
  const [now, setNow] = useState({ key, tries: 0 });
  if (now.key !== key) setNow({ key, tries: 0 });
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), [key]);

  const failed = (error: E) => {
    clearTimeout(timer.current);
    const wait = WAITS_MS[now.tries];
    if (wait === undefined) onFinalError?.(error);
    else timer.current = setTimeout(() => setNow({ key, tries: now.tries + 1 }), wait);
  };
  return [now.tries, failed];
}
