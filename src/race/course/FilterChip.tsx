import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C, readable, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** A short piece of a map's line. */
export const Swatch = ({ color, bold }: { color: string; bold?: boolean }) => (
  <View style={[styles.swatch, { backgroundColor: color, height: bold ? 5 : 3 }]} />
);

type FilterChipProps = { on: boolean; color: string; label: string; bold?: boolean; onPress: () => void };

/** Switches a layer of a map, and is its legend. */
export function FilterChip({ on, color, label, bold, onPress }: FilterChipProps) {
  const lit = bold ? readable(color) : tone('#e6e3dc', '#232019');
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={on}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={[styles.chip, on && { borderColor: color + '88', backgroundColor: color + '16' }]}
    >
      <Swatch color={on ? color : tone('#3a3f48', '#c5c0b7')} bold={bold} />
      <Txt kind="caption" color={on ? lit : tone('#6b7280', '#686f7d')}>
        {label}
      </Txt>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  swatch: { width: 14, borderRadius: 3 },
});
