import { type Href, router } from 'expo-router';
import { useCallback, useRef } from 'react';

import { useScreenFocus } from '../load/screenFocus';

/**
 * To a tab. Pushed or replaced from a screen above the tabs, its path would lay a second set of tabs over the first. From
 * a tab that itself lies over a screen, as after a link, "dismiss" leads nowhere.
 */
export function goToTab(href: Href = '/'): void {
  if (!router.canDismiss()) return router.replace(href);
  router.dismissTo(href);
  router.navigate(href);
}

/**
 * Leaves the screen that asks: back, or to `fallback` when there is nothing to go back to. Once for each mounted screen.
 * When another screen lies above, the one that asked closes as soon as it is seen again: a late "back" after a long
 * upload must not close what the rider has opened meanwhile.
 */
export function useGoBack(fallback: string = '/'): () => void {
  const state = useRef({ focused: false, wanted: false, left: false });

  const leaveOnce = useCallback(() => {
    const now = state.current;
    if (!now.wanted || !now.focused || now.left) return;
    now.left = true;
    if (router.canGoBack()) router.back();
    else router.replace(fallback);
  }, [fallback]);

  useScreenFocus(
    useCallback(() => {
      const now = state.current;
      now.focused = true;
      leaveOnce();
      return () => {
        now.focused = false;
      };
    }, [leaveOnce]),
  );

  return useCallback(() => {
    state.current.wanted = true;
    leaveOnce();
  }, [leaveOnce]);
}
