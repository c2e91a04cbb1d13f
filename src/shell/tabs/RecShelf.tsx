/*
 * Shows a floating pill with the distance of the current ride, and a press on it calls onRide. Its
 * vertical place is the sum of an entrance spring of its own and two shared values handed in by
 * the parent, so it can follow the dock without a render.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';

import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, DOCK, T } from '@/ui/theme';

import { GlassView } from './GlassView';

type RecShelfProps = {
  bottom: number;
  km: number;
  /** 0 while the dock is shown, 1 when it is hidden: the shelf then sinks by `drop` and stays in sight. */
  dockA: SharedValue<number>;
  drop: number;
  /** 0 for the full dock, 1 for the compact one. */
  cv: SharedValue<number>;
  onRide: () => void;
};

const ENTER = { stiffness: 375, damping: 28, mass: 1 };

/** Says that a ride is being recorded, and leads to it. */
export function RecShelf({ bottom, km, dockA, drop, cv, onRide }: RecShelfProps) {
  const still = useReducedMotion();
  const shown = useSharedValue(0);
  // With reduced motion the shelf stands in place at once. Otherwise it springs in, and as damping
  // 28 is below the critical 2·√375, about 38.7, it overshoots a little before it settles.
  useEffect(() => {
    shown.set(still ? 1 : withSpring(1, ENTER));
  }, [shown, still]);
  // The compact dock's lift fades out as the dock hides, so the two offsets never add up in full.
  // With dockA 0.5 and cv 1 the shelf sinks by half of drop plus half of fabLift; with dockA 1 by
  // drop alone. The entrance adds 34, the shelf's own height, and shrinks it to 0.
  const place = useAnimatedStyle(() => {
    // A hidden dock leaves room all the way down, compact or not.
    const sunk = drop * dockA.get() + DOCK.fabLift * cv.get() * (1 - dockA.get());
    return { opacity: shown.get(), transform: [{ translateY: 34 * (1 - shown.get()) + sunk }] };
  });
  // One string for the label and the visible text, so both name the same distance: 3.44 gives
  // "3.4".
  const distance = km.toFixed(1);
  return (
    <Animated.View style={[styles.place, { bottom }, place]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`Идёт запись, ${distance} километра, открыть`}
        hitSlop={7}
        onPress={() => {
          haptic('medium');
          onRide();
        }}
      >
        <GlassView intensity={30} tint={T.color.glassTint} style={styles.shelf}>
          <View style={[StyleSheet.absoluteFill, { backgroundColor: T.color.shelfGlass }]} />
          <View style={styles.dot} />
          <Text maxFontSizeMultiplier={1.2} style={styles.text}>
            Идёт запись · {distance} км
          </Text>
          <Icon name="chevron-forward" size={14} color={C.mu} />
        </GlassView>
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  shelf: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    height: 34,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: C.acc + '66',
    paddingLeft: 13,
    paddingRight: 9,
    overflow: 'hidden',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: C.acc },
  text: { color: C.text, fontSize: 12.5, lineHeight: 16, fontWeight: '700', fontVariant: ['tabular-nums'] },
});
