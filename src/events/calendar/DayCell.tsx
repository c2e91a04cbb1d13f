/*
 * Draws one day as a button with its number, its marks and, in the strip of a week, its weekday.
 * It is memoised and compares props by identity, so the caller has to hand over the same Date,
 * dots and callback for a cell to be left alone.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { fmtDay, weekdayOf } from '@/core/time/localDay';
import { WD_SHORT } from '@/core/time/names';
import { Pressable } from '@/platform/screen/Pressable';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Dot } from './dots';

type DayCellProps = {
  d: Date;
  /** In the strip of a week, where it names its weekday itself. */
  dim: boolean;
  /**
   * False for days that fill up the first and last week from the neighbouring months.
   */
  inMonth: boolean;
  isSel: boolean;
  isToday: boolean;
  /** Another day is selected. */
  faded: boolean;
  /**
   * Missing on a day without events, which then gets an empty row of dots of the same height, so
   * the numbers stay level.
   */
  dots?: readonly Dot[];
  onPick: (day: Date) => void;
};

/**
 * Replaces each dot's own colour on the selected day, whose background is the accent; a ring stays
 * a ring.
 */
const DOT_ON_ACCENT = '#2a0f06';

/**
 * A ring is only a border, any other dot is filled; both measure 6 px.
 */
export const DotMark = ({ color, ring }: Dot) => (
  <View style={[styles.dot, ring ? { borderWidth: 1.5, borderColor: color } : { backgroundColor: color }]} />
);

export const DayCell = memo(function DayCell({
  d,
  dim,
  inMonth,
  isSel,
  isToday,
  faded,
  dots = [],
  onPick,
}: DayCellProps) {
  // Selected goes before today, and today before the month: today stays accented even among the
  // days of a neighbouring month.
  const color = isSel ? C.onAcc : isToday ? C.accTxt : inMonth ? C.mu : C.mu3;
  return (
    <Pressable
      role="button"
      aria-label={`${fmtDay(d)}${dots.length > 0 ? ', есть события' : ''}`}
      aria-selected={isSel}
      onPress={() => onPick(d)}
      style={[styles.cell, isSel && styles.selected]}
    >
      {dim ? (
        <Txt kind="note" color={isSel ? C.onAcc : C.mu2} maxFontSizeMultiplier={1.3}>
          {WD_SHORT[weekdayOf(d)]}
        </Txt>
      ) : null}
      <Txt
        kind="h2"
        weight={isSel || isToday ? '900' : '500'}
        color={color}
        maxFontSizeMultiplier={1.3}
        style={faded && styles.fadedNumber}
      >
        {d.getDate()}
      </Txt>
      <View style={[styles.dots, faded && styles.fadedDots]}>
        {dots.map((dot, i) => (
          <DotMark key={i} ring={dot.ring} color={isSel ? DOT_ON_ACCENT : dot.color} />
        ))}
      </View>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  cell: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingVertical: 6,
    borderRadius: T.radius.md,
    backgroundColor: C.bg2,
  },
  selected: { backgroundColor: C.acc },
  dots: { flexDirection: 'row', gap: 2, height: 6 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  fadedNumber: { opacity: 0.4 },
  fadedDots: { opacity: 0.25 },
});
