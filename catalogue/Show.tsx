/*
 * Draws a caption over a box of sample views. The caller's `style` comes after the box's own, so a
 * section can put its samples in a row or change the gap without touching the caption.
 */
import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { C, T } from '@/ui/theme';

type ShowProps = { name: string; children: ReactNode; style?: StyleProp<ViewStyle> };

/** Views under the name by which screens import them. */
export const Show = ({ name, children, style }: ShowProps) => (
  <View style={styles.group}>
    <Text style={styles.name}>{name}</Text>
    <View style={[styles.views, style]}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  group: { gap: T.space.sm },
  name: { ...T.text.caption, color: C.mu2 },
  views: { gap: T.space.sm },
});
