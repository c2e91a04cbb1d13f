/*
 * Fades its children out and moves them 14 points up while away is set, and back when it clears.
 * They stay mounted, so touches and screen readers are shut off separately.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

/** The tab's own controls, which make way for a ride. */
export function OwnControls({ away, children }: { away: boolean; children: ReactNode }) {
  // Starts at its end value, so mounting during a ride shows no fade.
  const gone = useSharedValue(away ? 1 : 0);
  useEffect(() => {
    gone.set(withTiming(away ? 1 : 0, { duration: away ? 200 : 260, easing: Easing.out(Easing.cubic) }));
  }, [gone, away]);
  const fade = useAnimatedStyle(() => ({
    opacity: 1 - gone.get(),
    transform: [{ translateY: -14 * gone.get() }],
  }));
  // This view fills its parent, so box-none is needed to let touches between the controls reach
  // the map beneath.
  return (
    <Animated.View
      aria-hidden={away}
      pointerEvents={away ? 'none' : 'box-none'}
      style={[StyleSheet.absoluteFill, fade]}
    >
      {children}
    </Animated.View>
  );
}
