import { Gesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';

import { type PlayingEvent, swipeOf } from './playing';

const AWAY = { stiffness: 120, damping: 17.5, mass: 1, overshootClamping: true };
const BACK = { stiffness: 300, damping: 28, mass: 1, overshootClamping: true };

/** Sideways to another story, down to leave. */
export function useSwipes(tell: (event: PlayingEvent) => void) {
  const offset = useSharedValue(0);
  const finger = useSharedValue({ x: 0, y: 0 });
  const isDragged = useSharedValue(false);

  const say = (type: ReturnType<typeof swipeOf>) => tell({ type });
  const taken = () => {
    ignoreClickAfterDrag();
    tell({ type: 'pause' });
  };

  // Distances count from where the finger came down, not from where the drag was recognised.
  const gesture = Gesture.Pan()
    .activeOffsetX([-14, 14])
    .activeOffsetY([-14, 14])
    .onBegin(({ absoluteX: x, absoluteY: y }) => finger.set({ x, y }))
    .onStart(() => {
      isDragged.set(true);
      scheduleOnRN(taken);
    })
    .onUpdate(({ absoluteY }) => offset.set(Math.max(0, absoluteY - finger.get().y)))
    .onEnd(({ absoluteX, absoluteY, velocityY }, lifted) => {
      isDragged.set(false);
      const swipe = lifted
        ? swipeOf(absoluteX - finger.get().x, absoluteY - finger.get().y, velocityY)
        : 'resume';
      if (swipe === 'close') {
        offset.set(
          withSpring(900, { ...AWAY, velocity: Math.max(0, velocityY) }, () => scheduleOnRN(say, swipe)),
        );
        return;
      }
      offset.set(
        swipe === 'resume' && offset.get() > 0 ? withSpring(0, { ...BACK, velocity: velocityY }) : 0,
      );
      scheduleOnRN(say, swipe);
    });

  return {
    gesture,
    style: useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] })),
    /** A press also ends when a drag takes its finger over: then the story stays paused. */
    onPressOut: () => isDragged.get() || tell({ type: 'resume' }),
  };
}
