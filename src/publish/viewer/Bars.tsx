import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { Row } from '@/ui/layout';
import { M } from '@/ui/theme';

import { PHOTO_MS } from './playing';

/** A bar for each story of the author. `children` fill the current one. */
export const Bars = ({ count, index, children }: { count: number; index: number; children: ReactNode }) => (
  <Row accessible role="img" aria-label={`История ${index + 1} из ${count}`} gap={4} style={styles.bars}>
    {Array.from({ length: count }, (_, i) => (
      <View key={i} style={[styles.track, i < index && styles.white]}>
        {i === index ? children : null}
      </View>
    ))}
  </Row>
);

// The motion is the information: it runs under reduced motion too.
const over = (duration: number) => ({ duration, easing: M.ease.linear, reduceMotion: ReduceMotion.Never });

function Fill({ share }: { share: SharedValue<number> }) {
  const width = useAnimatedStyle(() => ({ width: `${share.get() * 100}%` }));
  return <Animated.View style={[styles.white, styles.fill, width]} />;
}

/** A photo's clock. It stands while it is held, and goes on from there. */
export function PhotoFill({ held, onEnd }: { held: boolean; onEnd: () => void }) {
  const share = useSharedValue(0);
  const leftMs = useRef(PHOTO_MS);
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    if (held) return;
    const endsAt = Date.now() + leftMs.current;
    const timer = setTimeout(() => end(), leftMs.current);
    share.set(withTiming(1, over(leftMs.current)));
    return () => {
      clearTimeout(timer);
      cancelAnimation(share);
      leftMs.current = Math.max(0, endsAt - Date.now());
    };
  }, [held, share]);
  return <Fill share={share} />;
}

export const TICK_SEC = 0.2;

/** Glides from one report of the player to the next. */
export function VideoFill({ progress }: { progress: number }) {
  const share = useSharedValue(0);
  useEffect(() => share.set(withTiming(progress, over(TICK_SEC * 1000))), [progress, share]);
  return <Fill share={share} />;
}

const styles = StyleSheet.create({
  bars: { paddingHorizontal: 10, paddingTop: 8 },
  track: {
    flex: 1,
    height: 3,
    overflow: 'hidden',
    borderRadius: 2,
    backgroundColor: 'rgba(255,255,255,0.3)',
  },
  white: { backgroundColor: '#fff' },
  fill: { height: 3 },
});
