// The page's own pull would reload the app, and react-native-web draws nothing here: this is the phone's gesture.
import { useEffect, useRef } from 'react';
import { ActivityIndicator, type RefreshControlProps, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { overlay } from './overlay';

/** How far the wheel hangs down when letting go refreshes. The finger goes twice as far. */
const FULL = 60;
/**
 * Pixels the finger may move before the touch is judged a pull or something else.
 */
const SLOP = 10;

export function RefreshControl(props: RefreshControlProps) {
  const {
    refreshing,
    onRefresh,
    enabled = true,
    tintColor,
    progressBackgroundColor,
    style,
    children,
  } = props;
  const view = useRef<View>(null);
  // True from the start, since a list that has not scrolled yet has sent no event.
  const atTop = useSharedValue(true);
  const finger = useSharedValue({ x: 0, y: 0 });
  const hangs = useSharedValue(0);

  useEffect(() => {
    // The first child has to be the list, so the wheel is drawn after `children`. Scroll events do
    // not bubble: the listener sits on the list itself.
    const list = (view.current as unknown as HTMLElement).firstElementChild!;
    const onScroll = () => atTop.set(list.scrollTop <= 0);
    list.addEventListener('scroll', onScroll);
    const letPull = overlay.keepPullDown(view.current!);
    return () => {
      letPull();
      list.removeEventListener('scroll', onScroll);
    };
  }, [atTop]);
  // The caller's `refreshing` holds the wheel at 60 and sends it back to 0. If `onRefresh` does
  // not set it, the wheel just goes back.
  useEffect(() => hangs.set(withTiming(refreshing ? FULL : 0)), [refreshing, hangs]);

  const pull = Gesture.Pan()
    .enabled(enabled && !refreshing)
    .manualActivation(true)
    .onTouchesDown(({ allTouches: [touch] }) => {
      if (touch) finger.set({ x: touch.absoluteX, y: touch.absoluteY });
    })
    .onTouchesMove(({ allTouches: [touch] }, state) => {
      if (!touch) return;
      const dx = Math.abs(touch.absoluteX - finger.get().x);
      const dy = touch.absoluteY - finger.get().y;
      // At the top of the list, 12 down and 5 aside starts the pull. The same move in a scrolled
      // list fails it, as does 12 up. Up to 10 either way leaves it open.
      if (dy > SLOP && dy > dx && atTop.get()) state.activate();
      else if (Math.max(dx, Math.abs(dy)) > SLOP) state.fail();
    })
    .onStart(() => overlay.dropClick())
    .onUpdate(({ absoluteY }) => hangs.set(Math.min(1.4 * FULL, (absoluteY - finger.get().y) / 2)))
    .onEnd((_event, released) => {
      // The wheel hangs at half the finger's way: 120 down gives 60 and refreshes, 100 gives 50
      // and does not. It stops at 84. A cancelled drag never refreshes.
      if (released && hangs.get() >= FULL) onRefresh?.();
      hangs.set(withTiming(0)); // unless the refresh has begun: then it stays
    });

  // At rest the wheel is clear and 40 above the edge, its own height: 22 and twice 9 of padding.
  // At 60 it is opaque and 20 below.
  const wheel = useAnimatedStyle(() => ({
    opacity: Math.min(1, hangs.get() / FULL),
    transform: [{ translateY: hangs.get() - 40 }],
  }));
  return (
    <GestureDetector gesture={pull} touchAction="pan-y">
      <View ref={view} style={style}>
        {children}
        <Animated.View
          aria-hidden
          style={[styles.wheel, { backgroundColor: progressBackgroundColor }, wheel]}
        >
          <ActivityIndicator size={22} color={tintColor} />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  wheel: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    padding: 9,
    borderRadius: 20,
    pointerEvents: 'none',
    boxShadow: '0 2px 6px rgba(0,0,0,0.3)',
  },
});
