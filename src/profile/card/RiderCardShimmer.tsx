import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  interpolate,
  useAnimatedStyle,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';

import { useEndless } from '@/ui/motion/endless';
import { M } from '@/ui/theme';

import { overCard } from './cardSize';

const SWEEP_MS = 1300;
const REST_MS = 2100;

/** A light that sweeps across the passport's card again and again, each time after `delay` milliseconds. */
export function RiderCardShimmer({ delay = 0 }: { delay?: number }) {
  const sweeps = useCallback(() => {
    const sweep = withDelay(delay, withTiming(1, { duration: SWEEP_MS, easing: M.ease.breathe }));
    const back = withDelay(REST_MS, withTiming(-1, { duration: 0 }));
    return withRepeat(withSequence(sweep, back), -1);
  }, [delay]);
  const progress = useEndless(sweeps, { from: -1 }); // at both ends the light is outside the card

  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: interpolate(progress.get(), [-1, 1], [-300, 480]) }, { rotate: '16deg' }],
  }));
  return (
    <Animated.View style={[overCard, moved]}>
      <View style={[styles.band, { left: 0, width: 26, opacity: 0.18 }]} />
      <View style={[styles.band, { left: 30, width: 56, opacity: 0.07 }]} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  band: { position: 'absolute', top: '-40%', height: '180%', backgroundColor: '#fff' },
});
