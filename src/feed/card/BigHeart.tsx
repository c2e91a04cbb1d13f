import { StyleSheet } from 'react-native';
import Animated, {
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated';

import { Icon } from '@/ui/Icon';
import { M } from '@/ui/theme';

/** Quick, with a slight bounce. */
const SPRING = { stiffness: 594, damping: 39, mass: 1 };

export function useBigHeart() {
  const value = useSharedValue(0);
  const burstHeart = () => {
    value.set(0);
    // With reduced motion it comes and goes at once, but it is still held to be seen.
    const leave = withDelay(350, withTiming(0, { duration: 180, easing: M.ease.out }), ReduceMotion.Never);
    value.set(withSequence(ReduceMotion.Never, withSpring(1, SPRING), leave));
  };
  return [value, burstHeart] as const;
}

/** Answers a double tap, over the middle of the picture. */
export function BigHeart({ value }: { value: SharedValue<number> }) {
  const beat = useAnimatedStyle(() => ({
    opacity: value.get(),
    transform: [{ scale: 0.9 + 0.1 * value.get() }],
  }));
  return (
    <Animated.View style={[StyleSheet.absoluteFill, styles.middle, beat]}>
      <Icon name="heart" size={84} color="rgba(255,255,255,0.92)" />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
