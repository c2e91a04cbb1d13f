/*
 * Draws the pill that names what is being recorded and shows its status beside a coloured dot. The
 * parent passes finished strings and a tone, and the pill keeps no state. With `onPress` it also
 * shows a chevron, as a sign that there is a choice to open.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { C, T, tone } from '@/ui/theme';

import { type StatusTone } from '../phase';

/** For whatever hangs below the pill. */
export const PILL_HEIGHT = 56;

/**
 * The `Record` type makes a tone without a colour a compile error.
 */
const DOTS: Record<StatusTone, string> = {
  ready: '#14b8a6',
  paused: C.gold,
  trouble: C.red,
  hidden: C.mu2,
  fine: '#22c55e',
};

type StatusPillProps = {
  title: string;
  status: string;
  /**
   * Chosen apart from `status`, so the colour can warn of trouble that the text does not mention,
   * such as weak GPS.
   */
  dot: StatusTone;
  /** Without it there is nothing to choose. */
  onPress?: () => void;
};

/** What the ride is recorded for, and who sees it. */
export const StatusPill = memo(function StatusPill({ title, status, dot, onPress }: StatusPillProps) {
  return (
    <MaybeButton
      onPress={onPress}
      aria-label={`${title}, ${status}`}
      accessibilityHint="Выбрать, для чего запись"
      style={({ pressed }) => [styles.pill, pressed && styles.dim]}
    >
      <View style={[styles.dot, { backgroundColor: DOTS[dot] }]} />
      <View style={styles.texts}>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.title}>
          {title}
        </Text>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.status}>
          {status}
        </Text>
      </View>
      {onPress ? <Icon name="chevron-down" size={20} color={C.mu} /> : null}
    </MaybeButton>
  );
});

/**
 * `texts` may shrink, so a long title is cut to one line instead of pushing the chevron out of the
 * pill.
 */
const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    minHeight: PILL_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 14,
    paddingRight: 16,
    borderRadius: PILL_HEIGHT / 2,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: tone('rgba(16,18,23,0.94)', 'rgba(255,255,255,0.96)'),
  },
  dot: { width: 11, height: 11, borderRadius: 6 },
  texts: { flexShrink: 1 },
  title: { ...T.text.h2, color: C.text },
  status: { ...T.text.caption, color: C.mu },
  dim: { opacity: 0.7 },
});
