/*
 * Condenses the health of a recording into one pressable element: StatusChip has room for a word,
 * WarningButton shows an icon alone. Both take their colour from WARNING_COLORS and leave the
 * press to the caller. The exported `chip` styles are the base that other chips build on.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, HUE, ink, readable, T } from '@/ui/theme';

import { type HealthNotes, type RideWarning } from './notes';

/**
 * Keyed by the tone type, so a new tone without a colour does not compile.
 */
export const WARNING_COLORS: Record<RideWarning['tone'], string> = { red: C.red, amber: C.gold, grey: C.mu };

/** The gravest warning in a word, or how good the GPS is. */
export function StatusChip({ health, onPress }: { health: HealthNotes; onPress: () => void }) {
  // Nothing is sorted here: the list must arrive with the gravest first. Three warnings give the
  // first one's short text and "+2"; none gives the GPS text and a green dot.
  const [top, ...more] = health.warnings;
  const color = top ? WARNING_COLORS[top.tone] : HUE.green;
  // A grey warning colours the dot and the border but leaves the text in its usual colour.
  const colored = top && top.tone !== 'grey' && { color: readable(color) };
  // Appending '88' adds about 53% opacity, which works for colours written as six hex digits.
  return (
    <Pressable
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={top?.title ?? health.allWell}
      hitSlop={{ top: 10, bottom: 3, left: 8, right: 4 }}
      style={({ pressed }) => [chip.frame, top && { borderColor: color + '88' }, pressed && styles.dim]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text numberOfLines={1} allowFontScaling={false} style={[chip.text, colored]}>
        {top ? top.short + (more.length ? ` +${more.length}` : '') : health.gps}
      </Text>
    </Pressable>
  );
}

/** The same where there is no room for a word. */
export const WarningButton = ({ warning, onPress }: { warning: RideWarning; onPress: () => void }) => (
  <Pressable
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={`Предупреждение: ${warning.title}`}
    hitSlop={{ top: 12, bottom: 12, left: 10, right: 4 }}
    style={({ pressed }) => [styles.button, pressed && styles.dim]}
  >
    <Icon name="alert-circle" size={26} color={WARNING_COLORS[warning.tone]} />
  </Pressable>
);

/** The small chips of the panel. */
export const chip = StyleSheet.create({
  frame: {
    maxWidth: '100%',
    minHeight: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 9,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: ink(0.05),
  },
  text: { flexShrink: 1, fontSize: 12, lineHeight: 16, fontWeight: '700', color: C.text },
});

/**
 * The button is as wide as its icon; with the hitSlop its touch area grows to 40 by 70.
 */
const styles = StyleSheet.create({
  dot: { width: 7, height: 7, borderRadius: 4 },
  button: { width: 26, height: 46, justifyContent: 'center' },
  dim: { opacity: 0.55 },
});
