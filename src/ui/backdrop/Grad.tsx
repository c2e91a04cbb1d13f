/*
 * Draws a linear gradient whose colours and locations `scrimStops` works out from the props left
 * after `dir`, `style` and `children`.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode } from 'react';
import { type StyleProp, type ViewStyle } from 'react-native';

import { type Scrim, scrimStops } from './scrim';

/**
 * Fractions of the box: `v` runs from top to bottom, `h` from left to right.
 */
const AXES = {
  v: { start: { x: 0.5, y: 0 }, end: { x: 0.5, y: 1 } },
  h: { start: { x: 0, y: 0.5 }, end: { x: 1, y: 0.5 } },
};

type GradProps = Scrim & { dir?: keyof typeof AXES; style?: StyleProp<ViewStyle>; children?: ReactNode };

/** A scrim over a picture, a bar or a card. Takes no touches. */
export function Grad({ dir = 'v', style, children, ...scrim }: GradProps) {
  return (
    <LinearGradient {...AXES[dir]} {...scrimStops(scrim)} style={[{ pointerEvents: 'none' }, style]}>
      {children}
    </LinearGradient>
  );
}
