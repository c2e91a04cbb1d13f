import { type ReactNode, useCallback, useRef } from 'react';
import { type StyleProp, type ViewStyle } from 'react-native';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';

import { useScreenFocus } from '@/core/load/screenFocus';

import { useReducedMotion } from '../reducedMotion';
import { M } from '../theme';

type FadeInUpProps = {
  /** Milliseconds. Rows of a list come in one after another when each waits a little longer. */
  delay?: number;
  distance?: number;
  duration?: number;
  /** Again at every return to the screen. */
  replay?: boolean;
  skip?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Brings its children in when their screen is first seen. */
export function FadeInUp({
  delay = 0,
  distance = 16,
  duration = 260,
  replay = false,
  skip = false,
  style,
  children,
}: FadeInUpProps) {
  const atOnce = useReducedMotion() || skip;
  const shown = useSharedValue(0);
  const played = useRef(false);

  const enter = useCallback(() => {
    if (atOnce) shown.set(1);
    else if (!played.current || replay) {
      shown.set(0);
      shown.set(withDelay(delay, withTiming(1, { duration, easing: M.ease.out })));
    }
    played.current = true;
    if (replay) return () => cancelAnimation(shown);
  }, [atOnce, replay, delay, duration, shown]);
  useScreenFocus(enter);

  const entering = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ translateY: distance * (1 - shown.get()) }],
  }));
  return <Animated.View style={[style, entering]}>{children}</Animated.View>;
}
