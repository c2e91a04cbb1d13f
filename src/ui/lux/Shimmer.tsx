/*
 * Draws placeholder blocks with a band of light that sweeps across them without end. A block first
 * measures its width, then mounts the band, which computes its size and path from it. Under
 * reduced motion the block stays plain. The list stacks several blocks and speaks for them as one
 * loading indicator.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useCallback, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { Easing, useAnimatedStyle, withRepeat, withTiming } from 'react-native-reanimated';

import { useEndless } from '../motion/endless';
import { useReducedMotion } from '../reducedMotion';
import { C, ink, T } from '../theme';

type ShimmerProps = {
  height?: number;
  radius?: number;
  style?: StyleProp<ViewStyle>;
  /** Over a picture or a card: without a ground and a border of its own. */
  overlay?: boolean;
  /**
   * The alpha of the band at its middle, from 0 to 1.
   */
  strength?: number;
};

/** The place of something that is still loading. */
export function Shimmer({
  height = 64,
  radius = T.radius.lg,
  style,
  overlay = false,
  strength = 0.06,
}: ShimmerProps) {
  const still = useReducedMotion();
  // Zero until the first layout, and no band is mounted before that.
  const [width, setWidth] = useState(0);
  return (
    <View
      onLayout={(event) => setWidth(event.nativeEvent.layout.width)}
      style={[styles.block, { height, borderRadius: radius }, !overlay && styles.ground, style]}
    >
      {width > 0 && !still ? <Band width={width} light={overlay ? white(strength) : ink(strength)} /> : null}
    </View>
  );
}

const white = (alpha: number) => `rgba(255,255,255,${alpha})`;

const PASS = { duration: 1400, easing: Easing.inOut(Easing.ease) };

function Band({ width, light }: { width: number; light: string }) {
  const band = 0.45 * width;
  // Has to be stable, because useEndless starts the motion over when it gets a new function. The
  // repeat does not reverse, so every pass runs from left to right.
  const pass = useCallback(() => withRepeat(withTiming(width, PASS), -1), [width]);
  // Starts a whole band to the left. For a width of 200 the band is 90 wide and travels from -90
  // to 200, out of view at both ends, so the jump back is not seen.
  const x = useEndless(pass, { from: -band });
  const sweep = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));
  // Sets the last number to 0, so 'rgba(255,255,255,0.06)' becomes 'rgba(255,255,255,0)' and the
  // edges fade within the same colour. The string has to end in its alpha and a bracket.
  const clear = light.replace(/[\d.]+\)$/, '0)');
  return (
    <Animated.View style={[styles.band, { width: band }, sweep]}>
      <LinearGradient
        colors={[clear, light, clear]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
}

type ShimmerListProps = { count?: number; height?: number; gap?: number };

/** What a list screen shows while its first load runs. */
export function ShimmerList({ count = 3, height = 72, gap = 10 }: ShimmerListProps) {
  // `accessible` joins the rows into one element, so a screen reader tells of the loading once and
  // not row by row.
  return (
    <View style={{ gap }} accessible accessibilityRole="progressbar" accessibilityLabel="Загружаем…">
      {Array.from({ length: count }, (_, row) => (
        <Shimmer key={row} height={height} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { overflow: 'hidden' },
  ground: { backgroundColor: C.bg2, borderWidth: 1, borderColor: C.brd },
  band: { position: 'absolute', top: 0, bottom: 0, left: 0, pointerEvents: 'none' },
});
