/*
 * Lets one layer be moved with a pan and resized with a pinch, both at the same time if wanted.
 * The two gestures write into one shared value on the UI thread, and the animated style reads the
 * position from there, so no React render is needed while the fingers move. The parent is told
 * when the first gesture takes hold, and gets a tap, a deletion or a new place when the last one
 * lets go.
 */
import { type ReactNode } from 'react';
import { Dimensions, StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';

import { dragged, type Handling, isHeld, lyingAt, outcomeOf, pinched } from './handling';
import { type Place } from './layers';

type DraggableProps = {
  /** Only where it begins: from then on the fingers lead. */
  layer: Place;
  onChange: (place: Place) => void;
  onTap?: () => void;
  onDragState: (isDragged: boolean) => void;
  onDelete: () => void;
  children: ReactNode;
};

/** A text or a sticker under the fingers. The logic thread hears only that they have come, and what came of it. */
export function Draggable({ layer, onChange, onTap, onDragState, onDelete, children }: DraggableProps) {
  // The layer is read for the first render only; a later change of the prop does not move what is
  // shown.
  const handling = useSharedValue(lyingAt(layer));

  function released(end: Handling) {
    ignoreClickAfterDrag(); // it would land on the text sheet that a tap opens
    onDragState(false);
    const outcome = outcomeOf(end, Dimensions.get('window'));
    if (outcome === 'tap') onTap?.();
    else if (outcome === 'delete') onDelete();
    else onChange({ x: end.x, y: end.y, scale: end.scale });
  }

  // A gesture that joins one already holding the layer keeps its moved mark. Otherwise a drag
  // followed by a pinch could end as a tap.
  const begin = (gesture: Partial<Handling>) => {
    'worklet';
    const was = handling.get();
    if (!isHeld(was)) scheduleOnRN(onDragState, true);
    handling.set({ ...was, ...gesture, moved: isHeld(was) && was.moved });
  };
  const end = (gesture: Partial<Handling>) => {
    'worklet';
    const was = handling.get();
    const now = { ...was, ...gesture };
    handling.set(now);
    // Needs the change from held to free. If the pinch ends while the pan goes on, nothing is
    // reported; the end of the pan then reports once.
    if (isHeld(was) && !isHeld(now)) scheduleOnRN(released, now);
  };

  // The pan takes hold in onBegin, at the touch itself and before any movement, so that a mere tap
  // also passes through begin and end.
  const pan = Gesture.Pan()
    .minDistance(1)
    .averageTouches(true)
    .onBegin(({ absoluteX: x, absoluteY: y }) =>
      begin({ pan: true, panLast: { x: 0, y: 0 }, lastAbs: { x, y } }),
    )
    .onUpdate(({ translationX, translationY, absoluteX: x, absoluteY: y }) =>
      handling.set(dragged(handling.get(), { x: translationX, y: translationY }, { x, y })),
    )
    .onFinalize(() => end({ pan: false }));
  const pinch = Gesture.Pinch()
    .onStart(() => begin({ pinch: true, pinchLast: 1 }))
    .onUpdate(({ scale }) => handling.set(pinched(handling.get(), scale)))
    .onFinalize(() => end({ pinch: false }));

  // The translation stands before the scale, so x and y stay in canvas units however large the
  // layer is.
  const placed = useAnimatedStyle(() => {
    const { x, y, scale } = handling.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });

  return (
    <GestureDetector gesture={Gesture.Simultaneous(pan, pinch)}>
      <Animated.View style={[styles.layer, placed]}>{children}</Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ layer: { position: 'absolute', left: 0, top: 0 } });
