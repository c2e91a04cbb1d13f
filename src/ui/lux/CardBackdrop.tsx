/*
 * Draws the decoration of a card as one SVG laid over the whole parent. The glow comes first, then
 * two slanted streaks, then the border, so the border lies on top. Shapes and gradients are worked
 * out in the card's own units from the measured width and height, and the layer lets touches
 * through.
 */
import { memo, useId } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Line, LinearGradient, RadialGradient, Rect, Stop } from 'react-native-svg';

import { type LuxTone, toneColor } from './tones';

type CardBackdropProps = { width: number; height: number; radius: number; tone: LuxTone; strong: boolean };

/** The drawn border, the glow in the corner and the sheen of a card. */
export const CardBackdrop = memo(function CardBackdrop({
  width: w,
  height: h,
  radius,
  tone,
  strong,
}: CardBackdropProps) {
  // In a browser gradient names belong to the whole page: a shared name goes when its first owner unmounts.
  const id = useId();
  // Comes after the hook, which has to run on every render. Until the card is measured both sides
  // are 0, and the sizes below would be negative.
  if (w <= 0 || h <= 0) return null;
  const color = toneColor(tone);
  // A stroke one unit wide straddles its path, so without the half-unit inset its outer half would
  // be cut off. A card 300 wide gets a path from 0.5 to 299.5.
  const edge = { x: 0.5, y: 0.5, width: w - 1, height: h - 1, rx: radius };
  return (
    <Svg width={w} height={h} style={[StyleSheet.absoluteFill, styles.untouched]}>
      <LinearGradient id={`${id}b`} gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={w} y2={h}>
        <Stop offset={0} stopColor={color} stopOpacity={strong ? 0.55 : 0.28} />
        <Stop offset={0.45} stopColor="#fff" stopOpacity={0.06} />
        <Stop offset={1} stopColor={color} stopOpacity={strong ? 0.4 : 0.16} />
      </LinearGradient>
      <RadialGradient id={`${id}g`} gradientUnits="userSpaceOnUse" cx={0.16 * w} cy={0} r={0.95 * w}>
        <Stop offset={0} stopColor={color} stopOpacity={strong ? 0.17 : 0.09} />
        <Stop offset={1} stopColor={color} stopOpacity={0} />
      </RadialGradient>
      <Rect {...edge} fill={`url(#${id}g)`} />
      {[0.62, 0.78].map((f) => (
        <Line
          key={f}
          x1={f * w + 34}
          y1={-10}
          x2={f * w - 30}
          y2={h + 10}
          stroke="#fff"
          strokeOpacity={0.025}
          strokeWidth={12}
        />
      ))}
      <Rect {...edge} fill="none" stroke={`url(#${id}b)`} strokeWidth={1} />
    </Svg>
  );
});

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
