/*
 * Draws the panel that starts with the shape and place of the start button and spreads to the full
 * width and bottom of the tab. The morph store decides when it exists and when it fades; the
 * shared values here run the motion. Growing is mounted afresh for each start, so they begin from
 * no growth and full opacity.
 */
import { useEffect } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import Animated, {
  interpolate,
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { useStore } from '@/core/state/store';
import { C, M, tone } from '@/ui/theme';

import { START, useDockHeight } from '../dockHeight';
import { type Morph, type Start } from './start';

export const PANEL_TONE = tone('#1d2028', '#ffffff');
/**
 * Paired with the stops 0, 0.7 and 1: the panel tone is reached at 0.7 and held.
 */
const COLOURS = [C.acc, PANEL_TONE, PANEL_TONE];

/** The start button grows into the ride's panel, and fades where that one lies. */
export function MorphPanel({ start }: { start: Start }) {
  const morph = useStore(start.morph);
  return morph ? <Growing {...morph} /> : null;
}

function Growing({ step, height }: Morph) {
  const bottom = useDockHeight() + START.lift;
  const progress = useSharedValue(0);
  // The ride's panel has not told its height yet, so growth aims at half the window until it does.
  const target = useSharedValue(Math.round(useWindowDimensions().height / 2));
  const opacity = useSharedValue(1);

  useEffect(() => progress.set(withTiming(1, { duration: 320, easing: M.ease.sheet })), [progress]);
  useEffect(() => {
    if (height) target.set(withTiming(height, { duration: 120, easing: M.ease.sheet }));
    // These 180 ms end before the 200 or 220 ms after which start.ts removes the panel.
    if (step === 'fades') opacity.set(withTiming(0, { duration: 180 }));
  }, [step, height, target, opacity]);

  const shape = useAnimatedStyle(() => {
    const m = progress.get();
    const top = interpolate(m, [0, 1], [START.radius, 28]);
    return {
      left: START.side * (1 - m),
      right: START.side * (1 - m),
      bottom: bottom * (1 - m),
      height: interpolate(m, [0, 1], [START.height, target.get()]),
      borderTopLeftRadius: top,
      borderTopRightRadius: top,
      borderBottomLeftRadius: START.radius * (1 - m),
      borderBottomRightRadius: START.radius * (1 - m),
      backgroundColor: interpolateColor(m, [0, 0.7, 1], COLOURS),
      opacity: opacity.get(),
    };
  });
  return <Animated.View style={[styles.panel, shape]} />;
}

const styles = StyleSheet.create({ panel: { position: 'absolute', pointerEvents: 'none' } });
