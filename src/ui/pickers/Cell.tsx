/*
 * Draws one pressable choice and reports a press after a haptic tick. The caller owns the
 * selection: the cell keeps no state and only turns its flags into colours, weight and
 * accessibility attributes. Children replace the text together with its colouring, so a caller
 * that passes them colours them itself.
 */
import { type ReactNode } from 'react';
import { type Insets, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';

import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';
import { C, readable, T } from '@/ui/theme';

type CellProps = {
  /** What a screen reader says. */
  label: string;
  text?: string;
  /**
   * Six hex digits, because two digits of alpha are appended to it: '#336699' becomes '#33669918',
   * about 9% opaque.
   */
  accent: string;
  selected?: boolean;
  /** This year, this day: marked by its colour alone. */
  current?: boolean;
  disabled?: boolean;
  hitSlop?: number | Insets;
  style?: StyleProp<ViewStyle>;
  onPress: () => void;
  children?: ReactNode;
};

/** One choice of a picker: a year, a month, a day, an hour. */
export function Cell({
  label,
  text,
  accent,
  selected,
  current,
  disabled,
  hitSlop,
  style,
  onPress,
  children,
}: CellProps) {
  // The muted colour of a disabled cell yields to `selected` and `current`, so a chosen day
  // outside the range still shows in the accent.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={selected ?? false}
      aria-disabled={disabled ?? false}
      disabled={disabled}
      hitSlop={hitSlop}
      style={[styles.cell, selected && { backgroundColor: accent + '18', borderColor: accent + '66' }, style]}
      onPress={() => {
        haptic('selection');
        onPress();
      }}
    >
      {children ?? (
        <Text
          maxFontSizeMultiplier={1.4}
          style={[
            styles.text,
            selected && styles.bold,
            (selected || current) && { color: readable(accent) },
            disabled && !selected && !current && { color: C.mu3 },
          ]}
        >
          {text}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  text: { ...T.text.body, ...T.text.num, color: C.text },
  bold: { fontWeight: '800' },
});
