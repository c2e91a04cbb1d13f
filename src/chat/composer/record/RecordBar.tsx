/*
 * Shows how far a recording has come. While `rec.started` is 0 the capsule holds a spinner and a
 * line naming the device that is being prepared; a start time swaps these for a blinking dot and a
 * running clock. Until the recording is locked, a hint to slide left sways at the capsule's end.
 * After the lock no finger is down to slide, so the hint goes and a bin button calls `onCancel`
 * instead.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeInRight, useAnimatedStyle, withRepeat, withTiming } from 'react-native-reanimated';

import { mmss } from '@/core/time/mmss';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { useEndless } from '@/ui/motion/endless';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ComposerRecording } from '../../records';

const HEIGHT = 44;
/**
 * Shorter than a second, so that the shown second turns at most about 200 ms late. Ticks that give
 * the same number cause no new drawing of the clock.
 */
const TICK_MS = 200;

export const RecordBar = ({ rec, onCancel }: { rec: ComposerRecording; onCancel: () => void }) => (
  <Animated.View entering={FadeInRight.duration(160)} style={styles.bar}>
    {rec.locked ? (
      <IconButton
        bare
        icon="trash-outline"
        label="Удалить запись"
        size={HEIGHT}
        color={C.red}
        onPress={onCancel}
      />
    ) : null}
    <View style={styles.capsule}>
      {rec.started ? (
        <Clock key={rec.started} started={rec.started} />
      ) : (
        <>
          <Spinner size={16} />
          <Txt kind="bodySm" color={C.mu} lines={1} grow>
            {`Готовлю ${rec.mode === 'voice' ? 'микрофон' : 'камеру'}…`}
          </Txt>
        </>
      )}
      {rec.locked ? null : <SlideHint />}
    </View>
  </Animated.View>
);

/**
 * -1 repeats without end and `true` runs every other pass backwards, so the value swings instead
 * of jumping back.
 */
const blink = () => withRepeat(withTiming(1, { duration: 600 }), -1, true);
const nudge = () => withRepeat(withTiming(1, { duration: 700 }), -1, true);

function Clock({ started }: { started: number }) {
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    // Worked out from the start time, not counted up, so late or skipped ticks add no error: 12
    // 400 ms after `started` gives 12. A start time ahead of the clock shows 0.
    const tick = () => setSeconds(Math.max(0, Math.floor((Date.now() - started) / 1000)));
    const timer = setInterval(tick, TICK_MS);
    return () => clearInterval(timer);
  }, [started]);
  const swing = useEndless(blink);
  // Between full opacity and 0.25: the dot dims but doesn't vanish.
  const blinking = useAnimatedStyle(() => ({ opacity: 1 - 0.75 * swing.get() }));
  return (
    <>
      <Animated.View style={[styles.dot, blinking]} />
      <Txt role="timer" kind="h2" grow style={T.text.num}>
        {mmss(seconds)}
      </Txt>
    </>
  );
}

function SlideHint() {
  const swing = useEndless(nudge);
  const nudging = useAnimatedStyle(() => ({ transform: [{ translateX: -6 * swing.get() }] }));
  return (
    <Animated.View style={[styles.slide, nudging]}>
      <Icon name="chevron-back" size={14} color={C.mu} />
      <Txt kind="caption" color={C.mu}>
        Влево — отмена
      </Txt>
    </Animated.View>
  );
}

const row = { flexDirection: 'row', alignItems: 'center' } as const;

const styles = StyleSheet.create({
  bar: { ...row, flex: 1 },
  capsule: {
    ...row,
    flex: 1,
    gap: 8,
    height: HEIGHT,
    paddingLeft: 14,
    // The held button grows over the capsule's end.
    paddingRight: 18,
    borderRadius: HEIGHT / 2,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg3,
  },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: C.red },
  slide: row,
});
