import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C, T } from '@/ui/theme';

type ListCardProps = {
  /** With both, the whole card is a button. */
  label?: string;
  onPress?: () => void;
  /** Six-digit hex. */
  tint?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** The plate of every line of the garage list. */
export function ListCard({ label, onPress, tint, style, children }: ListCardProps) {
  const look = [styles.card, tint ? { backgroundColor: tint + '12', borderColor: tint + '55' } : null, style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => onPress()}
      style={({ pressed }) => [look, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 13,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.75 },
});
