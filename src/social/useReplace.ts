import { router } from 'expo-router';
import { useCallback, useRef } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';

/** Replaces this screen, and only this one: a late answer must not take away the one that the rider has gone back to. */
export function useReplace(): (route: string) => void {
  const isShown = useRef(false);
  useScreenFocus(
    useCallback(() => {
      isShown.current = true;
      return () => void (isShown.current = false);
    }, []),
  );
  return (route) => {
    if (isShown.current) router.replace(route);
  };
}
