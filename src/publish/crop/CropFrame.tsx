import { type Ref, useImperativeHandle } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';

import { type CropArea } from '@/media/edit';
import { SmartImage } from '@/ui/media/SmartImage';

import { atRest, centred, coverOf, cropAreaOf, moved, type Stage } from './framing';

export type CropFrameHandle = { area(): CropArea };

const THIRDS = ['33.3%', '66.6%'] as const;

/** The photo under its frame. It begins centred: another stage needs another key. */
export function CropFrame({ uri, stage, ref }: { uri: string; stage: Stage; ref: Ref<CropFrameHandle> }) {
  const framing = useSharedValue(centred(stage));
  useImperativeHandle(ref, () => ({ area: () => cropAreaOf(stage, framing.get().now) }));

  const pan = Gesture.Pan()
    .minDistance(1)
    .averageTouches(true)
    .onChange(({ changeX, changeY }) => framing.set(moved(framing.get(), stage, changeX, changeY, 1)))
    .onEnd(() => framing.set(atRest(framing.get().now)));
  const lastScale = useSharedValue(1);
  const pinch = Gesture.Pinch()
    .onStart(() => lastScale.set(1))
    .onUpdate(({ scale }) => {
      framing.set(moved(framing.get(), stage, 0, 0, scale / Math.max(0.01, lastScale.get())));
      lastScale.set(scale);
    })
    .onEnd(() => framing.set(atRest(framing.get().now)));

  const width = stage.photo.width * coverOf(stage);
  const height = stage.photo.height * coverOf(stage);
  // A view grows about its centre, while the offset is that of its corner.
  const placed = useAnimatedStyle(() => {
    const { z, tx, ty } = framing.get().now;
    return {
      transform: [
        { translateX: tx + (width * (z - 1)) / 2 },
        { translateY: ty + (height * (z - 1)) / 2 },
        { scale: z },
      ],
    };
  });

  return (
    <GestureDetector gesture={Gesture.Simultaneous(pan, pinch)}>
      <View collapsable={false} role="img" aria-label="Кадр" style={[styles.frame, stage.frame]}>
        <Animated.View style={[styles.photo, { width, height }, placed]}>
          <SmartImage uri={uri} style={StyleSheet.absoluteFill} />
        </Animated.View>
        <View style={[StyleSheet.absoluteFill, styles.border]}>
          {THIRDS.map((left) => (
            <View key={left} style={[styles.guide, { left, top: 0, bottom: 0, width: 1 }]} />
          ))}
          {THIRDS.map((top) => (
            <View key={top} style={[styles.guide, { top, left: 0, right: 0, height: 1 }]} />
          ))}
        </View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden', backgroundColor: '#111' },
  photo: { position: 'absolute', left: 0, top: 0, pointerEvents: 'none' },
  border: { borderWidth: 1.5, borderRadius: 2, borderColor: 'rgba(255,255,255,0.85)', pointerEvents: 'none' },
  guide: { position: 'absolute', backgroundColor: 'rgba(255,255,255,0.28)' },
});
