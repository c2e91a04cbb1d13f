/*
 * Looks up the drawing for an event's type and paints it in a corner of the container, fading out
 * through a mask. `PATTERNS` holds the size, corner, fade and shapes for a type. `TypePattern`
 * picks one and makes an id, `FadeDefs` defines a gradient and a mask under that id, and the group
 * of shapes refers to the mask by it, so the spellings must agree. A type without a pattern draws
 * nothing.
 */
import { type ComponentType, type ReactNode, useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import Svg, { Circle, Defs, G, LinearGradient, Mask, Path, Rect, Stop } from 'react-native-svg';

import { own } from '@/core/ownKey';
import { C, tone } from '@/ui/theme';

/** In fractions of the canvas: from where the drawing is strongest to where it is gone. */
type Fade = [x1: number, y1: number, x2: number, y2: number];
/**
 * The shapes and the size share one unit, as the canvas has no `viewBox`: a drawing for 150 by 82
 * is not rescaled if `width` changes. Negative offsets in `corner` push part of the canvas outside
 * the container.
 */
type Pattern = { width: number; height: number; corner: ViewStyle; fade: Fade; drawing: ReactNode };

const INK = tone('#ffffff', C.text);
/**
 * The group around a drawing fills its shapes with INK. `fill: 'none'` undoes that for lines;
 * without it a curve would be filled between its ends.
 */
const LINE = { fill: 'none', stroke: INK };

/**
 * Shapes may run over the canvas and are cut at its edge, as the outer ring of TRAINING is: radius
 * 74 around a centre at 65. Its rings grow thinner outwards, 3, 2.5, 2 and 1.5. The race's six
 * squares of 9 by 9 stand in three rows, each shifted by 9 from the one before, which makes the
 * chequers.
 */
const PATTERNS: Record<string, Pattern> = {
  RACE: {
    width: 150,
    height: 82,
    corner: { top: 0, right: 0 },
    fade: [1, 0, 0.15, 1],
    drawing: (
      <>
        <Path {...LINE} strokeWidth={28} d="M30 -5L-50 90" />
        <Path {...LINE} strokeWidth={18} d="M80 -5L0 90" />
        <Path {...LINE} strokeWidth={10} d="M125 -5L55 90" />
        <Path
          d={['108 0', '126 0', '117 9', '135 9', '108 18', '126 18'].map((at) => `M${at}h9v9h-9Z`).join('')}
        />
      </>
    ),
  },
  FRIENDLY: {
    width: 160,
    height: 82,
    corner: { top: 0, right: 0 },
    fade: [1, 0, 0.15, 1],
    drawing: (
      <>
        <Path
          {...LINE}
          strokeWidth={5}
          strokeLinecap="round"
          d="M160 25C135 25 130 52 105 52S80 18 55 18S25 48 0 48"
        />
        <Path
          {...LINE}
          strokeWidth={3}
          strokeLinecap="round"
          d="M160 45C135 45 130 68 105 68S80 38 55 38S25 62 0 62"
        />
        <Path d="M146 6l8 16h-16ZM144 22h4v7h-4ZM127 14l7 14h-14ZM125.5 28h3v6h-3ZM154 20l6 12h-12Z" />
      </>
    ),
  },
  TOUR: {
    width: 180,
    height: 82,
    corner: { bottom: 0, right: 0 },
    fade: [0.5, 1, 0.5, 0],
    drawing: (
      <>
        <Path d="M0 82L28 48L48 60L82 22L112 52L145 8L180 34V82Z" />
        <Path opacity={0.4} d="M0 82L40 58L65 66L98 44L130 62L162 36L180 52V82Z" />
      </>
    ),
  },
  TRAINING: {
    width: 130,
    height: 130,
    corner: { top: -30, right: -30 },
    fade: [1, 0, 0.25, 1],
    drawing: (
      <>
        {[20, 38, 56, 74].map((r, i) => (
          <Circle key={r} {...LINE} cx={65} cy={65} r={r} strokeWidth={3 - i / 2} />
        ))}
        <Circle cx={65} cy={65} r={8} />
      </>
    ),
  },
};

// The package's types for the browser forget that it has children.
const Definitions = Defs as ComponentType<{ children?: ReactNode }>;

/**
 * White lets the drawing through in proportion to its opacity: at the default 0.08 of the
 * container, the strongest point shows at 0.85 × 0.08, about 0.07. `userSpaceOnUse` makes the
 * mask's size count in canvas units; by default it would be read as multiples of the drawing's own
 * bounds. The gradient keeps the default, so its fractions refer to the rectangle.
 */
const FadeDefs = ({
  id,
  pattern: {
    width,
    height,
    fade: [x1, y1, x2, y2],
  },
}: {
  id: string;
  pattern: Pattern;
}) => (
  <Definitions>
    <LinearGradient id={`fade-${id}`} x1={x1} y1={y1} x2={x2} y2={y2}>
      <Stop offset={0} stopColor="#ffffff" stopOpacity={0.85} />
      <Stop offset={0.55} stopColor="#ffffff" stopOpacity={0.4} />
      <Stop offset={1} stopColor="#ffffff" stopOpacity={0} />
    </LinearGradient>
    <Mask id={`mask-${id}`} maskUnits="userSpaceOnUse" x={0} y={0} width={width} height={height}>
      <Rect width={width} height={height} fill={`url(#fade-${id})`} />
    </Mask>
  </Definitions>
);

/**
 * `idSuffix` replaces the generated part of the id, so a caller who gives it must keep it
 * different for two drawings of the same type.
 */
type TypePatternProps = { type?: string | null; opacity?: number; idSuffix?: string };

/** A faint drawing in a corner of its container, by which an event's type is known before it is read. */
export function TypePattern({ type, opacity = 0.08, idSuffix }: TypePatternProps) {
  // In a browser all drawings share one space of names, and a mask on a hidden screen masks nothing.
  const unique = useId().replace(/\W/g, '');
  // The early return stands below `useId`, as hooks have to run in the same order in every render.
  const pattern = own(PATTERNS, type);
  if (!pattern) return null;
  const id = `${type}-${idSuffix ?? unique}`;
  return (
    <View aria-hidden style={[pattern.corner, { position: 'absolute', opacity, pointerEvents: 'none' }]}>
      <Svg width={pattern.width} height={pattern.height}>
        <FadeDefs id={id} pattern={pattern} />
        <G fill={INK} mask={`url(#mask-${id})`}>
          {pattern.drawing}
        </G>
      </Svg>
    </View>
  );
}
