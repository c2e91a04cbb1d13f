/*
 * Swaps a placeholder for content with a fade. The content mounts as soon as it is ready, under
 * the placeholder, which stays mounted until its opacity has run down to 0. If readiness is lost,
 * the placeholder is back at full strength at once, even in the middle of a fade.
 */
import { type ReactNode, useLayoutEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { useReducedMotion } from '../reducedMotion';
import { M } from '../theme';

type RevealProps = {
  ready: boolean;
  placeholder: ReactNode;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Shows a placeholder until the content is ready, then lets it fade away over the content. */
export function Reveal({ ready, placeholder, style, children }: RevealProps) {
  const still = useReducedMotion();
  const [covered, setCovered] = useState(!ready);
  // Set during render, so React renders again before it commits and no frame goes without both
  // content and cover. The check of `covered` keeps this from looping.
  if (!ready && !covered) setCovered(true);
  const opacity = useSharedValue(ready ? 0 : 1);
  useLayoutEffect(() => {
    if (!ready) {
      // Also cancels a running fade, whose callback then gets `finished` as false and leaves the
      // cover mounted.
      opacity.set(1);
      return;
    }
    const fade = { duration: still ? 120 : 260, easing: M.ease.out };
    opacity.set(
      withTiming(0, fade, (finished) => {
        // The callback runs on the UI thread, while React state has to be set on the JavaScript
        // thread.
        if (finished) scheduleOnRN(setCovered, false);
      }),
    );
  }, [ready, still, opacity]);

  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return (
    <View style={[styles.fill, style]}>
      {ready ? children : null}
      {covered ? (
        <Animated.View style={[StyleSheet.absoluteFill, { pointerEvents: ready ? 'none' : 'auto' }, fading]}>
          {placeholder}
        </Animated.View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
