/*
 * Lets a list row slide sideways over its action buttons and keeps one row open across the app.
 * The pan gesture moves `offset` on the display thread, then picks a resting position and reports
 * it to React, which enables the uncovered buttons and puts the row's handle into the shared
 * store. Other rows watch that store and lay a cover over themselves while it holds a handle that
 * is not theirs. Closing goes through the handle, whoever asks for it: an action, the cover,
 * another row's swipe or the owner's ref.
 */
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { createStore, useStore } from '@/core/state/store';
import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';
import { Pressable } from '@/platform/screen/Pressable';

import { Icon, type IconName } from '../Icon';
import { C } from '../theme';
import { isSideways, offsetOf, restAfter } from './swipe';

export type SwipeAction = { label: string; icon: IconName; color: string; onPress: () => void };
export type SwipeHandle = { close(): void; isOpen(): boolean };

/**
 * The width of one action; a side opens by this times the number of its actions, so two make 152.
 */
export const ACT_W = 76;
/**
 * The damping is just under critical, 2 × √470 ≈ 43.4, so the row settles with hardly any
 * overshoot.
 */
const SETTLE = { stiffness: 470, damping: 43, mass: 1 };
const HURRY = { stiffness: 724, damping: 52, mass: 1 };
const NONE: SwipeAction[] = [];

/** At most one row of the whole app is open. */
const openRow = createStore<SwipeHandle | null>(null);
export const closeOpenRow = (): void => openRow.get()?.close();
export const isAnyRowOpen = (): boolean => openRow.get() !== null;

type SwipeRowProps = {
  right?: SwipeAction[];
  left?: SwipeAction[];
  /** The row has taken the finger: whatever else the press had begun is off. */
  onSwipeStart?: () => void;
  ref?: Ref<SwipeHandle>;
  children: ReactNode;
};

/** A list row that slides sideways to uncover action buttons. */
export function SwipeRow({ right = NONE, left = NONE, onSwipeStart, ref, children }: SwipeRowProps) {
  const sides = { left: left.length * ACT_W, right: right.length * ACT_W };
  // Where the row rests between drags, while `offset` is where it is drawn now. Each drag is
  // reckoned from `rest`, so an open row goes on from its open position.
  const rest = useSharedValue(0);
  const offset = useSharedValue(0);
  const finger = useSharedValue({ x: 0, y: 0 });
  const [open, setOpen] = useState<'left' | 'right' | null>(null);

  // Made once and kept in state: the store tells rows apart by the identity of this object, so a
  // new handle on each render would make an open row look closed.
  const [row] = useState(() => {
    const handle: SwipeHandle = {
      isOpen: () => openRow.get() === handle,
      close() {
        // Only the row in the store may go on; otherwise closing this one would clear another
        // row's entry.
        if (!handle.isOpen()) return;
        rest.set(0);
        offset.set(withSpring(0, HURRY));
        setOpen(null);
        openRow.set(null);
      },
    };
    return handle;
  });
  useImperativeHandle(ref, () => row, [row]);
  // A row that goes away while open must leave the store, or the others would stay covered. If
  // another row is open by then, its entry is kept.
  useEffect(() => () => openRow.set((now) => (now === row ? null : now)), [row]);

  const taken = () => {
    ignoreClickAfterDrag();
    // A swipe on a row that is already open continues from there, so only a different row is
    // closed.
    if (!row.isOpen()) closeOpenRow();
    onSwipeStart?.();
  };
  const settled = (position: number) => {
    // A negative position means that the row moved left and uncovered its right side.
    setOpen(position === 0 ? null : position < 0 ? 'right' : 'left');
    // A row that comes to rest at 0 clears the store only if the entry is its own; another row may
    // have opened meanwhile.
    openRow.set((now) => (position !== 0 ? row : now === row ? null : now));
  };

  // Activated by hand, because the slope decides; once it is active, no scroller gets the finger back.
  const drag = Gesture.Pan()
    .enabled(left.length + right.length > 0)
    .manualActivation(true)
    .onTouchesDown(({ allTouches: [touch] }) => {
      if (touch) finger.set({ x: touch.absoluteX, y: touch.absoluteY });
    })
    .onTouchesMove(({ allTouches: [touch] }, state) => {
      const from = finger.get();
      if (touch && isSideways(touch.absoluteX - from.x, touch.absoluteY - from.y)) state.activate();
    })
    .onStart(() => scheduleOnRN(taken))
    .onUpdate(({ absoluteX }) => offset.set(offsetOf(rest.get(), absoluteX - finger.get().x, sides)))
    .onEnd(({ absoluteX, velocityX }, lifted) => {
      // Counted from the first touch, not from the activation, to agree with the updates.
      const dx = absoluteX - finger.get().x;
      // A gesture that was cancelled goes back to where the row rested before. The velocity comes
      // in points per second and is passed on per millisecond.
      const position = lifted ? restAfter(rest.get(), dx, velocityX / 1000, sides) : rest.get();
      rest.set(position);
      offset.set(withSpring(position, SETTLE));
      // The gesture callbacks run on the display thread, and React state can only be set from the
      // other one.
      scheduleOnRN(settled, position);
    });

  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  const press = (action: SwipeAction) => {
    // Closed first, so that the action finds the store already cleared, even if it removes this
    // row.
    row.close();
    action.onPress();
  };
  return (
    <GestureDetector gesture={drag} touchAction="pan-y">
      <View style={styles.row}>
        <Actions actions={left} edge="left" open={open === 'left'} offset={offset} onPress={press} />
        <Actions actions={right} edge="right" open={open === 'right'} offset={offset} onPress={press} />
        <Animated.View style={slide}>
          {children}
          <Cover row={row} />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

type ActionsProps = {
  actions: SwipeAction[];
  edge: 'left' | 'right';
  open: boolean;
  offset: SharedValue<number>;
  onPress: (action: SwipeAction) => void;
};

function Actions({ actions, edge, open, offset, onPress }: ActionsProps) {
  const width = actions.length * ACT_W;
  const shown = useAnimatedStyle(() => {
    const uncovered = edge === 'left' ? offset.get() : -offset.get();
    // Faint for the first 24 points, then quickly clearer: with one action, 76 wide, an offset of
    // 50 is halfway from 24 to 76 and gives 0.575.
    return { opacity: interpolate(uncovered, [0, 24, width], [0, 0.15, 1], Extrapolation.CLAMP) };
  });
  // Below the hook, because hooks must run in the same order even when the number of actions
  // changes.
  if (actions.length === 0) return null;
  return (
    <Animated.View
      style={[styles.actions, { [edge]: 0, width, pointerEvents: open ? 'auto' : 'none' }, shown]}
    >
      {actions.map((action) => (
        <Pressable
          key={action.label}
          onPress={() => onPress(action)}
          accessibilityRole="button"
          accessibilityLabel={action.label}
          style={({ pressed }) => [styles.action, pressed && styles.pressed]}
        >
          <View style={[styles.pill, { backgroundColor: action.color }]}>
            <Icon name={action.icon} size={19} color="#fff" />
          </View>
          <Text numberOfLines={1} style={styles.label}>
            {action.label}
          </Text>
        </Pressable>
      ))}
    </Animated.View>
  );
}

/** While another row is open, a tap on this one only closes that row. Alone here, so that no row is drawn again. */
function Cover({ row }: { row: SwipeHandle }) {
  const open = useStore(openRow);
  // The open row itself gets no cover, so its content can still be pressed.
  if (!open || open === row) return null;
  return (
    <Pressable
      onPress={closeOpenRow}
      accessibilityRole="button"
      accessibilityLabel="Закрыть открытые действия"
      style={StyleSheet.absoluteFill}
    />
  );
}

const styles = StyleSheet.create({
  row: { overflow: 'hidden' },
  actions: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row', alignItems: 'center' },
  action: { width: ACT_W, paddingHorizontal: 3, alignItems: 'center', justifyContent: 'center', gap: 4 },
  pressed: { opacity: 0.7 },
  pill: { width: 64, height: 38, borderRadius: 19, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: 10.5, fontWeight: '600', color: C.mu },
});
