import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Line, LinearGradient, Rect, Stop } from 'react-native-svg';

import { C, tone } from '@/ui/theme';

// Stripes and a corner of a chequered flag: what a race looks like without a picture.

const SQUARE = 14;

const chequers = (x: number, color: string) =>
  Array.from({ length: 3 * 4 }, (_, i) => [Math.floor(i / 4), i % 4] as const)
    .filter(([row, column]) => (row + column) % 2 === 0)
    .map(([row, column]) => (
      <Rect
        key={`${row} ${column}`}
        x={x + column * SQUARE}
        y={(row + 1) * SQUARE}
        width={SQUARE}
        height={SQUARE}
        fill={color}
      />
    ));

/** Fills the view that it stands in. */
export const CoverPattern = () => (
  <View aria-hidden style={[StyleSheet.absoluteFill, styles.faint]}>
    <Svg width="100%" height="100%" viewBox="0 0 360 260" preserveAspectRatio="xMaxYMin slice">
      {Array.from({ length: 7 }, (_, i) => (
        <Line key={i} x1={40 + 64 * i} y1={-10} x2={-60 + 64 * i} y2={270} stroke="#fff" strokeWidth={26} />
      ))}
      {chequers(300, '#fff')}
    </Svg>
  </View>
);

const INK = tone('#ffffff', C.text);

/** In the upper right corner of the rider's card, fading away from it. */
export function RaceRegPattern() {
  // Pages of two races may lie above each other, and a browser looks ids up in all of them.
  const id = useId().replace(/\W/g, '');
  const fading = `url(#${id})`;
  return (
    <View aria-hidden style={[styles.corner, styles.faint]}>
      <Svg width={260} height={142}>
        <LinearGradient id={id} gradientUnits="userSpaceOnUse" x1={200} y1={0} x2={150} y2={130}>
          <Stop offset={0} stopColor={INK} stopOpacity={1} />
          <Stop offset={1} stopColor={INK} stopOpacity={0} />
        </LinearGradient>
        {[26, 16, 8].map((width, i) => (
          <Line
            key={i}
            x1={170 - 38 * i}
            y1={-10}
            x2={110 - 38 * i}
            y2={152}
            stroke={fading}
            strokeWidth={width}
          />
        ))}
        {chequers(194, fading)}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  faint: { opacity: 0.07, pointerEvents: 'none' },
  corner: { position: 'absolute', top: 0, right: 0 },
});
