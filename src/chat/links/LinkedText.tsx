/*
 * Turns the pieces from `linkParts` into a mixed array: nested `Text` elements for links, bare
 * strings for the rest. Bare strings are why a parent `Text` is required. The index can be the key
 * because the pieces keep their order and hold no state.
 */
import { type StyleProp, Text, type TextStyle } from 'react-native';

import { openExternal } from '@/ui/openExternal';

import { linkParts } from './links';

type LinkedTextProps = { text: string; linkStyle: StyleProp<TextStyle>; onLongPress?: () => void };

/** A text with its links to press. It stands inside a `Text`. */
export const LinkedText = ({ text, linkStyle, onLongPress }: LinkedTextProps) =>
  linkParts(text).map(({ t, url }, place) =>
    url ? (
      <Text
        key={place}
        role="link"
        style={linkStyle}
        onPress={() => openExternal(url)}
        onLongPress={onLongPress}
      >
        {t}
      </Text>
    ) : (
      t
    ),
  );
