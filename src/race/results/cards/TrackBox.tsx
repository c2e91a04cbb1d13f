/*
 * Draws the box that sums up the rider's track, with a bar for the covered share of the course.
 * Its texts and flags come from trackSummary: a null coverage leaves out the bar, and without a
 * map there is neither a press handler nor an arrow. The bar measures itself first and then slides
 * its fill in from the left.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, M, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type TrackSummary } from './myResult';

/** Green for the share of the course that was ridden, red for the rest. */
export function CoverageBar({ pct }: { pct?: number | null }) {
  // Clamped so that the fill never passes the bar's end: 104 gives 1, and a missing value gives 0.
  const share = Math.min(100, Math.max(0, pct ?? 0)) / 100;
  const still = useReducedMotion();
  const [width, setWidth] = useState(0);
  const filled = useSharedValue(0);
  // Waits for the layout, as the fill is not drawn until the width is known. A new share or width
  // starts again from empty; with reduced motion the share is set at once.
  useEffect(() => {
    if (!width) return;
    filled.set(0);
    filled.set(still ? share : withTiming(share, { duration: 600, easing: M.ease.out }));
  }, [share, still, width, filled]);
  // The fill has the bar's full width and is moved, not resized. At a share of 0.75 and a width of
  // 200 it stands at −50, which leaves the right quarter red.
  const sliding = useAnimatedStyle(() => ({ transform: [{ translateX: (filled.get() - 1) * width }] }));
  return (
    <View style={styles.track} onLayout={(event) => setWidth(event.nativeEvent.layout.width)}>
      {width ? <Animated.View style={[styles.fill, sliding]} /> : null}
    </View>
  );
}

export const TrackBox = ({
  title,
  sub,
  spoken,
  coverage,
  hasMap,
  onOpen,
}: TrackSummary & { onOpen: () => void }) => (
  <MaybeButton
    aria-label={spoken}
    onPress={hasMap && onOpen}
    style={({ pressed }) => [styles.box, pressed && styles.pressed]}
  >
    <Column grow gap={6}>
      <Txt kind="bodySm" weight="700">
        {title}
      </Txt>
      {coverage === null ? null : <CoverageBar pct={coverage} />}
      <Txt kind="note" color={C.mu}>
        {sub}
      </Txt>
    </Column>
    {hasMap ? <Icon name="chevron-forward" size={16} color={C.mu2} /> : null}
  </MaybeButton>
);

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: T.radius.md,
    backgroundColor: C.bg3,
  },
  pressed: { opacity: 0.75 },
  track: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: '#ff2d5566' },
  fill: { flex: 1, backgroundColor: '#22c55e' },
});
