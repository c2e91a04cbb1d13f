import { use } from 'react';
import { Text, type TextProps, type TextStyle } from 'react-native';

import { InRow } from '@/platform/screen/inRow';

import { C, T } from './theme';

type TxtProps = TextProps & {
  kind?: Exclude<keyof typeof T.text, 'num'>;
  color?: string;
  weight?: TextStyle['fontWeight'];
  center?: boolean;
  /** Takes the room that is left in a row. */
  grow?: boolean;
  /** Cut off after so many lines. */
  lines?: number;
  /** On a phone a plain `Text` drops it. */
  'aria-live'?: 'polite' | 'assertive';
};

/** A text in one of the theme's styles. */
export const Txt = ({
  kind = 'body',
  color = kind === 'note' ? C.mu2 : C.text,
  weight,
  center,
  grow,
  lines,
  'aria-live': live,
  style,
  ...text
}: TxtProps) => (
  <Text
    numberOfLines={lines}
    accessibilityLiveRegion={live}
    {...text}
    style={[
      T.text[kind],
      { color, flexShrink: use(InRow) ? 1 : undefined },
      weight ? { fontWeight: weight } : null,
      center && { textAlign: 'center' },
      grow && { flex: 1 },
      style,
    ]}
  />
);
