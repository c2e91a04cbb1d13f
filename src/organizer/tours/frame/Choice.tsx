import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C, T } from '@/ui/theme';

import { ACC, tick } from './look';

type ChoiceProps = {
  /** A checkbox has its box; a radio button only its frame. */
  role?: 'checkbox' | 'radio';
  label: string;
  checked: boolean;
  onPress: () => void;
  accent?: string;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A card that is ticked or chosen. */
export const Choice = ({
  role = 'checkbox',
  label,
  checked,
  onPress,
  accent = ACC,
  disabled,
  style,
  children,
}: ChoiceProps) => (
  <Pressable
    role={role}
    aria-label={label}
    aria-checked={checked}
    disabled={disabled}
    onPress={() => {
      tick();
      onPress();
    }}
    style={[
      styles.choice,
      checked && { borderColor: accent, backgroundColor: accent + '12' },
      disabled && styles.off,
      style,
    ]}
  >
    {role === 'checkbox' ? (
      <Icon name={checked ? 'checkbox' : 'square-outline'} size={22} color={checked ? accent : C.mu2} />
    ) : null}
    <Column grow gap={2}>
      {children}
    </Column>
  </Pressable>
);

const styles = StyleSheet.create({
  choice: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 11,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
  },
  off: { opacity: 0.45 },
});
