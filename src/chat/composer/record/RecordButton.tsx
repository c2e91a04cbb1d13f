/*
 * Draws the record button and what floats around it: the lock plate above a held recording and the
 * hint bubble. The gesture hook supplies three shared values, `held`, `dragX` and `dragY`, and the
 * styles here read them on the display thread, so following the finger needs no React render.
 * Touches reach the owner through the reports given to that hook, while a screen reader comes in
 * through accessibility actions that call `onActivate` or `onTap`. The mode and the lock decide
 * which of three stacked marks is seen.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  FadeIn,
  FadeOut,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';

import { hasVisionCamera } from '@/ui/camera';
import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ComposerRecording, type RecordingMode } from '../../records';
import { LOCK_Y, type RecordReports, SPRING, useRecordGesture } from './gesture';

const SIZE = 44;
/** The share of the finger's way that the button goes along. */
const FOLLOW = 0.35;
const LABELS: Record<RecordingMode, string> = { voice: 'Голосовое сообщение', round: 'Видеосообщение' };
/**
 * Describes `onActivate`, not the hold: a screen reader's user starts with one activation and
 * sends with the next. It is left out once locked, when the label itself says "send".
 */
const SPOKEN_HINT = 'Первое нажатие начинает запись, второе отправляет';
const SEND = [{ name: 'activate' }];
/**
 * The switch ends in `onTap`, which sends a locked recording instead of changing the mode. For
 * that reason it is offered only while no recording is on, and only where there is a camera.
 */
const actionsOf = (mode: RecordingMode) => [
  ...SEND,
  { name: 'switch', label: mode === 'voice' ? 'Записывать видеосообщения' : 'Записывать голосовые' },
];

type RecordButtonProps = RecordReports & {
  onActivate: () => void;
  mode: RecordingMode;
  rec: ComposerRecording | null;
  hint: string | null;
};

/**
 * `reports` goes whole to the gesture hook. Its `onTap` is also used directly, for the spoken
 * switch.
 */
export function RecordButton({ mode, rec, hint, onActivate, ...reports }: RecordButtonProps) {
  const locked = Boolean(rec?.locked);
  const { gesture, held, dragX, dragY } = useRecordGesture(rec, reports);
  // With the finger 100 to the left the button moves 35, and fully held it is 1.65 times its size.
  // The transform sits on the inner view, so the touch area keeps its place and size.
  const following = useAnimatedStyle(() => ({
    transform: [
      { translateX: dragX.get() * FOLLOW },
      { translateY: dragY.get() * FOLLOW },
      { scale: 1 + 0.65 * held.get() },
    ],
  }));
  return (
    <View style={styles.place}>
      {rec && !locked ? <Lock held={held} dragY={dragY} /> : null}
      {hint ? <Hint key={hint} text={hint} /> : null}
      {/* The gesture's own view stands still: one that moved would shorten the way that it measures. */}
      <GestureDetector gesture={gesture}>
        <View
          accessible
          collapsable={false}
          role="button"
          aria-label={locked ? 'Отправить запись' : LABELS[mode]}
          accessibilityHint={locked ? undefined : SPOKEN_HINT}
          accessibilityActions={rec || !hasVisionCamera() ? SEND : actionsOf(mode)}
          onAccessibilityAction={({ nativeEvent }) =>
            nativeEvent.actionName === 'switch' ? reports.onTap() : onActivate()
          }
          style={styles.place}
        >
          <Animated.View style={[styles.button, following]}>
            <Marks isRound={mode === 'round'} locked={locked} />
          </Animated.View>
        </View>
      </GestureDetector>
    </View>
  );
}

/**
 * A 0 to 1 value that springs after `on`. It starts at its target, so the first drawing shows the
 * right mark at once and only later changes are animated.
 */
function useSprung(on: boolean) {
  const value = useSharedValue(on ? 1 : 0);
  useEffect(() => value.set(withSpring(on ? 1 : 0, SPRING)), [value, on]);
  return value;
}

/** The microphone, the camera and the arrow, each turning into the next. */
function Marks({ isRound, locked }: { isRound: boolean; locked: boolean }) {
  const round = useSprung(isRound);
  const send = useSprung(locked);
  // `m` is 0 for voice and 1 for round, `s` is 1 once locked. At m = 0, s = 0 the microphone is
  // opaque and at full size; at m = 1 it is gone, shrunk to 0.4 and turned by -90 degrees. The
  // factors multiply, so either change alone hides it.
  const microphone = useAnimatedStyle(() => {
    const [m, s] = [round.get(), send.get()];
    const scale = (1 - 0.6 * m) * (1 - 0.6 * s);
    return { opacity: (1 - m) * (1 - s), transform: [{ scale }, { rotate: `${-90 * m}deg` }] };
  });
  // The microphone's counterpart: it comes in from 90 degrees and 0.4 as `m` grows to 1. Halfway,
  // at m = 0.5, both marks are at opacity 0.5 and scale 0.7, which makes the one seem to turn into
  // the other.
  const camera = useAnimatedStyle(() => {
    const [m, s] = [round.get(), send.get()];
    const scale = (0.4 + 0.6 * m) * (1 - 0.6 * s);
    return { opacity: m * (1 - s), transform: [{ scale }, { rotate: `${90 * (1 - m)}deg` }] };
  });
  // Depends on the lock alone, since both modes are sent with the same arrow.
  const arrow = useAnimatedStyle(() => ({
    opacity: send.get(),
    transform: [{ scale: 0.4 + 0.6 * send.get() }],
  }));
  // All three stay mounted on top of each other; only opacity and transform change, so a switch
  // can turn back midway.
  const marks = [
    ['mic', microphone],
    ['videocam', camera],
    ['arrow-up', arrow],
  ] as const;
  return marks.map(([name, style]) => (
    <Animated.View key={name} style={[styles.mark, style]}>
      <Icon name={name} size={22} color={C.onAcc} />
    </Animated.View>
  ));
}

function Lock({ held, dragY }: { held: SharedValue<number>; dragY: SharedValue<number> }) {
  // Rises with the finger: half of the way to `LOCK_Y`, at -40, lifts the plate by 13, and the
  // clamp stops it at 26. The `held` term brings it in from 20 below while it fades in.
  const rising = useAnimatedStyle(() => {
    const lift = interpolate(dragY.get(), [LOCK_Y, 0], [-26, 0], Extrapolation.CLAMP);
    return { opacity: held.get(), transform: [{ translateY: lift + 20 * (1 - held.get()) }] };
  });
  // The arrow that points up fades as the lock comes nearer: 0.5 at -40, gone at `LOCK_Y`.
  const fading = useAnimatedStyle(() => ({
    opacity: interpolate(dragY.get(), [LOCK_Y, 0], [0, 1], Extrapolation.CLAMP),
  }));
  return (
    <Animated.View style={[styles.plate, styles.lock, rising]}>
      <Icon name="lock-closed" size={16} />
      <Animated.View style={fading}>
        <Icon name="chevron-up" size={16} color={C.mu} />
      </Animated.View>
    </Animated.View>
  );
}

/**
 * Its caller keys it by the text, so another hint is a new bubble with its own fade, while the
 * same hint asked for again leaves this one standing.
 */
const Hint = ({ text }: { text: string }) => (
  <Animated.View
    entering={FadeIn.duration(180)}
    exiting={FadeOut.duration(160)}
    style={[styles.plate, styles.hint]}
  >
    <View style={styles.tail} />
    <Txt kind="bodySm" center aria-live="polite" style={styles.hintText}>
      {text}
    </Txt>
  </Animated.View>
);

const styles = StyleSheet.create({
  place: { width: SIZE, height: SIZE },
  button: { flex: 1, borderRadius: SIZE / 2, backgroundColor: C.acc, pointerEvents: 'none' },
  mark: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  plate: {
    position: 'absolute',
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg3,
    pointerEvents: 'none',
  },
  lock: {
    bottom: 62,
    left: 4,
    width: 36,
    alignItems: 'center',
    gap: 2,
    paddingVertical: 8,
    borderRadius: 18,
  },
  hint: { bottom: 54, right: -4, width: 210, paddingHorizontal: 12, paddingVertical: 8, borderRadius: 12 },
  hintText: { flexShrink: 0 }, // it stands above its parent, where a phone sees no room for it
  tail: {
    position: 'absolute',
    right: 20,
    bottom: -6,
    width: 10,
    height: 10,
    borderRightWidth: 1,
    borderBottomWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg3,
    transform: [{ rotate: '45deg' }],
  },
});
