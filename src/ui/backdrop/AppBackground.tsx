import { memo, useId } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import Svg, { RadialGradient, Rect, Stop } from 'react-native-svg';

import { C } from '../theme';

const COLD = '#4678c8';

/** The quiet light behind the tabs and most screens: a vignette, a warm glow above, a cold one below. */
export const AppBackground = memo(function AppBackground() {
  const { width, height } = useWindowDimensions();
  // In a browser gradient names belong to the whole page: a shared name goes when its first owner unmounts.
  const id = useId();
  const window = { width, height };
  return (
    <Svg {...window} style={[StyleSheet.absoluteFill, styles.untouched]}>
      <RadialGradient
        id={`${id}v`}
        gradientUnits="userSpaceOnUse"
        cx={0.5 * width}
        cy={0.34 * height}
        r={0.72 * height}
      >
        <Stop offset={0} stopColor={C.bgVigHi} />
        <Stop offset={0.72} stopColor={C.bg} />
        <Stop offset={1} stopColor={C.bgVigLo} />
      </RadialGradient>
      <RadialGradient
        id={`${id}w`}
        gradientUnits="userSpaceOnUse"
        cx={0.15 * width}
        cy={0.1 * height}
        r={width}
      >
        <Stop offset={0} stopColor={C.acc} stopOpacity={0.15} />
        <Stop offset={0.6} stopColor={C.acc} stopOpacity={0} />
      </RadialGradient>
      <RadialGradient
        id={`${id}c`}
        gradientUnits="userSpaceOnUse"
        cx={0.92 * width}
        cy={0.84 * height}
        r={width}
      >
        <Stop offset={0} stopColor={COLD} stopOpacity={0.11} />
        <Stop offset={0.6} stopColor={COLD} stopOpacity={0} />
      </RadialGradient>
      <Rect {...window} fill={C.bg} />
      <Rect {...window} fill={`url(#${id}v)`} />
      <Rect {...window} fill={`url(#${id}w)`} />
      <Rect {...window} fill={`url(#${id}c)`} />
    </Svg>
  );
});

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
