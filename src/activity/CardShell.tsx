import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Grad } from '@/ui/backdrop/Grad';
import { C, ink, tone } from '@/ui/theme';

const WHITE = '255,255,255';
const RADIUS = 22;

type CardShellProps = { style?: StyleProp<ViewStyle>; inner?: StyleProp<ViewStyle>; children: ReactNode };

/** The frame of an outing's figures and of its film. Two views, as one that clips has no shadow. */
export const CardShell = ({ style, inner, children }: CardShellProps) => (
  <View style={[styles.frame, style]}>
    <View style={[styles.surface, inner]}>
      <Grad rgb={WHITE} alpha={0.055} curve={1.5} style={styles.sheen} />
      <Grad rgb={WHITE} alpha={0.16} dir="h" symmetric style={styles.highlight} />
      {children}
    </View>
  </View>
);

const styles = StyleSheet.create({
  frame: { borderRadius: RADIUS, boxShadow: `0 6px 16px rgba(0,0,0,${tone(0.35, 0.08)})` },
  surface: {
    padding: 14,
    borderRadius: RADIUS,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: ink(0.11),
    backgroundColor: C.bg2,
    overflow: 'hidden',
  },
  sheen: { position: 'absolute', top: 0, left: 0, right: 0, height: 96 },
  highlight: { position: 'absolute', top: 0, left: 14, right: 14, height: 1 },
});
