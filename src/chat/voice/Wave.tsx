import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';

import { C, ink } from '@/ui/theme';

import { LONG_PRESS_MS, ON_OWN } from '../bubbleLook';
import { BAR, within } from './bars';

const SPOKEN_STEP = 0.1;
const STEPS = [{ name: 'increment' }, { name: 'decrement' }];

type WaveProps = {
  bars: number[];
  /** How many of the bars have been played. */
  played: number;
  mine: boolean;
  disabled: boolean;
  /** From 0 to 1. */
  onSeek: (share: number) => void;
};

export const Wave = memo(function Wave({ bars, played, mine, disabled, onSeek }: WaveProps) {
  const width = bars.length * (BAR.width + BAR.gap) - BAR.gap;
  // A narrow bubble moves the bars closer together.
  const [shownWidth, setShownWidth] = useState(width);
  const seek = (share: number) => void (disabled || onSeek(within(share, 0, 1)));
  const tap = Gesture.Tap()
    .maxDuration(LONG_PRESS_MS)
    .maxDistance(12)
    .onEnd(({ x }, isTap) => {
      if (isTap) scheduleOnRN(seek, x / shownWidth);
    });
  // An own bubble is orange in both appearances.
  const [done, ahead] = mine ? [ON_OWN, 'rgba(255,255,255,0.42)'] : [C.acc, ink(0.26)];
  return (
    <GestureDetector gesture={tap} touchAction="pan-y">
      <View
        accessible
        role="slider"
        aria-label="Перемотать голосовое"
        aria-disabled={disabled}
        aria-valuemin={0}
        aria-valuemax={bars.length}
        aria-valuenow={played}
        accessibilityActions={STEPS}
        onAccessibilityAction={({ nativeEvent: { actionName } }) =>
          seek(played / bars.length + (actionName === 'increment' ? SPOKEN_STEP : -SPOKEN_STEP))
        }
        onLayout={({ nativeEvent }) => setShownWidth(nativeEvent.layout.width || width)}
        style={[styles.wave, { width }]}
      >
        {bars.map((height, i) => (
          <View key={i} style={[styles.bar, { height, backgroundColor: i < played ? done : ahead }]} />
        ))}
      </View>
    </GestureDetector>
  );
});

const REACH = 8;

const styles = StyleSheet.create({
  wave: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    maxWidth: '100%',
    height: BAR.most + 2 * REACH,
    marginVertical: -REACH,
  },
  bar: { width: BAR.width, borderRadius: BAR.width / 2 },
});
