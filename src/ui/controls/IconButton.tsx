/*
 * Draws a square button with an icon alone, on a plate unless `bare`. While busy it shows a
 * spinner in the icon's place and takes no presses, and a small button gets a touch area larger
 * than its drawing.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';

import { Icon, type IconName } from '../Icon';
import { Spinner } from '../Spinner';
import { C } from '../theme';

/** What a thumb in a glove hits. */
const TOUCH = 48;

type IconButtonProps = {
  icon: IconName;
  /** What a screen reader says. */
  label: string;
  onPress: () => void;
  color?: string;
  /**
   * The side of the square; the rest follows from it. The default 40 gives corners of 12, an icon
   * of 20 and a slop of 4 on each side, which makes 48. From 48 up there is no slop.
   */
  size?: number;
  /** Without a plate. */
  bare?: boolean;
  busy?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

export const IconButton = ({
  icon,
  label,
  onPress,
  color = C.text,
  size = 40,
  bare,
  busy,
  disabled,
  style,
}: IconButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-busy={busy}
    disabled={disabled || busy}
    hitSlop={Math.max(0, (TOUCH - size) / 2)}
    onPress={() => onPress()}
    style={({ pressed }) => [
      styles.button,
      { width: size, height: size, borderRadius: size * 0.3 },
      !bare && styles.plate,
      (pressed || disabled) && styles.dim,
      style,
    ]}
  >
    {busy ? <Spinner color={color} /> : <Icon name={icon} size={Math.round(size / 2)} color={color} />}
  </Pressable>
);

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center' },
  plate: { borderWidth: 1, borderColor: C.brd, backgroundColor: C.bg2 },
  dim: { opacity: 0.5 },
});
