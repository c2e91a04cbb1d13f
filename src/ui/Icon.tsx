import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, type TextStyle } from 'react-native';

import { ExtraIcon, type ExtraIconName } from './icons/ExtraIcon';
import { C } from './theme';

type CommonName = keyof typeof Ionicons.glyphMap;
/** A name that neither font has does not compile. */
export type IconName = CommonName | ExtraIconName;

/** For the root layout, which loads them before the first drawing: until then icons have no width. */
export const iconFont = { ...Ionicons.font, ...ExtraIcon.font };

type IconProps = {
  name: IconName;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  /** Only for an icon that says what no text beside it says: the others are hidden from screen readers. */
  label?: string;
};

const isCommon = (name: IconName): name is CommonName => Object.hasOwn(Ionicons.glyphMap, name);

export function Icon({ name, size = 20, color = C.text, style, label }: IconProps) {
  const spoken = label ? ({ role: 'img', 'aria-label': label } as const) : { 'aria-hidden': true };
  const look = { size, color, style, ...spoken };
  return isCommon(name) ? <Ionicons name={name} {...look} /> : <ExtraIcon name={name} {...look} />;
}
