/*
 * Draws one button for the map: an icon, or a letter when there is no icon, in a circle or a
 * rounded square. One colour serves the content and, when marked, the edge. It keeps no state of
 * its own, so a switch shows what the caller passes at each render.
 */
import { StyleSheet, Text } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { C, tone } from '@/ui/theme';

type MapButtonProps = {
  label: string;
  onPress: () => void;
  /**
   * Wins over the letter: a caller may pass the letter constantly and an icon in just one of its
   * states.
   */
  icon?: IconName;
  /** In place of the icon. */
  letter?: string;
  color?: string;
  /** Its edge takes the colour too. */
  marked?: boolean;
  /** Only for a switch. */
  checked?: boolean;
  disabled?: boolean;
  /**
   * Both width and height. Half of it is the radius unless square is set: 48 gives 24, a circle.
   */
  size?: number;
  /** Like the map tab's own buttons. */
  square?: boolean;
};

/** A button that floats over the ride's map. */
export function MapButton({
  label,
  onPress,
  icon,
  letter,
  color = C.text,
  size = 48,
  ...state
}: MapButtonProps) {
  // For checked, undefined and false differ: the first makes a plain button, the second a switch
  // that is off.
  const { marked, checked, disabled, square } = state;
  return (
    <Pressable
      onPress={onPress}
      disabled={disabled}
      role={checked === undefined ? 'button' : 'switch'}
      aria-checked={checked}
      accessibilityLabel={label}
      hitSlop={5}
      style={({ pressed }) => [
        styles.button,
        { width: size, height: size, borderRadius: square ? 14 : size / 2 },
        marked && { borderColor: color },
        (pressed || disabled) && styles.dim,
      ]}
    >
      {icon ? (
        <Icon name={icon} size={23} color={color} />
      ) : (
        <Text allowFontScaling={false} style={[styles.letter, { color }]}>
          {letter}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: C.brd2,
    backgroundColor: tone('rgba(16,18,23,0.94)', 'rgba(255,255,255,0.96)'),
  },
  letter: { fontSize: 20, fontWeight: '900' },
  dim: { opacity: 0.7 },
});
