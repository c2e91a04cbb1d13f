import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';

import { Icon, type IconName } from '../Icon';
import { Spinner } from '../Spinner';
import { C, inkOn, readable, T } from '../theme';

const LOOKS = {
  filled: (color: string) => ({
    ground: color,
    edge: color,
    ink: inkOn(color),
  }),
  tinted: (color: string) => ({ ground: color + '14', edge: color + '55', ink: readable(color) }),
  plain: () => ({ ground: C.bg3, edge: C.brd, ink: C.text }),
  link: (color: string) => ({ ground: 'transparent', edge: 'transparent', ink: readable(color) }),
};

type ButtonProps = {
  label: string;
  onPress: () => void;
  look?: keyof typeof LOOKS;
  /** Six-digit hex. */
  color?: string;
  icon?: IconName;
  /** In place of an icon: one that moves, for example. */
  mark?: ReactNode;
  /** Behind the label instead of before it. */
  iconLast?: boolean;
  small?: boolean;
  /** Shares a row with others, in equal parts or by their words: in a `Row wrap` none is then too narrow for its own. */
  grow?: boolean | 'byWords';
  busy?: boolean;
  disabled?: boolean;
  /** For one of a choice. */
  selected?: boolean;
  /** What a screen reader says, where the label is not enough. */
  spoken?: string;
  style?: StyleProp<ViewStyle>;
};

/** The everyday button of cards, rows and sheets. */
export function Button({
  label,
  onPress,
  look = 'filled',
  color = C.acc,
  icon,
  mark = null,
  iconLast,
  small,
  grow,
  busy,
  disabled,
  selected,
  spoken,
  style,
}: ButtonProps) {
  const { ground, edge, ink } = LOOKS[look](color);
  return (
    <Pressable
      role="button"
      aria-label={spoken ?? label}
      aria-busy={busy}
      aria-selected={selected}
      disabled={disabled || busy}
      hitSlop={small ? { top: 6, bottom: 6 } : undefined}
      onPress={() => onPress()}
      style={({ pressed }) => [
        styles.button,
        small && styles.small,
        look === 'link' && styles.link,
        iconLast && styles.iconLast,
        grow && (grow === 'byWords' ? styles.growByWords : styles.grow),
        { backgroundColor: ground, borderColor: edge, opacity: disabled ? 0.45 : pressed ? 0.75 : 1 },
        style,
      ]}
    >
      {busy ? <Spinner color={ink} /> : icon ? <Icon name={icon} size={small ? 15 : 17} color={ink} /> : mark}
      <Text
        maxFontSizeMultiplier={1.4}
        style={[small ? T.text.bodySm : T.text.body, styles.label, { color: ink }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderRadius: T.radius.md,
    borderWidth: 1,
  },
  small: { minHeight: 36, paddingHorizontal: 11, borderRadius: 10 },
  link: { paddingHorizontal: 2 },
  iconLast: { flexDirection: 'row-reverse' },
  grow: { flex: 1, paddingHorizontal: 6 },
  growByWords: { flexGrow: 1, paddingHorizontal: 6 },
  label: { flexShrink: 1, fontWeight: '700', textAlign: 'center' },
});
