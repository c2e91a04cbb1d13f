import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { DOCK } from '@/ui/theme';

/** From the screen's lower edge to the dock's top. */
export const useDockHeight = (): number => (useSafeAreaInsets().bottom || 10) + DOCK.gap + DOCK.height;

/** The start button, which stands on the dock. */
export const START = { height: 54, side: 14, lift: 10, radius: 16 };

/** The peek bar, with the gaps around the start button. */
const PEEK = 62;

/** How much of the map the tab's controls cover from below. */
export const useCovered = (): number => useDockHeight() + START.height + PEEK;
