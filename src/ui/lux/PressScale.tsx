/*
 * Wraps the platform's Pressable around an animated view. Pressing in and out moves two shared
 * values, scale and opacity, which the view follows without a React render. The caller's own
 * handlers are called after the built-in effect.
 */
import { type ReactNode } from 'react';
import { type GestureResponderEvent, type PressableProps, StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';

import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';

import { useReducedMotion } from '../reducedMotion';
import { M } from '../theme';

type PressScaleProps = Omit<PressableProps, 'children'> & {
  /** The tick of a press. */
  haptic?: boolean;
  /**
   * The size at full press, 1 being unchanged. It plays no part under reduced motion.
   */
  scale?: number;
  children?: ReactNode;
};

const BACK = { duration: M.dur.press, easing: M.ease.out };

/** A pressable that gives way under the finger. With reduced motion it dims instead. */
export function PressScale({
  onPress,
  onPressIn,
  onPressOut,
  disabled,
  haptic: ticks = true,
  scale: pressedScale = 0.97,
  children,
  ...rest
}: PressScaleProps) {
  const still = useReducedMotion();
  const scale = useSharedValue(1);
  const opacity = useSharedValue(1);
  const give = useAnimatedStyle(() => ({ opacity: opacity.get(), transform: [{ scale: scale.get() }] }));

  const pressIn = (event: GestureResponderEvent) => {
    if (still) opacity.set(withTiming(0.7, BACK));
    else scale.set(withSpring(pressedScale, M.spring.press));
    onPressIn?.(event);
  };
  const pressOut = (event: GestureResponderEvent) => {
    // Both values go back, whichever was moved, so a change of the motion setting during a press
    // leaves neither of them stuck.
    scale.set(withTiming(1, BACK));
    opacity.set(withTiming(1, BACK));
    onPressOut?.(event);
  };
  const press = (event: GestureResponderEvent) => {
    // The prop is renamed to `ticks` on the way in, as its own name would hide the imported
    // function called here.
    if (ticks) haptic('selection');
    onPress?.(event);
  };
  return (
    <Pressable {...rest} disabled={disabled} onPressIn={pressIn} onPressOut={pressOut} onPress={press}>
      <Animated.View style={[styles.wide, give]}>{children}</Animated.View>
    </Pressable>
  );
}

/**
 * The caller's style goes to the outer Pressable; the inner view has to fill that width by itself.
 */
const styles = StyleSheet.create({ wide: { width: '100%' } });
