/*
 * Draws one toast below the top inset and ends it by time, by a tap on it or through its action
 * button. An effect announces a new toast, springs it in and sets two timers, for the fade and for
 * `onDone`. The time counts from `toast.at`, and the module remembers which toasts have arrived,
 * so a toast drawn again in another window goes on where it was instead of starting over.
 */
import { useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, Text, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { own } from '@/core/ownKey';
import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';

import { Icon } from '../Icon';
import { C, M, T } from '../theme';
import { ON_DANGER } from './parts';
import { type ToastMessage, toastTime } from './toasts';

/**
 * The suffix is an alpha: hex 55 is 85 of 255, a third. It works only on a colour written as
 * `#rrggbb`.
 */
const quiet = (color: string) => ({ fill: C.bg3, outline: color + '55', ink: color, text: C.text });
const LOOKS = {
  ok: { icon: 'checkmark-circle', ...quiet(C.grn) },
  info: { icon: 'information-circle', ...quiet(C.blu) },
  danger: { icon: 'alert-circle', fill: C.red, outline: C.red, ink: ON_DANGER, text: ON_DANGER },
} as const;

/**
 * Critical damping here would be 2·√592 ≈ 48.7. At 22 the card runs past its place and swings
 * back.
 */
const IN = { stiffness: 592, damping: 22, mass: 1 };

/** A toast moves between windows as they open and close: it arrives, and is felt and heard, only once. */
const arrived = new WeakSet<ToastMessage>();

type ToastProps = { toast: ToastMessage; onDone: () => void };

export function Toast({ toast, onDone }: ToastProps) {
  const { text, tone, action } = toast;
  const { top } = useSafeAreaInsets();
  // One that has arrived before is drawn in full from the first frame, without sliding in again.
  const shown = useSharedValue(arrived.has(toast) ? 1 : 0);
  // A tone without a look of its own gets the `ok` look.
  const look = own(LOOKS, tone) ?? LOOKS.ok;

  useEffect(() => {
    const age = Date.now() - toast.at;
    if (!arrived.has(toast)) {
      arrived.add(toast);
      AccessibilityInfo.announceForAccessibility(toast.text);
      haptic(toast.tone === 'danger' ? 'error' : 'selection');
      // The same mounted component may be given a new toast while the value still stands at 1 from
      // the last one.
      shown.set(0);
    }
    // Brings back a toast whose fade was cut short by a new run of this effect; for one in full
    // view it changes nothing.
    shown.set(withSpring(1, IN));
    // With 3000 ms to show and an age of 1200, 1800 are left. An overdue toast gets 0 and fades at
    // once, never a negative delay.
    const left = Math.max(0, toastTime(toast) - age);
    const fading = setTimeout(() => {
      shown.set(withTiming(0, { duration: M.dur.fast, easing: M.ease.out }));
    }, left);
    // Waits for the fade to end, as `onDone` may take the toast off the screen.
    const done = setTimeout(onDone, left + M.dur.fast);
    return () => {
      clearTimeout(fading);
      clearTimeout(done);
    };
  }, [toast, onDone, shown]);

  // At 0 the card is invisible and 16 above its place, at 0.5 it is 8 above. The spring's
  // overshoot past 1 carries it a little below.
  const motion = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ translateY: -16 * (1 - shown.get()) }],
  }));

  // The slot spans the width of the screen; `box-none` lets touches beside the card reach what
  // lies under it.
  return (
    <View style={[styles.slot, { top: top + 8 }]} pointerEvents="box-none">
      <Animated.View style={[styles.place, motion]}>
        <Pressable
          role="alert"
          aria-label={text}
          onPress={onDone}
          style={[styles.toast, { backgroundColor: look.fill, borderColor: look.outline }]}
        >
          <Icon name={look.icon} size={20} color={look.ink} />
          <Text
            numberOfLines={4}
            style={[T.text.bodySm, styles.text, { color: look.text }, tone === 'danger' && styles.loud]}
          >
            {text}
          </Text>
          {action ? (
            <Pressable
              role="button"
              hitSlop={10}
              onPress={() => {
                // Called first, so that the toast is done with even if the action throws.
                onDone();
                action.onPress();
              }}
              style={({ pressed }) => [styles.action, pressed && styles.pressed]}
            >
              <Text style={[T.text.bodySm, styles.actionText]}>{action.label}</Text>
            </Pressable>
          ) : null}
        </Pressable>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  slot: { position: 'absolute', left: 16, right: 16, zIndex: 10, elevation: 10, alignItems: 'center' },
  place: { maxWidth: 560, width: '100%' },
  toast: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: T.radius.md,
    ...T.shadow.card,
  },
  text: { flex: 1 },
  loud: { fontWeight: '700' },
  action: { paddingHorizontal: 12, paddingVertical: 7, borderRadius: 10, backgroundColor: C.bg3 },
  actionText: { color: C.accTxt, fontWeight: '800' },
  pressed: { opacity: 0.7 },
});
