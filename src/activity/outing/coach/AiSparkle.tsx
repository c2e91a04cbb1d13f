import { useEffect } from 'react';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';

import { Icon } from '@/ui/Icon';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, M } from '@/ui/theme';

const BREATH_MS = 900;

/** The breathing mark of every way to the coach. */
export function AiSparkle({ size = 20, color = C.acc }: { size?: number; color?: string }) {
  const isStill = useReducedMotion();
  const breath = useSharedValue(0.5);
  useEffect(() => {
    breath.set(isStill ? 0.5 : 0);
    if (isStill) return;
    breath.set(withRepeat(withTiming(1, { duration: BREATH_MS, easing: M.ease.breathe }), -1, true));
    return () => cancelAnimation(breath);
  }, [breath, isStill]);
  const style = useAnimatedStyle(() => ({
    opacity: 0.55 + 0.45 * breath.get(),
    transform: [{ scale: 0.88 + 0.24 * breath.get() }],
  }));
  return (
    <Animated.View style={style}>
      <Icon name="sparkles" size={size} color={color} />
    </Animated.View>
  );
}
