import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import {
  cancelAnimation,
  scrollTo,
  useAnimatedReaction,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import type Animated from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { overlay } from '@/platform/screen/overlay';

import { M } from '../theme';
import { claim, dragOffset, handleCloses, leaves, releaseSpeed } from './sheetSwipe';

/** The top of every sheet, handle and title, drags it wherever its list stands. */
const GRIP = 48;
const AWAY = { stiffness: 120, damping: 17.5, mass: 1, overshootClamping: true };
const BACK = { ...M.spring.settle, overshootClamping: true };

const now = () => {
  'worklet';
  return Date.now();
};

type Swipe = { least: number; ratio: number; contentPan: boolean };

function useSwipe(onClose: () => void, { least, ratio, contentPan }: Swipe) {
  const { height: windowHeight } = useWindowDimensions();
  const offset = useSharedValue(0);
  const atTop = useSharedValue(true);
  const leaving = useSharedValue(false);
  const held = useSharedValue(false);
  const start = useSharedValue({ x: 0, y: 0, sheetTop: 0, grip: false });
  const takenAt = useSharedValue(0);
  const movedAt = useSharedValue(0);
  const [closings, setClosings] = useState(0);

  const close = () => {
    onClose();
    setClosings((n) => n + 1);
  };

  // Whoever was asked to close may refuse, or ask first: a sheet that is still here comes back into view.
  useEffect(() => {
    if (closings > 0) offset.set(withTiming(0, { duration: M.dur.base, easing: M.ease.out }));
  }, [closings, offset]);

  const leave = (speed: number) => {
    'worklet';
    leaving.set(true);
    offset.set(withSpring(800, { ...AWAY, velocity: Math.max(0, speed) * 1000 }));
  };
  // Closed as soon as it is out of sight: the rest of the way would only hold up the next touch.
  useAnimatedReaction(
    () => leaving.get() && offset.get() >= Math.min(800, windowHeight - start.get().sheetTop),
    (gone, before) => {
      if (!gone || before) return;
      leaving.set(false);
      cancelAnimation(offset);
      scheduleOnRN(close);
    },
  );

  const gesture = Gesture.Pan()
    .maxPointers(1)
    .manualActivation(true)
    .onTouchesDown((event) => {
      const touch = event.allTouches[0];
      if (!touch || held.get()) return;
      const sheetTop = touch.absoluteY - touch.y - offset.get();
      start.set({ x: touch.absoluteX, y: touch.absoluteY, sheetTop, grip: touch.y < GRIP });
    })
    .onTouchesMove((event, manager) => {
      const touch = event.allTouches[0];
      if (!touch || held.get()) return;
      const { x, y, grip } = start.get();
      const whose = claim(touch.absoluteX - x, touch.absoluteY - y, least, ratio);
      if (whose === 'wait') return;
      if (whose === 'take' && (grip || (contentPan && atTop.get()))) manager.activate();
      else manager.fail();
    })
    .onStart((event) => {
      held.set(true);
      scheduleOnRN(overlay.dropClick);
      leaving.set(false);
      takenAt.set(event.absoluteY - offset.get());
    })
    .onUpdate((event) => {
      movedAt.set(now());
      offset.set(dragOffset(event.absoluteY - takenAt.get()));
    })
    .onEnd((event, released) => {
      const speed = releaseSpeed(event.velocityY / 1000, now() - movedAt.get());
      if (released && leaves(event.absoluteY - start.get().y, speed)) leave(speed);
      else offset.set(withSpring(0, { ...BACK, velocity: speed * 1000 }));
    })
    .onFinalize(() => {
      held.set(false);
    });

  const dragStyle = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));

  return { dragStyle, gesture, offset, atTop, held, leaving, leave };
}

/** Drag to close, for a sheet without a scrolling list: a style and a gesture for its view. */
export function useSheetSwipe(onClose: () => void) {
  const { dragStyle, gesture } = useSwipe(onClose, { least: 6, ratio: 1, contentPan: true });
  return { dragStyle, gesture };
}

/**
 * Drag to close, for a sheet whose content may scroll. The sheet takes a drag down over from its list while that is at
 * its top. The list gets its ref, its gesture and its scroll handler from here.
 */
export function useSheetSwipeFull(onClose: () => void, contentPan = true) {
  const { gesture, offset, atTop, held, leaving, leave, dragStyle } = useSwipe(onClose, {
    least: 8,
    ratio: 1.5,
    contentPan,
  });
  const listRef = useAnimatedRef<Animated.ScrollView>();
  const pulled = useSharedValue(false);
  const listGesture = Gesture.Native();

  const onScroll = useAnimatedScrollHandler({
    onScroll: ({ contentOffset: { y } }) => {
      atTop.set(y <= 2);
      if (leaving.get()) return;
      if (held.get()) {
        if (y > 0) scrollTo(listRef, 0, 0, false); // one finger moves one thing
      } else if (y < 0) {
        pulled.set(true);
        offset.set(Math.min(-y * 0.9, 320));
      } else if (pulled.get()) {
        pulled.set(false);
        offset.set(0);
      }
    },
    onEndDrag: ({ contentOffset, velocity }) => {
      if (contentOffset.y < -70) leave(Math.max(0.8, -(velocity?.y ?? 0) || 0));
    },
  });

  return {
    dragStyle,
    offset,
    gesture: gesture.simultaneousWithExternalGesture(listGesture),
    listRef,
    listGesture,
    onScroll,
  };
}

const HANDLE_SLOP = 6;

/** For the grab handle of a sheet that a screen draws itself: nothing moves, a drag down closes. */
export const makeSwipeClose = (onClose?: () => void) =>
  Gesture.Pan()
    .activeOffsetY(HANDLE_SLOP)
    .failOffsetY(-HANDLE_SLOP)
    .onEnd(({ translationX, translationY, velocityY }, released) => {
      const dy = translationY + HANDLE_SLOP; // counted from where the gesture was recognised
      if (!released || !onClose || dy <= Math.abs(translationX)) return;
      if (handleCloses(dy, velocityY / 1000)) scheduleOnRN(onClose);
    });
