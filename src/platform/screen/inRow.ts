import { createContext } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

/**
 * Whether what is drawn stands in a row. There a text may become narrower; in a column it would become lower than its
 * lines, which a browser never lets happen, and a phone does.
 */
export const InRow = createContext(false);

export const isRow = (style: StyleProp<ViewStyle>): boolean =>
  StyleSheet.flatten(style)?.flexDirection === 'row';
