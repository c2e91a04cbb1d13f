import { useCallback } from 'react';
import { cancelAnimation, useSharedValue } from 'react-native-reanimated';

import { useInSight } from '@/core/load/screenFocus';

import { useReducedMotion } from '../reducedMotion';

type EndlessOptions = {
  /** Where the motion begins. */
  from?: number;
  /** Where the value stands when the phone asks for reduced motion, or while the motion is off. */
  rest?: number;
  on?: boolean;
};

/**
 * A value that moves for ever: `useEndless(breathe)` with `const breathe = () => withRepeat(withTiming(1), -1, true)`,
 * which has to be stable. Below another screen it stands still: there it would draw sixty frames a second for nobody.
 */
export function useEndless(motion: () => number, { from = 0, rest = from, on = true }: EndlessOptions = {}) {
  const isStill = useReducedMotion() || !on;
  const value = useSharedValue(rest);
  const move = useCallback(() => {
    value.set(isStill ? rest : from);
    if (isStill) return;
    value.set(motion());
    return () => cancelAnimation(value);
  }, [value, isStill, motion, from, rest]);
  useInSight(move);
  return value;
}
