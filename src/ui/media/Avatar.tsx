/*
 * Shows a person's picture, or the first letter of the name on a coloured ground when there is no
 * address. Both take the same box, so the layout does not depend on which is shown.
 */
import { type ImageStyle, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { initials } from '@/core/text/names';

import { C, tone } from '../theme';
import { SmartImage } from './SmartImage';

/**
 * The corners grow with the size: 36 gives 10, 100 gives 28.
 */
export const AVA_RADIUS = (size: number): number => Math.round(size * 0.28);

/** The letter of somebody without a picture. */
export const initialOf = (name?: string | null): string => initials(name, 1);

type AvatarProps = {
  uri?: string | null;
  name?: string | null;
  size?: number;
  style?: StyleProp<ViewStyle>;
  circle?: boolean;
};

export function Avatar({ uri, name, size = 36, style, circle = false }: AvatarProps) {
  const box = { width: size, height: size, borderRadius: circle ? Math.round(size / 2) : AVA_RADIUS(size) };
  if (uri) return <SmartImage uri={uri} style={[box, styles.photo, style as StyleProp<ImageStyle>]} />;
  // An empty address lands here like a missing one. The letter follows the box, 15 for a size of
  // 36, and ignores the system text size, which could push it out.
  return (
    <View style={[box, styles.letter, style]}>
      <Text allowFontScaling={false} style={[styles.initial, { fontSize: Math.round(size * 0.42) }]}>
        {initialOf(name)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  photo: { backgroundColor: tone('#2a2d35', '#d5d1ca') },
  letter: { backgroundColor: C.acc, alignItems: 'center', justifyContent: 'center' },
  initial: { color: C.onAcc, fontWeight: '700' },
});
