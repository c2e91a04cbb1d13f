import { useEffect } from 'react';
import { Text, type TextProps } from 'react-native';

import { loadNarrowFace, useNarrowFace } from './face';
import { C } from '../theme';

type HeadlineProps = TextProps & { size: number; color?: string; caps?: boolean; lines?: number };

/** A title or a large figure in the narrow face. */
export function Headline({ size, color = C.text, caps, lines, style, ...text }: HeadlineProps) {
  const face = useNarrowFace();
  useEffect(loadNarrowFace, []);
  return (
    <Text
      numberOfLines={lines}
      maxFontSizeMultiplier={1.3}
      {...text}
      style={[
        face,
        // The face is tall: with less room Android cuts the caps of Й and Ё off.
        { fontSize: size, lineHeight: Math.round(size * 1.3), color, flexShrink: 1 },
        caps && { textTransform: 'uppercase', letterSpacing: size < 16 ? 1 : 0.3 },
        style,
      ]}
    />
  );
}
