import { memo, useId } from 'react';
import Svg, { LinearGradient, Rect, Stop } from 'react-native-svg';

import { C } from '@/ui/theme';

import { type CardSize, overCard } from './cardSize';

type CardGlowProps = CardSize & { color?: string; radius?: number };

/** A section's faint sheen, and the tint of its upper right corner. */
export const CardGlow = memo(function CardGlow({ w, h, color = C.acc, radius = 16 }: CardGlowProps) {
  const id = useId(); // cards side by side must not share a gradient
  if (!w || !h) return null;
  return (
    <Svg width={w} height={h} style={overCard}>
      <LinearGradient id={`${id}sheen`} gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={w} y2={h}>
        <Stop offset={0} stopColor="#fff" stopOpacity={0.05} />
        <Stop offset={0.45} stopColor="#fff" stopOpacity={0.012} />
        <Stop offset={1} stopColor="#fff" stopOpacity={0} />
      </LinearGradient>
      <LinearGradient id={`${id}tint`} gradientUnits="userSpaceOnUse" x1={w} y1={0} x2={0} y2={h}>
        <Stop offset={0} stopColor={color} stopOpacity={0.17} />
        <Stop offset={0.35} stopColor={color} stopOpacity={0.05} />
        <Stop offset={0.78} stopColor={color} stopOpacity={0} />
      </LinearGradient>
      <Rect width={w} height={h} rx={radius} fill={`url(#${id}sheen)`} />
      <Rect width={w} height={h} rx={radius} fill={`url(#${id}tint)`} />
    </Svg>
  );
});
