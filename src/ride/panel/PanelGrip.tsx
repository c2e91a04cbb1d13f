import { type ReactNode, useMemo } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';

import { dragOffset, isDrag } from './form';

const BACK = { stiffness: 427, damping: 31, mass: 1 };
/** A finger that had stopped before it lifted throws nothing. */
const STOPPED_MS = 80;

const now = () => {
  'worklet';
  return Date.now();
};

export type PanelDrag = {
  /** How far the panel stands from its place. */
  offset: SharedValue<number>;
  /** Gets the way of the finger and its speed, in pixels and milliseconds. */
  onDrop: (dy: number, speed: number) => void;
};

type PanelGripProps = { drag: PanelDrag | null; style?: StyleProp<ViewStyle>; children: ReactNode };

/**
 * The part of the panel that drags it. The buttons for pause and stop lie outside: a gloved thumb that shakes on them
 * has to press, not drag.
 */
export function PanelGrip({ drag, style, children }: PanelGripProps) {
  const from = useSharedValue({ x: 0, y: 0 });
  const movedAt = useSharedValue(0);
  const gesture = useMemo(() => {
    if (!drag) return Gesture.Pan().enabled(false);
    const { offset, onDrop } = drag;
    // One unbroken chain: only then do its callbacks become worklets.
    return Gesture.Pan()
      .maxPointers(1)
      .manualActivation(true)
      .onTouchesDown(({ allTouches: [touch] }) => {
        if (touch) from.set({ x: touch.absoluteX, y: touch.absoluteY });
      })
      .onTouchesMove(({ allTouches: [touch] }, state) => {
        const { x, y } = from.get();
        if (touch && isDrag(touch.absoluteX - x, touch.absoluteY - y)) state.activate();
      })
      .onStart(() => scheduleOnRN(ignoreClickAfterDrag))
      .onUpdate(({ absoluteY }) => {
        movedAt.set(now());
        offset.set(dragOffset(absoluteY - from.get().y));
      })
      .onEnd(({ absoluteY, velocityY }, lifted) => {
        const speed = now() - movedAt.get() > STOPPED_MS ? 0 : velocityY / 1000;
        if (lifted) scheduleOnRN(onDrop, absoluteY - from.get().y, speed);
        offset.set(withSpring(0, BACK));
      });
  }, [drag, from, movedAt]);
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} style={style}>
        {children}
      </View>
    </GestureDetector>
  );
}
