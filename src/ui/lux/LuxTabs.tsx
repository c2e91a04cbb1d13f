/*
 * Draws a row of tabs from pairs of value and label and marks the one equal to the given value. It
 * holds no selection itself: a press goes to the caller, and the mark moves when a new value comes
 * back.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { C, T } from '../theme';
import { PressScale } from './PressScale';

type LuxTabsProps<V extends string> = {
  /**
   * Values have to be unique, since each is the key of its tab and decides which one is selected.
   */
  items: readonly (readonly [value: V, label: string])[];
  value: V;
  /** The selected tab tells of its presses too. */
  onChange: (value: V) => void;
  /**
   * Tabs keep their natural width and the row scrolls sideways. Without it they shrink to fit, and
   * a long label is cut to one line.
   */
  scroll?: boolean;
  /** The tabs share the whole width, and give up their padding before their words. */
  fill?: boolean;
};

export function LuxTabs<V extends string>({ items, value, onChange, scroll = false, fill }: LuxTabsProps<V>) {
  const tabs = items.map(([key, label]) => {
    const selected = key === value;
    return (
      <PressScale
        key={key}
        scale={0.96}
        style={[!scroll && styles.yielding, fill && styles.filling]}
        onPress={() => onChange(key)}
        accessibilityRole="button"
        accessibilityLabel={label}
        aria-selected={selected}
      >
        <View style={[styles.tab, fill && styles.tight, selected && styles.selected]}>
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={1.4}
            style={[styles.label, selected && styles.selectedLabel]}
          >
            {label}
          </Text>
        </View>
      </PressScale>
    );
  });
  // The later style wins: `whole` takes away the right padding of the row, so filled tabs reach
  // its edge.
  if (!scroll) return <View style={[styles.row, fill && styles.whole]}>{tabs}</View>;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {tabs}
    </ScrollView>
  );
}

/**
 * In the style lists above, `tight` follows `tab` and brings its side padding from 16 down to 4,
 * and `selected` replaces the ground and the border colour.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 7, paddingRight: 4 },
  yielding: { flexShrink: 1 },
  whole: { paddingRight: 0 },
  filling: { flexGrow: 1 },
  tight: { paddingHorizontal: 4 },
  tab: {
    height: 38,
    paddingHorizontal: 16,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  selected: { backgroundColor: 'rgba(232,80,26,0.16)', borderColor: C.acc + '99' },
  label: { ...T.text.bodySm, fontWeight: '700', color: C.mu2 },
  selectedLabel: { color: C.text },
});
