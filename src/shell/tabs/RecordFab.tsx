import { useRef } from 'react';
import { type PressableProps, StyleSheet, Text } from 'react-native';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedProps,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';

import { type RideLaunchParams } from '@/core/dock/rideRequest';
import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';
import { holdStyle, useHold } from '@/ui/controls/hold';
import { Icon } from '@/ui/Icon';
import { useEndless } from '@/ui/motion/endless';
import { C, ink, M, T } from '@/ui/theme';

import { FAB } from './tabs';

const HOLD_MS = 800;
/** A square of 52 with round corners of 16, from the top middle clockwise, and its length. */
const RING = 'M28 2h10a16 16 0 0 1 16 16v20a16 16 0 0 1-16 16h-20a16 16 0 0 1-16-16v-20a16 16 0 0 1 16-16z';
const RING_LENGTH = 181;

const AnimatedPath = Animated.createAnimatedComponent(Path);

// A browser waits a moment before it reports a press, to see whether a list scrolls: here that would lengthen the hold.
const AT_ONCE = { delayPressIn: 0 } as PressableProps;

type RecordFabProps = {
  recording: boolean;
  onRide: (params?: RideLaunchParams) => void;
};

/** The record button: held, it starts a ride; while one is recorded, a tap leads to it. */
export function RecordFab({ recording, onRide }: RecordFabProps) {
  const flash = useSharedValue(0);
  const start = () => {
    flash.set(
      withSequence(
        withTiming(1, { duration: 90 }),
        withTiming(0, { duration: 220, easing: Easing.out(Easing.quad) }),
      ),
    );
    onRide({ autostart: 1 });
  };
  const { progress, handlers } = useHold({
    duration: HOLD_MS,
    fallBack: 140,
    startCue: 'medium',
    doneCue: 'success',
    onComplete: start,
  });

  // What the finger found when it came down. The recording may begin before it lifts, and that lift is no tap.
  const pressed = useRef<'start' | 'open' | null>(null);
  const pressIn = () => {
    pressed.current = recording ? 'open' : 'start';
    if (!recording) handlers.onPressIn();
  };
  const press = () => {
    const found = pressed.current;
    pressed.current = null;
    if (found === 'start') return;
    haptic('medium');
    // Without a finger it was a screen reader's activation, which cannot hold.
    onRide(found === 'open' || recording ? undefined : { autostart: 1 });
  };

  // A gloved tap lasts long.
  const longPress = () => {
    if (pressed.current === 'open') press();
  };

  return (
    <Pressable
      {...AT_ONCE}
      onPressIn={pressIn}
      onPressOut={handlers.onPressOut}
      onPress={press}
      onLongPress={longPress}
      accessibilityRole="button"
      accessibilityLabel={recording ? 'Идёт запись поездки, открыть' : 'Начать запись поездки'}
      hitSlop={5}
      // A gloved thumb wanders.
      pressRetentionOffset={40}
      style={[holdStyle, styles.plate]}
    >
      <HoldRing full={recording} progress={progress} />
      <Flash flash={flash} />
      <Core recording={recording} />
    </Pressable>
  );
}

function HoldRing({ full, progress }: { full: boolean; progress: SharedValue<number> }) {
  const stroke = useAnimatedProps(() => {
    const share = full ? 1 : progress.get();
    // Round caps draw a dot even for a line of no length.
    return { strokeDashoffset: RING_LENGTH * (1 - share), strokeOpacity: share > 0 ? 1 : 0 };
  });
  return (
    <Svg width={FAB} height={FAB} style={[StyleSheet.absoluteFill]} pointerEvents="none" aria-hidden>
      <Path d={RING} stroke={T.color.fabRing} strokeWidth={3} fill="none" />
      <AnimatedPath
        d={RING}
        stroke={C.acc}
        strokeWidth={3}
        strokeLinecap="round"
        strokeDasharray={[RING_LENGTH, RING_LENGTH]}
        fill="none"
        animatedProps={stroke}
      />
    </Svg>
  );
}

function Flash({ flash }: { flash: SharedValue<number> }) {
  const style = useAnimatedStyle(() => ({
    opacity: flash.get(),
    transform: [{ scale: 1 + 0.45 * flash.get() }],
  }));
  return <Animated.View style={[styles.flash, style]} />;
}

const breathe = () => withRepeat(withTiming(1.06, { duration: 1200, easing: M.ease.breathe }), -1, true);

function Core({ recording }: { recording: boolean }) {
  const breath = useEndless(breathe, { from: 1, on: recording });
  const style = useAnimatedStyle(() => ({ transform: [{ scale: breath.get() }] }));
  return (
    <Animated.View style={[styles.core, recording && styles.recording, style]}>
      {recording ? (
        <Icon name="stop" size={20} color="#fff" />
      ) : (
        <>
          <Icon name="radio-button-on" size={13} color="#fff" />
          <Text allowFontScaling={false} style={styles.rec}>
            REC
          </Text>
        </>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  plate: {
    width: FAB,
    height: FAB,
    borderRadius: 18,
    backgroundColor: T.color.fabPlate,
    alignItems: 'center',
    justifyContent: 'center',
    ...T.shadow.card,
  },
  flash: {
    position: 'absolute',
    width: 44,
    height: 44,
    borderRadius: 15,
    backgroundColor: '#fff',
    pointerEvents: 'none',
  },
  core: {
    width: 40,
    height: 40,
    borderRadius: 13,
    backgroundColor: C.acc,
    alignItems: 'center',
    justifyContent: 'center',
  },
  recording: { borderWidth: 2, borderColor: ink(0.45) },
  rec: { color: '#fff', fontSize: 9, lineHeight: 11, fontWeight: '900', letterSpacing: 0.6 },
});
