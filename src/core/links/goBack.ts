import { router, useIsFocused } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

const leave = () => (router.canGoBack() ? router.back() : router.replace('/'));

/**
 * Leaves the screen that asks: back, or home when there is nothing to go back to. Once for each mounted screen.
 * When another screen lies above, the one that asked closes as soon as it is seen again: a late "back" after a long
 * upload must not close what the rider has opened meanwhile.
 */
export function useGoBack(): () => void {
  const focused = useIsFocused();
  const state = useRef({ focused, wanted: false, left: false });

  const leaveOnce = useCallback(() => {
    const now = state.current;
    if (!now.wanted || !now.focused || now.left) return;
    now.left = true;
    leave();
  }, []);

  useEffect(() => {
    const now = state.current;
    now.focused = focused;
    leaveOnce();
    return () => {
      now.focused = false;
    };
  }, [focused, leaveOnce]);

  return useCallback(() => {
    state.current.wanted = true;
    leaveOnce();
  }, [leaveOnce]);
}
