/*
 * Draws the ridden track as SVG, scaled to the width that layout reports. The first render has no
 * width yet and shows an empty box; `onLayout` then sets it, and `drawTrack` supplies the paths
 * and end points.
 */
import { memo, useState } from 'react';
import { View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

import { type TrackPoint } from '@/recording';
import { C } from '@/ui/theme';

import { drawTrack } from './summary';

const HEIGHT = 168;
const LINE = { fill: 'none', strokeLinejoin: 'round', strokeLinecap: 'round' } as const;

type RouteDrawingProps = { art: readonly TrackPoint[]; background: string };

/** The way that was ridden, without a map: it has to be there without a network. */
export const RouteDrawing = memo(function RouteDrawing({ art, background }: RouteDrawingProps) {
  // Zero means not measured yet. The box has its full height from the start, so the content below
  // does not shift when the drawing appears.
  const [width, setWidth] = useState(0);
  const drawing = width > 0 ? drawTrack(art, width, HEIGHT) : null;
  // Later shapes cover earlier ones: glow, line, dashes, start, end. On a round trip the end dot
  // therefore lies over the start dot.
  return (
    <View
      style={{ height: HEIGHT }}
      onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}
    >
      {drawing ? (
        <Svg width={width} height={HEIGHT} aria-hidden>
          <Path d={drawing.path} stroke="rgba(232,80,26,0.25)" strokeWidth={9} {...LINE} />
          <Path d={drawing.path} stroke={C.acc} strokeWidth={3.5} {...LINE} />
          <Path d={drawing.lost} stroke={C.mu2} strokeWidth={2} strokeDasharray="2 5" {...LINE} />
          <Dot at={drawing.start} r={6} fill="#14b8a6" stroke={background} strokeWidth={2.5} />
          <Dot at={drawing.end} r={7} fill={C.text} stroke={C.acc} strokeWidth={3} />
        </Svg>
      ) : null}
    </View>
  );
});

type DotProps = { at: [number, number]; r: number; fill: string; stroke: string; strokeWidth: number };
const Dot = ({ at: [cx, cy], ...look }: DotProps) => <Circle cx={cx} cy={cy} {...look} />;
