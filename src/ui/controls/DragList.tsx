/*
 * Lays rows out at absolute positions and lets a held one be dragged to another place. A shared
 * map, `slots`, says which place each key has: the dragged row rewrites it on the UI thread, and
 * the other rows watch it and spring to their new places without a React render. On release the
 * order goes to the owner through `onReorder`, and the items that come back set the map again.
 * Screen readers take a shorter path, straight from an action to `onReorder`.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { haptic } from '@/platform/device/haptics';
import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';

import { T } from '../theme';
import { heldTop, keysInOrder, move, slotAt, type Slots, toMap } from './DragListSlots';

const SPRING = { damping: 26, stiffness: 320, mass: 0.9 };
const HOLD_MS = 120;
const LIFT_MS = 140;
const ACTIONS = [
  { name: 'up', label: 'Выше' },
  { name: 'down', label: 'Ниже' },
];

function lifted() {
  haptic('medium');
  ignoreClickAfterDrag(); // the row itself may open something when pressed
}

type DragListProps<Item> = {
  items: readonly Item[];
  /**
   * Keys must be unique, as `slots` holds one place for each.
   */
  keyOf: (item: Item) => string;
  rowHeight: number;
  gap?: number;
  /** Places `handle` where the row wants it. */
  renderRow: (item: Item, row: { handle: ReactNode; index: number }) => ReactNode;
  renderHandle: () => ReactNode;
  /** All keys in their new order. The owner applies it to its items: the list keeps no order of its own. */
  onReorder: (keys: string[]) => void;
};

/** A short list whose rows change places when held by their handle. It does not scroll. */
export function DragList<Item>(props: DragListProps<Item>) {
  const { items, keyOf, rowHeight, gap = 8, renderRow, renderHandle, onReorder } = props;
  const keys = items.map(keyOf);
  // The keys as one string: the array is new at each render, and as a dependency it would reset
  // `slots` in the middle of a drag.
  const order = JSON.stringify(keys);
  const step = rowHeight + gap;
  const slots = useSharedValue(toMap(keys));
  useEffect(() => slots.set(toMap(JSON.parse(order) as string[])), [order, slots]);

  // A row put back where it was is not reported.
  const drop = (dropped: Slots) => {
    const next = keysInOrder(dropped);
    if (JSON.stringify(next) !== order) onReorder(next);
  };
  // Starts from the owner's order, not from `slots`. In a list of three, moving index 2 by 1 gives
  // 3, which is out of range, so nothing happens.
  const moveBy = (index: number, by: number) => {
    const to = index + by;
    if (to >= 0 && to < keys.length) onReorder(keysInOrder(move(toMap(keys), index, to)));
  };

  // Absolute rows give their parent no height, so it is worked out: three rows of 68 with gaps of
  // 8 take 3 * 76 - 8 = 220. An empty list would come to -8, hence the 0.
  return (
    <View style={{ height: Math.max(0, items.length * step - gap) }}>
      {items.map((item, index) => (
        <Row
          key={keys[index]}
          id={keys[index]!}
          index={index}
          count={items.length}
          step={step}
          height={rowHeight}
          slots={slots}
          handle={renderHandle()}
          onDrop={drop}
          onMove={(by) => moveBy(index, by)}
        >
          {(handle) => renderRow(item, { handle, index })}
        </Row>
      ))}
    </View>
  );
}

type RowProps = {
  id: string;
  index: number;
  count: number;
  step: number;
  height: number;
  slots: SharedValue<Slots>;
  handle: ReactNode;
  onDrop: (slots: Slots) => void;
  onMove: (by: number) => void;
  children: (handle: ReactNode) => ReactNode;
};

function Row({ id, index, count, step, height, slots, handle, onDrop, onMove, children }: RowProps) {
  const top = useSharedValue(index * step);
  // Where the row stood when it was lifted; `translationY` counts from there.
  const start = useSharedValue(0);
  const active = useSharedValue(false);
  const lift = useSharedValue(0);

  // A new row may be drawn before the effect has put its key into `slots`; its place is null until
  // then, and it takes its first place without a spring. The held row is left out, since it
  // follows the finger.
  useAnimatedReaction(
    () => (id in slots.get() ? slots.get()[id]! * step : null),
    (place, before) => {
      if (place === null || place === before || active.get()) return;
      top.set(before === null ? place : withSpring(place, SPRING));
    },
    [id, step],
  );

  const drag = Gesture.Pan()
    .activateAfterLongPress(HOLD_MS)
    .onStart(() => {
      active.set(true);
      start.set(top.get());
      lift.set(withTiming(1, { duration: LIFT_MS }));
      scheduleOnRN(lifted);
    })
    .onUpdate(({ translationY }) => {
      top.set(heldTop(start.get() + translationY, step, count));
      const from = slots.get()[id];
      const to = slotAt(top.get(), step, count);
      if (from === undefined || from === to) return;
      // This write is what makes the displaced rows move: their reactions run on it.
      slots.set(move(slots.get(), from, to));
      scheduleOnRN(haptic, 'selection');
    })
    .onFinalize(() => {
      // Finalizing also follows a touch that ended before the hold was long enough; nothing was
      // lifted then, so nothing is dropped.
      if (!active.get()) return;
      active.set(false);
      lift.set(withTiming(0, { duration: LIFT_MS }));
      // The finger may let go between two places, so the row springs to the one it holds in
      // `slots`, or to its index if its key is gone.
      top.set(withSpring((slots.get()[id] ?? index) * step, SPRING));
      scheduleOnRN(onDrop, slots.get());
    });

  // The held row lies above its neighbours and grows to 1.03 of its size as `lift` reaches 1.
  const place = useAnimatedStyle(() => ({
    zIndex: active.get() ? 10 : 0,
    transform: [{ translateY: top.get() }, { scale: 1 + 0.03 * lift.get() }],
  }));
  const shadow = useAnimatedStyle(() => ({ opacity: lift.get() }));

  return (
    <Animated.View style={[styles.row, { height }, place]}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.shadow, shadow]} />
      {children(
        <GestureDetector gesture={drag}>
          <View
            accessible
            accessibilityRole="button"
            accessibilityLabel="Переместить"
            accessibilityHint="Удерживайте и тяните, чтобы поменять порядок"
            accessibilityActions={ACTIONS}
            onAccessibilityAction={({ nativeEvent }) => onMove(nativeEvent.actionName === 'up' ? -1 : 1)}
          >
            {handle}
          </View>
        </GestureDetector>,
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0 },
  // A layer of its own: only its opacity moves, so the shadow is drawn once.
  shadow: { borderRadius: T.radius.md, boxShadow: '0 10px 18px rgba(0,0,0,0.5)' },
});
