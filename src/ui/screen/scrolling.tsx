/*
 * Gives a scrolling view its padding and props, and ties it to the dock when it stands in a tab.
 * The tab's name comes from the `TabName` context, so the hook has to run below `Screen`; with no
 * name, scrolling leaves the dock alone.
 */
import { use, useCallback, useState } from 'react';
import { type NativeScrollEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { makeDockScrollHandler, registerScrollTop, showDock } from '@/core/dock/dock';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useLatest } from '@/core/state/useLatest';

import { useKeyboardInset } from '../keyboard';
import { PullToRefresh } from '../PullToRefresh';
import { useAction } from '../sheets';
import { dockClearance } from '../theme';
import { TabName } from './Screen';

type Scrolled = {
  nativeEvent: Pick<NativeScrollEvent, 'contentOffset' | 'contentSize' | 'layoutMeasurement'>;
};

export type Scrolling = {
  /** A pull down. Its failure is told: give a query's `refresh`, or its `reload` to keep it silent. */
  onRefresh?: () => Promise<unknown>;
  onScroll?: (event: Scrolled) => void;
  /** At both sides. */
  inset?: number;
};

/** What a screen's column and its list share: the pull, the dock, and the room at the end. */
export function useScrolling({ onRefresh, onScroll, inset = 16 }: Scrolling, toTop: () => void) {
  const tab = use(TabName);
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardInset();
  const [refreshing, run] = useAction();
  const [moveDock] = useState(() => makeDockScrollHandler());
  // `toTop` is a new function on each render; reading it through this keeps the focus callback the
  // same between renders.
  const latestToTop = useLatest(toTop);

  useScreenFocus(
    useCallback(() => {
      if (!tab) return;
      const end = registerScrollTop(tab, () => {
        latestToTop.current();
        showDock();
      });
      // Scrolling here may have moved the dock, so it is shown again for whatever comes next.
      return () => {
        end();
        showDock();
      };
    }, [tab, latestToTop]),
  );

  // The larger room wins: outside a tab, a bottom inset of 34 gives 58, and a keyboard of 300
  // raises that to 324.
  const bottom = tab ? dockClearance(insets) + 10 : insets.bottom + 24;
  return {
    padding: {
      paddingLeft: inset,
      paddingRight: inset,
      paddingTop: 6,
      paddingBottom: Math.max(bottom, keyboard + 24),
    },
    props: {
      keyboardShouldPersistTaps: 'handled' as const,
      scrollEventThrottle: 16,
      refreshControl: onRefresh && (
        <PullToRefresh
          refreshing={refreshing}
          onRefresh={() => void run(onRefresh, { phrase: 'обновить' })}
        />
      ),
      onScroll(event: Scrolled) {
        if (tab) moveDock(event);
        onScroll?.(event);
      },
    },
  };
}
