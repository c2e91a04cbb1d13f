import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';

import { Ring } from '@/ui/controls/Ring';
import { M } from '@/ui/theme';

/** As often as a new share comes: the arc glides from each to the next. */
const GLIDE = { duration: 100, easing: M.ease.linear, reduceMotion: ReduceMotion.Never };

type ProgressRingProps = { size: number; stroke: number; color: string; share: number };

/** Lies over its parent, a square of the same size. */
export function ProgressRing({ share, ...look }: ProgressRingProps) {
  const progress = useSharedValue(share);
  useEffect(() => progress.set(withTiming(share, GLIDE)), [progress, share]);
  return (
    <View style={[StyleSheet.absoluteFill, styles.untouched]}>
      <Ring {...look} track="transparent" progress={progress} />
    </View>
  );
}

const styles = StyleSheet.create({ untouched: { pointerEvents: 'none' } });
