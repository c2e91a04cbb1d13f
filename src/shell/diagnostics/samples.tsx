import { LinearGradient } from 'expo-linear-gradient';
import { Component, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import Animated, { useAnimatedStyle, withRepeat, withTiming } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';

import { useEndless } from '@/ui/motion/endless';
import { C, T } from '@/ui/theme';

/** Shows its name instead of a sample that cannot be drawn. */
export class Sample extends Component<{ name: string; children: ReactNode }, { failed: boolean }> {
  state = { failed: false };
  static getDerivedStateFromError = () => ({ failed: true });

  render() {
    const { name, children } = this.props;
    return this.state.failed ? (
      <Text style={[T.text.caption, { color: C.red }]}>{name}: сбой</Text>
    ) : (
      children
    );
  }
}

export const Canvas = () => (
  <Svg width={60} height={40}>
    <Circle cx={30} cy={20} r={16} fill={C.gold} />
  </Svg>
);

export const GradientBar = () => (
  <LinearGradient colors={[C.acc, C.gold]} start={{ x: 0, y: 0 }} end={{ x: 1, y: 0 }} style={styles.bar} />
);

const beatFast = () => withRepeat(withTiming(1, { duration: 700 }), -1, true);

export function PulsingDot() {
  const pulse = useEndless(beatFast);
  const beat = useAnimatedStyle(() => ({
    opacity: 0.3 + 0.7 * pulse.get(),
    transform: [{ scale: 0.8 + 0.3 * pulse.get() }],
  }));
  return <Animated.View style={[styles.dot, beat]} />;
}

const styles = StyleSheet.create({
  bar: { width: 60, height: 24, borderRadius: 6 },
  dot: { width: 24, height: 24, borderRadius: 12, backgroundColor: C.grn },
});
