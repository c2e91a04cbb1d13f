import { type TextStyle } from 'react-native';

import { pillTextColor } from './lettering';

export const LETTERS = { fontSize: 30, fontWeight: '800', textAlign: 'center' } satisfies TextStyle;

export const glow = (color: string, radius: number, down = 0): TextStyle => ({
  textShadowColor: color,
  textShadowRadius: radius,
  textShadowOffset: { width: 0, height: down },
});

export const plainLook = (color: string): TextStyle => ({ color, ...glow('rgba(0,0,0,0.6)', 6) });

export const pillLook = (color: string, borderRadius: number): TextStyle => ({
  color: pillTextColor(color),
  backgroundColor: color,
  paddingHorizontal: 12,
  paddingVertical: 6,
  borderRadius,
});
