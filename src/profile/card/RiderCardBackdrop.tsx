import { memo, useId } from 'react';
import Svg, { Line, LinearGradient, RadialGradient, Rect, Stop } from 'react-native-svg';

import { C, T } from '@/ui/theme';

import { type CardSize, overCard } from './cardSize';

export const RIDER_CARD_RADIUS = 18;

const TONES = { steel: { bright: T.color.steelHi, deep: T.color.steelLo, glow: C.acc } };

type BackdropProps = CardSize & { tone?: keyof typeof TONES };

/** The ground of the profile's card and of the passport's. */
export const RiderCardBackdrop = memo(function RiderCardBackdrop({ w, h, tone = 'steel' }: BackdropProps) {
  const id = useId();
  if (!w || !h) return null;
  const { bright, deep, glow } = TONES[tone];
  const plate = { x: 0.75, y: 0.75, width: w - 1.5, height: h - 1.5, rx: RIDER_CARD_RADIUS };
  return (
    <Svg width={w} height={h} style={overCard}>
      <RadialGradient id={`${id}glow`} gradientUnits="userSpaceOnUse" cx={0.22 * w} cy={0} r={0.9 * w}>
        <Stop offset={0} stopColor={glow} stopOpacity={0.12} />
        <Stop offset={1} stopColor={glow} stopOpacity={0} />
      </RadialGradient>
      <LinearGradient id={`${id}edge`} gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={w} y2={h}>
        <Stop offset={0} stopColor={bright} stopOpacity={0.95} />
        <Stop offset={0.5} stopColor={deep} stopOpacity={0.55} />
        <Stop offset={1} stopColor={bright} stopOpacity={0.9} />
      </LinearGradient>
      <Rect {...plate} fill={C.bg2} />
      <Rect {...plate} fill={`url(#${id}glow)`} />
      {[0.55, 0.68, 0.81].map((f) => (
        <Line
          key={f}
          x1={f * w + 40}
          y1={-10}
          x2={f * w - 26}
          y2={h + 10}
          stroke="#fff"
          strokeOpacity={0.03}
          strokeWidth={10}
        />
      ))}
      <Rect {...plate} fill="none" stroke={`url(#${id}edge)`} strokeWidth={1.5} />
    </Svg>
  );
});
