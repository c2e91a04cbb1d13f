/*
 * Draws a button of fixed height: a PressScale around a row with an optional icon and one line of
 * text. The tone sets the colour, which either fills the ground as a gradient or, for a ghost,
 * appears in the outline and the words. Busy and disabled both dim the button and stop its
 * presses.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Icon, type IconName } from '../Icon';
import { C, readable, T } from '../theme';
import { PressScale } from './PressScale';
import { type LuxTone, toneColor } from './tones';

type LuxButtonProps = {
  label: string;
  icon?: IconName;
  onPress?: () => void;
  tone?: LuxTone;
  /** An outline instead of a filled ground. */
  ghost?: boolean;
  busy?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Falls back to the label, so a screen reader still hears what the button does while the visible
   * text is the busy word.
   */
  accessibilityLabel?: string;
};

/** The large call to action. */
export function LuxButton({
  label,
  icon,
  onPress,
  tone = 'accent',
  ghost = false,
  busy = false,
  disabled = false,
  style,
  accessibilityLabel = label,
}: LuxButtonProps) {
  const color = toneColor(tone);
  // A ghost has no ground of its own, so its words take the tone, passed through `readable`.
  // Filled buttons share one content colour whatever their tone.
  const content = ghost ? readable(color) : C.onAcc;
  const off = disabled || busy;
  return (
    <PressScale
      onPress={onPress}
      disabled={off}
      style={style}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      aria-busy={busy}
    >
      <View style={[styles.body, ghost && { borderWidth: 1, borderColor: color + '55' }, off && styles.off]}>
        {ghost ? null : <Fill color={color} />}
        {icon ? <Icon name={icon} size={17} color={content} /> : null}
        <Text numberOfLines={1} maxFontSizeMultiplier={1.4} style={[styles.label, { color: content }]}>
          {busy ? 'Секунду…' : label}
        </Text>
      </View>
    </PressScale>
  );
}

/**
 * Goes before the icon and the text in the row, so that they are painted over it. The added 'b8'
 * is alpha, 184 of 255: the far corner keeps about 72% of the colour.
 */
const Fill = ({ color }: { color: string }) => (
  <LinearGradient
    colors={[color, color + 'b8']}
    start={{ x: 0, y: 0 }}
    end={{ x: 1, y: 1 }}
    style={[StyleSheet.absoluteFill, styles.untouched]}
  >
    <View style={styles.sheen} />
  </LinearGradient>
);

const styles = StyleSheet.create({
  body: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: T.radius.md,
    overflow: 'hidden',
  },
  off: { opacity: 0.55 },
  untouched: { pointerEvents: 'none' },
  sheen: { height: '50%', margin: 0.5, borderRadius: 13, backgroundColor: 'rgba(255,255,255,0.07)' },
  label: { ...T.text.h2, fontWeight: '800', letterSpacing: 0.2, flexShrink: 1 },
});
