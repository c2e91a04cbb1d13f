import { type ReactNode, useState } from 'react';
import { Dimensions, ScrollView, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { haptic } from '@/platform/device/haptics';
import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, ink, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { afterDrag, isVertical, type PanelMode } from './panelDrag';

/** The map reaches this far under the panel, to fill its round corners. */
export const PANEL_OVERLAP = 18;
const COMPACT_HEIGHT = 158;
const FOLLOW = 0.35;
const SPRING_BACK = { stiffness: 342, damping: 26, mass: 1 };

type OutingPanelProps = {
  mode: PanelMode;
  onMode: (mode: PanelMode) => void;
  onLeave: () => void;
  /** Always in sight; the panel is dragged by it. */
  head: ReactNode;
  children: ReactNode;
};

export function OutingPanel({ mode, onMode, onLeave, head, children }: OutingPanelProps) {
  const { bottom } = useSafeAreaInsets();
  const [fullHeight] = useState(() => Math.min(Dimensions.get('window').height * 0.6, 600));
  const start = useSharedValue({ x: 0, y: 0 });
  const offset = useSharedValue(0);

  function go(next: PanelMode | 'leave') {
    if (next === 'leave') return onLeave();
    if (next === mode) return;
    haptic('selection');
    onMode(next);
  }
  const release = (travel: number, speed: number) => go(afterDrag(mode, travel, speed));

  const drag = Gesture.Pan()
    .manualActivation(true)
    .onTouchesDown(({ allTouches: [touch] }) => {
      if (touch) start.set({ x: touch.absoluteX, y: touch.absoluteY });
    })
    .onTouchesMove(({ allTouches: [touch] }, state) => {
      const { x, y } = start.get();
      if (touch && isVertical(touch.absoluteX - x, touch.absoluteY - y)) state.activate();
    })
    .onStart(() => scheduleOnRN(ignoreClickAfterDrag))
    .onUpdate(({ absoluteY }) => offset.set((absoluteY - start.get().y) * FOLLOW))
    .onEnd(({ absoluteY, velocityY }, lifted) => {
      offset.set(withSpring(0, SPRING_BACK));
      if (lifted) scheduleOnRN(release, absoluteY - start.get().y, velocityY / 1000);
    });
  const shift = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));

  const isFull = mode === 'full';
  // A head with its sources and its event is taller than the least height, and must not be cut.
  const size = isFull
    ? { height: fullHeight }
    : { minHeight: COMPACT_HEIGHT + bottom, paddingBottom: bottom };
  return (
    <Animated.View style={[styles.panel, size, shift]}>
      <View style={styles.skirt} />
      <GestureDetector gesture={drag}>
        <View collapsable={false} style={styles.head}>
          <View style={styles.grip} />
          {head}
        </View>
      </GestureDetector>
      {isFull ? null : (
        <Pressable role="button" onPress={() => go('full')} style={styles.hint}>
          <Icon name="chevron-up" size={14} color={C.mu2} />
          <Txt kind="note" lines={1}>
            Вверх — детали · вниз — весь трек · (или коснитесь)
          </Txt>
        </Pressable>
      )}
      <ScrollView
        style={isFull ? styles.details : styles.hidden}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 22 }]}
        keyboardShouldPersistTaps="handled"
      >
        {children}
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  panel: {
    marginTop: -PANEL_OVERLAP,
    borderTopLeftRadius: T.radius.sheet,
    borderTopRightRadius: T.radius.sheet,
    backgroundColor: C.bg,
  },
  // What a panel that is pulled up would uncover.
  skirt: { position: 'absolute', top: '100%', left: 0, right: 0, height: 300, backgroundColor: C.bg },
  head: { gap: 6, paddingHorizontal: 16, paddingTop: 8, paddingBottom: 10 },
  grip: { alignSelf: 'center', width: 40, height: 4, borderRadius: 2, backgroundColor: ink(0.28) },
  hint: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 12,
    paddingTop: 2,
    paddingBottom: 12,
  },
  details: { flex: 1 },
  hidden: { display: 'none' },
  content: { gap: 12, paddingHorizontal: 16, paddingTop: 2 },
});
