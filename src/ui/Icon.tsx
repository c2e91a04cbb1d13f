import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, type TextStyle } from 'react-native';

import { C } from './theme';

/** A name that the font does not have does not compile. */
export type IconName = keyof typeof Ionicons.glyphMap;

/** For the root layout, which loads it before the first drawing: until then icons have no width. */
export const iconFont = Ionicons.font;

type IconProps = {
  name: IconName;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  /** Only for an icon that says what no text beside it says: the others are hidden from screen readers. */
  label?: string;
};

export function Icon({ name, size = 20, color = C.text, style, label }: IconProps) {
  return (
    <Ionicons
      name={name}
      size={size}
      color={color}
      style={style}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    />
  );
}
