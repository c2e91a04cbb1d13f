import { type StyleProp, View, type ViewStyle } from 'react-native';

import { C, ink } from './theme';

type BarProps = {
  /** From 0 to 1. What lies beyond is cut off. */
  share: number;
  /** What is measured, for a screen reader. */
  label: string;
  color?: string;
  height?: number;
  /** The width of the fill, in pixels, that even nothing has. */
  least?: number;
  style?: StyleProp<ViewStyle>;
};

export function Bar({ share, label, color = C.acc, height = 6, least, style }: BarProps) {
  const percent = Math.round(Math.min(1, Math.max(0, share || 0)) * 100);
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuenow={percent}
      aria-valuemin={0}
      aria-valuemax={100}
      style={[{ height, borderRadius: height, overflow: 'hidden', backgroundColor: ink(0.1) }, style]}
    >
      <View
        style={{
          width: `${percent}%`,
          minWidth: least,
          height,
          borderRadius: height,
          backgroundColor: color,
        }}
      />
    </View>
  );
}
