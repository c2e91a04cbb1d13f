/*
 * Draws one pressable checkbox row and keeps no state of its own. The parent passes `checked` and
 * has to change it in answer to `onPress`, or the icon stays as it was.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';

type CheckRowProps = {
  checked: boolean;
  color: string;
  /**
   * Replaces the children as the accessible name, so it has to carry the row's whole meaning.
   */
  spoken: string;
  disabled?: boolean;
  onPress: () => void;
  children: ReactNode;
};

export const CheckRow = ({ checked, color, spoken, disabled, onPress, children }: CheckRowProps) => (
  <Pressable
    role="checkbox"
    aria-checked={checked}
    aria-label={spoken}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.row, (disabled || pressed) && styles.dim]}
  >
    <Icon name={checked ? 'checkbox' : 'square-outline'} size={26} color={checked ? color : C.mu2} />
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 4 },
  dim: { opacity: 0.5 },
});
