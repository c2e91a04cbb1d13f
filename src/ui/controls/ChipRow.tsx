/*
 * Draws a sideways row of chips of which at most one is chosen. The choice belongs to the caller:
 * a press reports the chip's key through `onChange`, and the look changes once `value` comes back
 * with it. `useChosenInSight` is given that same value and supplies the scroll view's ref and a
 * layout handler for each chip.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { PressScale } from '../lux';
import { C, T, tone } from '../theme';
import { useChosenInSight } from './chosenInSight';

export type RowChip<K extends string = string> = {
  /**
   * Must be unique in the row: it identifies the chip for React and is compared with `value`.
   */
  key: K;
  label: string;
  /**
   * Left out, no number is drawn; 0 is drawn as a number.
   */
  count?: number;
  /** A colour that calls for a look, while the chip is not chosen. */
  dot?: string;
  /**
   * Replaces the default, which is the label, followed by the count if there is one: "label, 3".
   */
  spoken?: string;
};

type ChipRowProps<K extends string> = {
  items: readonly RowChip<K>[];
  /** null while none is chosen. */
  value: K | null;
  /**
   * Also called when the chosen chip is pressed again.
   */
  onChange: (key: K) => void;
  /** Before the first chip and after the last, for a row that reaches the screen's edges. */
  inset?: number;
  /**
   * Ground and border of the chosen chip, in place of the theme's accent.
   */
  accent?: string;
};

/** One choice in a row that scrolls sideways: filters, vehicles, modes. */
export function ChipRow<K extends string>({ items, value, onChange, inset = 16, accent }: ChipRowProps<K>) {
  const [ref, onLayoutOf] = useChosenInSight(value);
  const ground = accent ?? C.acc;
  const onGround = { color: accent ? tone(C.onAcc, '#ffffff') : C.onAcc };
  return (
    <ScrollView
      ref={ref}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.scroller}
      contentContainerStyle={[styles.row, { paddingHorizontal: inset }]}
    >
      {items.map(({ key, label, count, dot, spoken }) => {
        const selected = key === value;
        return (
          <View key={key} onLayout={onLayoutOf(key)}>
            <PressScale
              scale={0.96}
              hitSlop={4}
              onPress={() => onChange(key)}
              accessibilityRole="button"
              accessibilityLabel={spoken ?? (count === undefined ? label : `${label}, ${count}`)}
              aria-selected={selected}
            >
              <View style={[styles.chip, selected && { backgroundColor: ground, borderColor: ground }]}>
                {dot && !selected ? <View style={[styles.dot, { backgroundColor: dot }]} /> : null}
                <Text
                  numberOfLines={1}
                  maxFontSizeMultiplier={1.4}
                  style={[styles.label, selected && onGround]}
                >
                  {label}
                </Text>
                {count === undefined ? null : (
                  <Text maxFontSizeMultiplier={1.4} style={[styles.count, selected && onGround]}>
                    {count}
                  </Text>
                )}
              </View>
            </PressScale>
          </View>
        );
      })}
    </ScrollView>
  );
}

/**
 * A horizontal scroll view would otherwise grow to fill a column, hence the zeros in `scroller`.
 * In a chip at its full width of 220 the label shrinks and is cut off, while the count stays
 * whole.
 */
const styles = StyleSheet.create({
  scroller: { flexGrow: 0, flexShrink: 0 },
  row: { flexDirection: 'row', gap: 8 },
  chip: {
    height: 36,
    maxWidth: 220,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  dot: { width: 7, height: 7, borderRadius: 4 },
  label: { ...T.text.bodySm, fontWeight: '700', color: C.mu, flexShrink: 1 },
  count: { ...T.text.caption, ...T.text.num, color: C.mu2 },
});
