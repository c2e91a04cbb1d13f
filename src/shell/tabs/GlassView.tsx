import { type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

type GlassViewProps = {
  /** How strongly the glass blurs, 0 to 100. */
  intensity?: number;
  tint?: 'dark' | 'light';
  style?: StyleProp<ViewStyle>;
  pointerEvents?: ViewStyle['pointerEvents'];
  children?: ReactNode;
};

const TINTS = { dark: '25,25,25', light: '249,249,249' };

/** Blurs what lies behind it in a browser. The phone does not know this style: there the tint alone dims it. */
export function GlassView({ intensity = 36, tint = 'dark', style, pointerEvents, children }: GlassViewProps) {
  const glass = {
    backgroundColor: `rgba(${TINTS[tint]},${(intensity / 100) * 0.75})`,
    backdropFilter: `saturate(180%) blur(${intensity / 5}px)`,
  } as ViewStyle;
  return <View style={[glass, pointerEvents && { pointerEvents }, style]}>{children}</View>;
}
