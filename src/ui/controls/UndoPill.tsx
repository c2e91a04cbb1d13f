/*
 * Shows an undo button with a ring that empties and a number that counts down inside it. The two
 * run apart: the ring is one linear animation on the display thread, the number a React timer, and
 * both take their length from `ms`. Neither calls back at the end.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';

import { Pressable } from '@/platform/screen/Pressable';

import { T, tone } from '../theme';
import { Ring } from './Ring';

// The same in both appearances: on a light screen it brings its own dark ground.
const COLOR = '#f0a07c';
const GROUND = tone('transparent', '#2b1d16');

type UndoPillProps = { ms?: number; onPress?: () => void; label?: string; accessibilityLabel?: string };

/**
 * Offers to take back what was just done. It only counts: its owner removes it when the time is up, and gives it
 * another `key` to start again.
 */
export function UndoPill({
  ms = 5000,
  onPress,
  label = 'Отменить',
  accessibilityLabel = label,
}: UndoPillProps) {
  const left = useSharedValue(1);
  useEffect(() => {
    // The ring measures time and is no ornament, so it also runs when the system asks for reduced
    // motion.
    left.set(withTiming(0, { duration: ms, easing: Easing.linear, reduceMotion: ReduceMotion.Never }));
  }, [left, ms]);
  return (
    <Pressable
      onPress={onPress}
      hitSlop={10}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
    >
      <Ring size={20} stroke={2} color={COLOR} track="rgba(240,160,124,0.22)" progress={left}>
        <Seconds key={ms} ms={ms} />
      </Ring>
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

/**
 * Its parent keys it by `ms`, so a new duration mounts it afresh with the right first number.
 */
function Seconds({ ms }: { ms: number }) {
  const [left, setLeft] = useState(Math.ceil(ms / 1000));
  useEffect(() => {
    const end = performance.now() + ms;
    const timer = setInterval(() => {
      // Read from the clock, not counted in ticks, so late ticks add no error. Rounded up: with
      // 4200 ms left it shows 5, with 4000 it shows 4, and 0 only when the time is over.
      const now = Math.max(0, Math.ceil((end - performance.now()) / 1000));
      setLeft(now);
      if (now === 0) clearInterval(timer);
    }, 200);
    return () => clearInterval(timer);
  }, [ms]);
  return (
    <Text allowFontScaling={false} style={styles.seconds}>
      {left}
    </Text>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingLeft: 4,
    paddingRight: 10,
    paddingVertical: 3,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(240,160,124,0.45)',
    backgroundColor: GROUND,
  },
  pressed: { opacity: 0.7 },
  label: { fontSize: 13, fontWeight: '700', color: COLOR },
  seconds: { ...T.text.num, fontSize: 10.5, fontWeight: '800', color: COLOR },
});
