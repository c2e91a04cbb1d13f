/*
 * Draws a thin bar that eases to an option's percentage, or takes its width at once under reduced
 * motion.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';

import { useReducedMotion } from '@/ui/reducedMotion';
import { C, ink } from '@/ui/theme';

const GROWTH = { duration: 700, easing: Easing.out(Easing.cubic) };

/** An option's share. When the results first show, the bars grow one after another, by their `order`. */
export function PollBar({ pct, lead, order }: { pct: number; lead: boolean; order: number }) {
  const still = useReducedMotion();
  const width = useSharedValue(still ? pct : 0);
  // Order 0 waits 80 ms, order 2 waits 80 + 140 = 220 ms. It is a ref because setting it to 0 must
  // not cause a render.
  const delay = useRef(80 + 70 * order);
  useEffect(() => {
    width.set(still ? pct : withDelay(delay.current, withTiming(pct, GROWTH)));
    // Only the first run is staggered; when pct changes later, the bar moves without waiting.
    delay.current = 0;
  }, [pct, still, width]);
  const grown = useAnimatedStyle(() => ({ width: `${width.get()}%` }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.fill, { backgroundColor: lead ? C.acc : ink(0.32) }, grown]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: ink(0.08) },
  fill: { height: 4, borderRadius: 2 },
});
