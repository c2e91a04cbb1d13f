import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedProps } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';

import { Column } from '../layout';

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

type RingProps = {
  size: number;
  stroke: number;
  radius?: number;
  color: string;
  track: string;
  /** The share of the circle that is drawn, 0 to 1, clockwise from the top. */
  progress: SharedValue<number>;
  children?: ReactNode;
};

/** A ring that fills or empties on the display thread, with its children in the middle. */
export function Ring({
  size,
  stroke,
  radius = (size - stroke) / 2,
  color,
  track,
  progress,
  children,
}: RingProps) {
  const length = 2 * Math.PI * radius;
  const arc = useAnimatedProps(() => {
    const share = Math.min(1, Math.max(0, progress.get()));
    // Round caps draw a dot even for an arc of no length.
    return { strokeDashoffset: length * (1 - share), strokeOpacity: share > 0 ? 1 : 0 };
  });
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth: stroke, fill: 'none' };
  return (
    <Column gap={0} style={[styles.middle, { width: size, height: size }]}>
      <Svg width={size} height={size} style={[StyleSheet.absoluteFill, styles.turned]} pointerEvents="none">
        <Circle {...circle} stroke={track} />
        <AnimatedCircle
          {...circle}
          stroke={color}
          strokeLinecap="round"
          strokeDasharray={[length, length]}
          animatedProps={arc}
        />
      </Svg>
      {children}
    </Column>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center' },
  // An arc begins at the right of its circle: a quarter turn back brings its start to the top.
  turned: { transform: [{ rotate: '-90deg' }] },
});
