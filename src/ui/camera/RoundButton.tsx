/*
 * Draws an icon on a dark, translucent disc that can be pressed. It shows no words, so `label` is
 * what a screen reader says.
 */
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';

import { Icon, type IconName } from '../Icon';

type RoundButtonProps = {
  icon: IconName;
  label: string;
  color?: string;
  disabled?: boolean;
  onPress: () => void;
};

/** A button over what the camera sees. */
export const RoundButton = ({ icon, label, color = '#fff', disabled, onPress }: RoundButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    hitSlop={8}
    disabled={disabled}
    onPress={onPress}
    style={[styles.round, disabled && { opacity: 0.4 }]}
  >
    <Icon name={icon} size={22} color={color} />
  </Pressable>
);

/**
 * The disc is 40 points across; with the `hitSlop` of 8 on both sides it answers touches over 56.
 */
const styles = StyleSheet.create({
  round: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.45)',
  },
});
