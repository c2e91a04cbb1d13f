import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { countText } from '@/core/text/numbers';

import { Icon, type IconName } from './Icon';
import { C, readable, T } from './theme';

type PillProps = {
  label: string;
  /** Six-digit hex: its tint is the ground. */
  color?: string;
  icon?: IconName;
  small?: boolean;
  outlined?: boolean;
  /** For a whole sentence, which must not be cut off. */
  wraps?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A state or a tag. It cannot be pressed. */
export const Pill = ({ label, color = C.mu, icon, small, outlined, wraps, style }: PillProps) => (
  <View
    style={[
      styles.pill,
      small && styles.small,
      { backgroundColor: color + '14', borderColor: color + (outlined ? '55' : '00') },
      style,
    ]}
  >
    {icon ? <Icon name={icon} size={small ? 11 : 13} color={readable(color)} /> : null}
    <Text
      numberOfLines={wraps ? undefined : 1}
      maxFontSizeMultiplier={1.3}
      style={[small ? T.text.micro : T.text.caption, styles.label, { color: readable(color) }]}
    >
      {label}
    </Text>
  </View>
);

/** How many wait. None shows nothing. */
export const CountBadge = ({ count, color = C.acc }: { count?: number | null; color?: string }) =>
  count ? (
    <View style={[styles.badge, { backgroundColor: color }]}>
      <Text allowFontScaling={false} style={styles.count}>
        {countText(count)}
      </Text>
    </View>
  ) : null;

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: 4,
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: T.radius.sm,
    borderWidth: 1,
  },
  small: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: 6 },
  label: { flexShrink: 1, fontWeight: '700' },
  badge: {
    minWidth: 20,
    height: 20,
    paddingHorizontal: 6,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { fontSize: 11, fontWeight: '800', color: C.onAcc },
});
