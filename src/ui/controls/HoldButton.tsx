/*
 * Draws a button that acts on a hold, in a full form with a ring and texts or a compact square.
 * `useHold` takes the duration and the callbacks and gives back the touch handlers, the shared
 * `progress` and the `held` flag. `progress` goes straight into the animated ring or the rising
 * fill, while `held` picks the border and the second line of text on a normal render.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import { Pressable } from '@/platform/screen/Pressable';
import { Spinner } from '@/ui/Spinner';

import { Icon, type IconName } from '../Icon';
import { C, ink, tone } from '../theme';
import { type HoldOptions, holdStyle, useHold } from './hold';
import { Ring } from './Ring';

type HoldButtonProps = {
  onComplete?: () => void;
  /** Milliseconds. */
  duration?: number;
  icon?: IconName;
  label?: string;
  idleSub?: string;
  holdSub?: string;
  /** Six-digit hex: tints are made of it. */
  color?: string;
  tint?: boolean;
  disabled?: boolean;
  busy?: boolean;
  style?: StyleProp<ViewStyle>;
  /** A square of 40 with the icon alone. */
  compact?: boolean;
  /**
   * The compact form draws no text, so there this or `label` is the only name a screen reader can
   * get.
   */
  accessibilityLabel?: string;
} & Pick<HoldOptions, 'onActivate' | 'onShortTap'>;

/** Guards an action behind press and hold. */
export function HoldButton({
  onComplete,
  duration = 1200,
  icon,
  label,
  idleSub,
  holdSub,
  color = '#22c55e',
  tint = false,
  disabled = false,
  busy = false,
  style,
  compact = false,
  accessibilityLabel = label,
  onActivate,
  onShortTap,
}: HoldButtonProps) {
  // Busy blocks the hold just as disabled does, both in the hook and on the Pressable, so no
  // second hold begins while the first action runs.
  const off = disabled || busy;
  const { progress, held, handlers } = useHold({
    duration,
    onComplete,
    onActivate,
    onShortTap,
    disabled: off,
  });
  const glyph = busy ? (
    <Spinner size={compact ? 18 : 17} color={color} />
  ) : icon ? (
    <Icon name={icon} size={compact ? 18 : 17} color={color} />
  ) : null;
  // Without a `holdSub` the second line disappears for as long as the button is held.
  const sub = held ? holdSub : idleSub;
  // The two digits added are the alpha: '#22c55e' + '55' is the colour at 85/255, about a third,
  // and 'aa' about two thirds.
  const look = compact
    ? [styles.compact, { backgroundColor: color + '12', borderColor: held ? color : color + '55' }]
    : [
        styles.full,
        { backgroundColor: tint ? color + '14' : C.bg2, borderColor: color + (held ? 'aa' : '55') },
      ];

  return (
    <Pressable
      {...handlers}
      disabled={off}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      aria-busy={busy}
      // A gloved thumb on a shaking bike wanders.
      pressRetentionOffset={40}
      style={[holdStyle, look, off && styles.off, style]}
    >
      {compact ? (
        <>
          <RisingFill progress={progress} color={color + '55'} />
          {glyph}
        </>
      ) : (
        <>
          <Ring size={38} stroke={3} color={color} track={ink(0.12)} progress={progress}>
            {glyph}
          </Ring>
          <View style={styles.texts}>
            <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={[styles.label, { color }]}>
              {label}
            </Text>
            {sub ? (
              <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.sub}>
                {sub}
              </Text>
            ) : null}
          </View>
        </>
      )}
    </Pressable>
  );
}

const SIDE = 40;

function RisingFill({ progress, color }: { progress: SharedValue<number>; color: string }) {
  // At progress 0 the fill is pushed down a whole side, out of sight because the compact style
  // clips its overflow. At 0.25 it is 30 down, and at 1 it covers the square.
  const rise = useAnimatedStyle(() => ({ transform: [{ translateY: SIDE * (1 - progress.get()) }] }));
  return <Animated.View style={[StyleSheet.absoluteFill, styles.fill, { backgroundColor: color }, rise]} />;
}

const styles = StyleSheet.create({
  full: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 14,
    borderWidth: 1,
    paddingHorizontal: 14,
    paddingVertical: 9,
  },
  compact: {
    width: SIDE,
    height: SIDE,
    borderRadius: 12,
    borderWidth: 1,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  off: { opacity: 0.5 },
  fill: { pointerEvents: 'none' },
  texts: { flex: 1 },
  label: { fontSize: 14, fontWeight: '800' },
  sub: { fontSize: 11, fontWeight: '600', color: tone('#8a8077', '#756c64'), marginTop: 2 },
});
