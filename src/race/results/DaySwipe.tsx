/*
 * Lets a sideways drag turn its children to another day. The end of the gesture is handed to the
 * RN thread, where the drag's distance decides the day. The content then slides out while it
 * fades, the owner is told of the new day, and the content slides in from the opposite side. One
 * shared value drives both the offset and the opacity.
 */
import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { M } from '@/ui/theme';

import { swipedDay } from './swipedDay';

const TRAVEL = 55;

type DaySwipeProps = { day: number; enabled: boolean; onChange: (day: number) => void; children: ReactNode };

/** A drag sideways turns to the other day. */
export function DaySwipe({ day, enabled, onChange, children }: DaySwipeProps) {
  /** 0 in place; −1 and 1 gone to the left and to the right. */
  const away = useSharedValue(0);

  // Runs while the content is fully transparent, so the change of day is not seen. The jump to the
  // side has to come before the timing, which starts from the value it finds.
  function arrive(next: number, side: number) {
    onChange(next);
    away.set(side);
    away.set(withTiming(0, { duration: 170, easing: M.ease.out }));
  }

  function leave(dx: number, dy: number) {
    const next = swipedDay(day, dx, dy);
    if (!next) return;
    const side = Math.sign(dx);
    // When a drag of −80 turns the day, side is −1: the content leaves to −55 and comes back in
    // from 55. An interrupted slide changes no day.
    away.set(
      withTiming(side, { duration: 120, easing: M.ease.out }, (finished) => {
        if (finished) scheduleOnRN(arrive, next, -side);
      }),
    );
  }

  const drag = Gesture.Pan()
    .enabled(enabled)
    .activeOffsetX([-20, 20])
    .failOffsetY([-22, 22])
    .onEnd(({ translationX, translationY }, completed) => {
      if (completed) scheduleOnRN(leave, translationX, translationY);
    });
  const moving = useAnimatedStyle(() => ({
    opacity: 1 - Math.abs(away.get()),
    transform: [{ translateX: away.get() * TRAVEL }],
  }));

  return (
    <GestureDetector gesture={drag} touchAction="pan-y">
      <View collapsable={false} style={styles.area}>
        <Animated.View style={[styles.area, moving]}>{children}</Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ area: { flex: 1, overflow: 'hidden' } });
