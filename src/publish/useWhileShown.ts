import { useCallback, useEffect, useRef } from 'react';

/** For the end of a long work: is the view that began it still there? */
export function useWhileShown(): () => boolean {
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return useCallback(() => isShown.current, []);
}
