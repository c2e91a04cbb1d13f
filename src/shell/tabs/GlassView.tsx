import { type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { canBlur } from '@/platform/screen/blur';

type GlassViewProps = {
  /** How strongly the glass blurs, 0 to 100. */
  intensity?: number;
  tint?: 'dark' | 'light';
  style?: StyleProp<ViewStyle>;
  pointerEvents?: ViewStyle['pointerEvents'];
  children?: ReactNode;
};

const TINTS = { dark: '25,25,25', light: '249,249,249' };
/** Unblurred, a text behind the glass reads as well as the one on it: a denser glass hides it. */
const UNBLURRED = 0.72;

export function GlassView({ intensity = 36, tint = 'dark', style, pointerEvents, children }: GlassViewProps) {
  const density = canBlur ? (intensity / 100) * 0.75 : UNBLURRED;
  const glass = {
    backgroundColor: `rgba(${TINTS[tint]},${density})`,
    ...(canBlur && { backdropFilter: `saturate(180%) blur(${intensity / 5}px)` }),
  } as ViewStyle;
  return <View style={[glass, pointerEvents && { pointerEvents }, style]}>{children}</View>;
}
