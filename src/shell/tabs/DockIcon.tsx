/*
 * Draws a dock button's glyph as an SVG from a table of path strings. The caller's name picks an
 * entry, and the parts that entry has are painted in a fixed order: outline, open lines, dots, and
 * the accent detail last, so it lies on top. Being active changes only the stroke width and the
 * faint fill of the outline.
 */
import { memo } from 'react';
import Svg, { Path } from 'react-native-svg';

import { C } from '@/ui/theme';

import { type TabName } from './tabs';

/**
 * Two half-turn arcs, since a single arc that ends where it began draws nothing. circle(12, 7.4,
 * 4) starts at (8, 7.4), goes 8 to the right and 8 back.
 */
const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1 ${-2 * r} 0z`;
/**
 * x and y are the top left corner, and the corners have a radius of 1. With a side of 4 the
 * straight edges are 2 long, so a side must be above 2.
 */
const square = (x: number, y: number, side: number) =>
  `M${x + 1} ${y}h${side - 2}a1 1 0 0 1 1 1v${side - 2}a1 1 0 0 1-1 1h${2 - side}a1 1 0 0 1-1-1v${2 - side}a1 1 0 0 1 1-1z`;

type Glyph = {
  /** Closed outlines: the active glyph fills them faintly. */
  shape?: string;
  lines?: string;
  dots?: string;
  /** The one small detail in the accent colour. */
  solid: string;
};

/** Drawn in a box of 24 by 24. */
const GLYPHS: Record<TabName, Glyph> = {
  index: {
    shape:
      'M6.8 4.2h10.4a3.6 3.6 0 0 1 3.6 3.6v8.4a3.6 3.6 0 0 1-3.6 3.6H6.8a3.6 3.6 0 0 1-3.6-3.6V7.8a3.6 3.6 0 0 1 3.6-3.6z',
    lines: 'M3.6 16.6l4.9-5 4.6 4.4 2.4-2.2 5 3.8',
    solid: circle(16.1, 8.6, 1.7),
  },
  calendar: {
    shape: 'M6.9 4.9h10.2a3 3 0 0 1 3 3v9.4a3 3 0 0 1-3 3H6.9a3 3 0 0 1-3-3V7.9a3 3 0 0 1 3-3z',
    lines: 'M8.3 3v3.6M15.7 3v3.6M4.2 10h15.6',
    solid: square(13.2, 13.2, 4),
  },
  community: {
    shape: 'M6 3.8h7.9a3 3 0 0 1 3 3v4.9a3 3 0 0 1-3 3H9.6l-3.4 2.9v-2.9H6a3 3 0 0 1-3-3V6.8a3 3 0 0 1 3-3z',
    lines: 'M19.4 8.3a2.9 2.9 0 0 1 1.7 2.7v4.5a2.9 2.9 0 0 1-2.6 2.9v2.4l-3-2.4h-3.2',
    solid: circle(9.95, 9.25, 1.7),
  },
  map: {
    shape: 'M9.6 2.9a5.9 5.9 0 0 1 5.9 5.9c0 4.1-5.9 9.3-5.9 9.3S3.7 12.9 3.7 8.8a5.9 5.9 0 0 1 5.9-5.9z',
    dots: 'M9.8 20.9h.01M12.8 20.9h.01M15.7 20.3h.01',
    solid: circle(9.6, 8.8, 1.9) + square(17.6, 16.9, 3.6),
  },
  garage: {
    shape:
      'M14.9 3.4a5.2 5.2 0 0 0-5.4 7.1L3.7 16.3a2.4 2.4 0 0 0 0 3.4 2.4 2.4 0 0 0 3.4 0l5.8-5.8a5.2 5.2 0 0 0 7.1-5.4l-2.9 2.9-3.6-.9-.9-3.6z',
    solid: square(16.6, 16.6, 4),
  },
  activity: {
    lines: 'M3.6 20.3h16.8M4.2 16.2l4.6-5.4 3.8 3.1 4.6-6.2',
    solid: circle(18.5, 5.9, 1.9),
  },
  profile: {
    shape: circle(12, 7.4, 4) + 'M4.3 20.8c0-4.1 3.3-6.6 7.7-6.6s7.7 2.5 7.7 6.6z',
    solid: 'M12 15.2l.72 1.5 1.66.2-1.22 1.14.31 1.64-1.47-.8-1.47.8.31-1.64-1.22-1.14 1.66-.2z',
  },
};

type DockIconProps = { name: string; color: string; accent: string; active?: boolean; size?: number };

/** The dock's own line glyphs. An unknown name draws nothing. */
export const DockIcon = memo(function DockIcon({
  name,
  color,
  accent,
  active = false,
  size = 24,
}: DockIconProps) {
  // An own-property check, because a plain lookup would also find inherited names such as
  // "toString". The cast below relies on it.
  if (!Object.hasOwn(GLYPHS, name)) return null;
  const { shape, lines, dots, solid } = GLYPHS[name as TabName];
  const stroke = {
    stroke: color,
    strokeWidth: active ? 1.8 : 1.6,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
    fill: 'none',
  } as const;
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
      {shape ? <Path {...stroke} d={shape} {...(active && { fill: C.acc, fillOpacity: 0.16 })} /> : null}
      {lines ? <Path {...stroke} d={lines} /> : null}
      {dots ? <Path {...stroke} strokeWidth={1.9} d={dots} /> : null}
      <Path d={solid} fill={accent} />
    </Svg>
  );
});
