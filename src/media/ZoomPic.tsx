import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { SmartImage } from '@/ui/media/SmartImage';

import { boundedOffset, DOUBLE_TAP_SCALE, isZoomed, pinchedScale } from './zoom';

type ZoomPicProps = {
  uri?: string | null;
  width: number;
  height: number;
  /** A pager around it must not swipe while it is zoomed. */
  onZoom?: (zoomed: boolean) => void;
  mostScale?: number;
  /** It stands in a page that scrolls up and down, not in a pager. */
  inPage?: boolean;
  /** A picture of the caller's own, in place of `uri`. */
  children?: ReactNode;
};

/** A whole picture that a pinch or a double tap enlarges, and a finger then moves. */
export function ZoomPic({ uri, width, height, onZoom, mostScale = 5, inPage, children }: ZoomPicProps) {
  const [zoomed, setZoomed] = useState(false);
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  const baseScale = useSharedValue(1);
  const baseOffset = useSharedValue({ x: 0, y: 0 });

  const report = (now: boolean) => {
    setZoomed(now);
    onZoom?.(now);
  };
  const settleAt = (next: number) => {
    'worklet';
    scale.set(withTiming(next));
    x.set(withTiming(boundedOffset(x.get(), width, next)));
    y.set(withTiming(boundedOffset(y.get(), height, next)));
    scheduleOnRN(report, isZoomed(next));
  };

  const pinch = Gesture.Pinch()
    .onStart(() => baseScale.set(scale.get()))
    .onUpdate((event) => scale.set(pinchedScale(baseScale.get(), event.scale, mostScale)))
    .onEnd(() => settleAt(isZoomed(scale.get()) ? scale.get() : 1));
  const pan = Gesture.Pan()
    .enabled(zoomed)
    .averageTouches(true)
    .onStart(() => baseOffset.set({ x: x.get(), y: y.get() }))
    .onUpdate(({ translationX, translationY }) => {
      x.set(boundedOffset(baseOffset.get().x + translationX, width, scale.get()));
      y.set(boundedOffset(baseOffset.get().y + translationY, height, scale.get()));
    });
  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .maxDistance(24)
    .onEnd((_event, recognised) => {
      if (recognised) settleAt(isZoomed(scale.get()) ? 1 : DOUBLE_TAP_SCALE);
    });

  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }));

  return (
    <GestureDetector
      gesture={Gesture.Race(doubleTap, Gesture.Simultaneous(pinch, pan))}
      // A browser scrolls what is around it only while it is allowed to.
      touchAction={zoomed ? 'none' : inPage ? 'pan-y' : 'pan-x'}
    >
      <View collapsable={false} style={[styles.box, { width, height }]}>
        <Animated.View style={[styles.picture, moved]}>
          {children ?? <SmartImage uri={uri} fit="contain" style={styles.picture} />}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  picture: { flex: 1, pointerEvents: 'none' },
});
