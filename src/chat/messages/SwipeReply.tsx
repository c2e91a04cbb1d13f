/*
 * Lets a row be pulled to the left and calls `onReply` if it is let go far enough out. The gesture
 * callbacks run on the UI thread and share `offset`, `armed` and the starting point of the finger;
 * the two animated styles follow `offset` without a React render. Functions of the JavaScript
 * thread are reached through `scheduleOnRN`.
 */
import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { ARMED_AT, isReplySwipe, replyOffset } from './swipe';

/**
 * Critical damping would be 2·√512, about 45, so 37 lets the row swing slightly past its place.
 */
const BACK = { stiffness: 512, damping: 37, mass: 1 };
const BADGE = 34;

type SwipeReplyProps = { enabled: boolean; onReply: () => void; children: ReactNode };

/** A row that is answered by pulling it to the left. */
export function SwipeReply({ enabled, onReply, children }: SwipeReplyProps) {
  // Positive for a pull to the left; `slide` turns the sign round.
  const offset = useSharedValue(0);
  const armed = useSharedValue(false);
  const finger = useSharedValue({ x: 0, y: 0 });

  // Activated by hand, because the slope decides; once it is active, the list does not get the finger back.
  const pull = Gesture.Pan()
    .enabled(enabled)
    .manualActivation(true)
    .onTouchesDown(({ allTouches: [touch] }) => {
      if (touch) finger.set({ x: touch.absoluteX, y: touch.absoluteY });
    })
    .onTouchesMove(({ allTouches: [touch] }, state) => {
      const from = finger.get();
      if (touch && isReplySwipe(touch.absoluteX - from.x, touch.absoluteY - from.y)) state.activate();
    })
    .onStart(() => scheduleOnRN(ignoreClickAfterDrag))
    .onUpdate(({ absoluteX }) => {
      // Measured from where the finger came down, not from where the pull was recognised.
      const moved = replyOffset(finger.get().x - absoluteX);
      offset.set(moved);
      // Must read `armed` before the next line sets it: the cue then comes once per crossing, and
      // again if the finger goes back and returns.
      if (moved >= ARMED_AT && !armed.get()) scheduleOnRN(tap);
      armed.set(moved >= ARMED_AT);
    })
    .onEnd((_event, lifted) => {
      // `lifted` is false when the gesture was cancelled, and then no reply starts, however far
      // the row was pulled.
      if (lifted && armed.get()) scheduleOnRN(onReply);
      armed.set(false);
      offset.set(withSpring(0, BACK));
    });

  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: -offset.get() }] }));
  const badge = useAnimatedStyle(() => {
    // Invisible up to an offset of 14 and full at 52; halfway, at 33, the opacity is 0.5 and the
    // scale 0.75. The clamp also holds while the spring swings below zero.
    const shown = interpolate(offset.get(), [14, ARMED_AT], [0, 1], Extrapolation.CLAMP);
    return { opacity: shown, transform: [{ scale: 0.5 + shown / 2 }] };
  });
  // In a browser `pan-y` leaves vertical scrolling to the page and sideways movement to the
  // gesture. `collapsable={false}` keeps a native view on Android for the detector to attach to.
  return (
    <GestureDetector gesture={pull} touchAction="pan-y">
      <View collapsable={false}>
        <Animated.View style={[styles.badge, badge]}>
          <Icon name="arrow-undo" size={17} color={C.accTxt} />
        </Animated.View>
        <Animated.View style={slide}>{children}</Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    right: 6,
    top: '50%',
    width: BADGE,
    height: BADGE,
    marginTop: -BADGE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: BADGE / 2,
    backgroundColor: C.bg4,
    pointerEvents: 'none',
  },
});
