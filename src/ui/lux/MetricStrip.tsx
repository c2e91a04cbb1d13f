/*
 * Lays out figures in equal columns, each with its value above its label and a thin line between
 * neighbours.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { C, ink, T } from '../theme';

/** `tone` is a colour here, not a name. */
export type Metric = { label: string; value: string | number; tone?: string };

/**
 * Labels have to differ within a strip, because they serve as React keys. `caps` changes only how
 * labels are drawn, not their text.
 */
type MetricStripProps = { items: readonly Metric[]; caps?: boolean; style?: StyleProp<ViewStyle> };

/** Figures side by side. */
export function MetricStrip({ items, caps, style }: MetricStripProps) {
  // The line is the left border of a cell and the first cell goes without, so three figures get
  // two lines.
  return (
    <View style={[styles.strip, style]}>
      {items.map(({ label, value, tone = C.text }, place) => (
        <View key={label} style={[styles.cell, place > 0 && styles.divided]}>
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={[styles.value, { color: tone }]}>
            {value}
          </Text>
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={[styles.label, caps && styles.caps]}>
            {label}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * `flex: 1` gives the cells the same width however long their texts are; what does not fit is cut
 * to one line.
 */
const styles = StyleSheet.create({
  strip: { flexDirection: 'row', alignItems: 'center' },
  cell: { flex: 1, alignItems: 'center', paddingVertical: 2 },
  divided: { borderLeftWidth: 1, borderLeftColor: ink(0.07) },
  caps: { textTransform: 'uppercase' },
  value: { ...T.text.h1, fontWeight: '900' },
  label: { ...T.text.micro, fontWeight: '600', color: C.mu2, marginTop: 3, letterSpacing: 0.3 },
});
