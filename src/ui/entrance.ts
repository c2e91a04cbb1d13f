import { memo, type ReactNode, useCallback, useEffect, useState } from 'react';
import {
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { useReducedMotion } from './reducedMotion';
import { M } from './theme';

/** Callers that open the next sheet after this one wait 280 ms: it must be gone by then. */
const LEAVE_MS = 200;

/** Keeps a view drawn until it has left: `onLeft` ends that. */
export function usePresence(visible: boolean) {
  const [present, setPresent] = useState(visible);
  if (visible && !present) setPresent(true);
  const onLeft = useCallback(() => setPresent(false), []);
  return { present: visible || present, onLeft };
}

/** Goes on showing what it showed: callers take the content away in the moment in which they close the sheet. */
export const Held = memo(
  ({ children }: { children: ReactNode; hold: boolean }) => children,
  (_before, now) => now.hold,
);
Held.displayName = 'Held';

/**
 * Slides a view in from the bottom edge and out again, or fades it where the system asks for reduced motion. `shown` is
 * 1 while it is in place. A view that was dragged out by `offset` is already gone.
 */
export function useSlideIn(open: boolean, onLeft: () => void, offset?: SharedValue<number>) {
  const reduced = useReducedMotion();
  const shown = useSharedValue(0);

  useEffect(() => {
    const duration = open ? M.dur.sheet : LEAVE_MS;
    shown.set(withTiming(open ? 1 : 0, { duration, easing: M.ease.sheet, reduceMotion: ReduceMotion.Never }));
    if (open) return;
    const timer = setTimeout(onLeft, offset?.get() ? 0 : LEAVE_MS);
    return () => clearTimeout(timer);
  }, [open, onLeft, shown, offset]);

  const slide = useAnimatedStyle(() =>
    reduced
      ? { opacity: shown.get(), transform: [{ translateY: '0%' }] }
      : { opacity: 1, transform: [{ translateY: `${(1 - shown.get()) * 100}%` }] },
  );
  return { shown, slide };
}
