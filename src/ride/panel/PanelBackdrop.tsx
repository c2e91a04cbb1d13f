import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { Grad } from '@/ui/backdrop/Grad';
import { C, T, tone } from '@/ui/theme';

const RADIUS = 28;
/** What a drag upwards uncovers below the panel. */
const BELOW = 120;
const COLORS = tone(
  ['rgba(28,31,38,0.97)', 'rgba(12,13,17,0.99)'] as const,
  ['rgba(255,255,255,0.98)', 'rgba(244,242,238,0.99)'] as const,
);

/** Nearly opaque: in the sun a map that shines through makes figures unreadable. */
export const PanelBackdrop = memo(function PanelBackdrop({ upright }: { upright: boolean }) {
  return <LinearGradient colors={COLORS} style={[styles.panel, upright ? styles.below : styles.aside]} />;
});

/** Darkens the map towards the panel. */
export const PanelScrim = memo(function PanelScrim() {
  return <Grad from="bottom" rgb={T.color.canvasRgb} alpha={0.85} style={styles.scrim} />;
});

const styles = StyleSheet.create({
  panel: { ...StyleSheet.absoluteFill, borderWidth: 1, borderColor: C.brd2, pointerEvents: 'none' },
  below: { bottom: -BELOW, borderTopLeftRadius: RADIUS, borderTopRightRadius: RADIUS },
  aside: { borderTopLeftRadius: RADIUS, borderBottomLeftRadius: RADIUS },
  scrim: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 420 },
});
