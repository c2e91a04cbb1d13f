/*
 * Draws the logo, the name and a line below them over a glow that slowly swells and fades. `small`
 * switches the whole to a compact row. Only the glow is animated, and on its own, so the page need
 * not render again for it.
 */
import { useId } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, { interpolate, useAnimatedStyle, withRepeat, withTiming } from 'react-native-reanimated';
import Svg, { Circle, Path, RadialGradient, Stop } from 'react-native-svg';

import { useEndless } from '@/ui/motion/endless';
import { C, M, tone } from '@/ui/theme';

/**
 * Endless, with every second pass reversed: 1.9 seconds one way and 1.9 back, so there is no jump
 * between rounds. It is a function so that an animation is built when one is needed.
 */
const breathe = () => withRepeat(withTiming(1, { duration: 1900, easing: M.ease.breathe }), -1, true);

/** The product's name under its mountains. `small` leaves room for the keyboard. */
export function Wordmark({ small }: { small: boolean }) {
  // The height follows at 0.76, close to the drawing's own 494 to 644, so the mountains fill their
  // frame without being stretched: 104 wide gives about 79 high.
  const width = small ? 48 : 104;
  // The glow comes first and so lies behind the rest. The drawing and the letters form one image
  // with one label, so a screen reader does not read the name in pieces.
  return (
    <View style={styles.place}>
      <Glow size={small ? 240 : 340} />
      <View role="img" aria-label="OSTRA.VELUND" style={small ? styles.row : styles.place}>
        <Svg width={width} height={width * 0.76} viewBox="0 0 644 494">
          <Path
            d="M42 370 240 42 350 218 438 90 602 370"
            fill="none"
            stroke={C.acc}
            strokeWidth={84}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
          <Path
            d="M111 471H197M279 471H365M447 471H533"
            stroke={C.text}
            strokeWidth={46}
            strokeLinecap="round"
          />
        </Svg>
        <Text allowFontScaling={false} style={[styles.name, small && styles.smallName]}>
          OSTRA<Text style={{ color: C.acc }}>.</Text>VELUND
        </Text>
      </View>
      {small ? null : <Text style={styles.line}>ПОЕЗДКИ, СОБЫТИЯ И ГАРАЖ ЭНДУРИСТА</Text>}
    </View>
  );
}

function Glow({ size }: { size: number }) {
  // The gradient is found by its id, so each glow needs one of its own; a fixed id could clash
  // with another on the same screen.
  const id = useId();
  const breath = useEndless(breathe, { rest: 0.5 });
  // One value drives both: at 0 the glow is at 0.45 opacity and 0.9 of its size, at 1 fully opaque
  // and 1.12, and halfway 0.725 and 1.01.
  const breathing = useAnimatedStyle(() => ({
    opacity: interpolate(breath.get(), [0, 1], [0.45, 1]),
    transform: [{ scale: interpolate(breath.get(), [0, 1], [0.9, 1.12]) }],
  }));
  // `top` places the upper edge, so pulling it up by half the size centres the glow on that point:
  // 340 gives -170. The two-unit view box lets a radius of 1 fill the frame at either size.
  return (
    <Animated.View style={[styles.glow, { width: size, height: size, marginTop: -size / 2 }, breathing]}>
      <Svg width={size} height={size} viewBox="0 0 2 2">
        <RadialGradient id={id}>
          <Stop offset={0} stopColor={C.acc} stopOpacity={tone(0.34, 0.2)} />
          <Stop offset={0.45} stopColor={C.acc} stopOpacity={tone(0.12, 0.08)} />
          <Stop offset={1} stopColor={C.acc} stopOpacity={0} />
        </RadialGradient>

        <Circle cx={1} cy={1} r={1} fill={`url(#${id})`} />
      </Svg>
    </Animated.View>
  );
}

/**
 * The glow is positioned absolutely and takes no room in the layout, and without pointer events it
 * does not catch touches meant for what it overlaps.
 */
const styles = StyleSheet.create({
  place: { alignItems: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  glow: { position: 'absolute', top: '42%', pointerEvents: 'none' },
  name: {
    marginTop: 12,
    fontFamily: 'BlackOpsOne_400Regular',
    fontSize: 30,
    lineHeight: 36,
    letterSpacing: 1,
    color: C.text,
  },
  smallName: { marginTop: 0, fontSize: 22, lineHeight: 28 },
  line: {
    marginTop: 6,
    fontSize: 11,
    lineHeight: 16,
    fontWeight: '700',
    letterSpacing: 1.1,
    textAlign: 'center',
    color: C.mu,
  },
});
