/*
 * Draws the week strip or the month and turns arrows, swipes, taps and the toggle into updates of
 * one grid state that the parent owns. The helpers of the period compute each next grid, so that
 * here only the slide and the place of the finger are kept, as shared values. An arrow moves the
 * grid at once. A swipe first slides the old days out, and only the end of that animation calls
 * the same move, after which the new days slide in.
 */
import { type Dispatch, memo, type SetStateAction, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { dayKey } from '@/core/time/civilDay';
import { sameDay } from '@/core/time/localDay';
import { WD_SHORT } from '@/core/time/names';
import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, M, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { eventMeta } from '../vocabulary';
import { DayCell, DotMark } from './DayCell';
import { type DotIndex } from './dots';
import { useSmoothLayout } from './motion';
import { type Grid, gridTitle, moved, picked, swipeStep, toggled, weeksOf } from './period';

/**
 * The setter must take an updater function, since each change here is worked out from the grid of
 * that moment; the dots are looked up by the key of a day.
 */
type GridProps = { grid: Grid; setGrid: Dispatch<SetStateAction<Grid>>; today: Date; dots: DotIndex };

/**
 * How far the days have travelled when they are fully out of sight.
 */
const SLIDE_PX = 55;
/**
 * Looked up once, as the module loads. The labels serve as keys in the legend, so no two of these
 * kinds may share one.
 */
const LEGEND = ['RACE', 'FRIENDLY', 'TOUR', 'TRAINING'].map(eventMeta);

/** The days leave to one side, and those of the next week or month come from the other. */
function useSwipe(move: (by: number) => void) {
  const aside = useSharedValue(0); // 0 in place; −1 and 1 out of sight
  // A shared value, so that the gesture's callbacks write and read it without a render.
  const finger = useSharedValue({ x: 0, y: 0 });

  const arrive = (by: number) => {
    // The days are exchanged while their opacity is 0. For by = 1 the old ones have gone to −1,
    // that is 55 px to the left; the new ones are then put at 1, 55 px to the right, and run back
    // to 0.
    move(by);
    aside.set(by);
    aside.set(withTiming(0, { duration: 170, easing: M.ease.out }));
  };
  const leave = (by: number) =>
    aside.set(
      withTiming(-by, { duration: 120, easing: M.ease.out }, (finished) => {
        // An animation that was interrupted reports false and moves nothing: a second swipe within
        // the 120 ms takes over, and the grid moves once, not twice.
        if (finished) scheduleOnRN(arrive, by);
      }),
    );

  // From where the finger came down: a pan's own translation starts only where it became active.
  const swipe = Gesture.Pan()
    .activeOffsetX([-20, 20])
    .failOffsetY([-22, 22])
    .onBegin(({ absoluteX, absoluteY }) => finger.set({ x: absoluteX, y: absoluteY }))
    .onStart(() => scheduleOnRN(ignoreClickAfterDrag))
    .onEnd(({ absoluteX, absoluteY }, lifted) => {
      // Zero stands for a swipe too short or too steep; a finger going left gives 1, the next
      // period. A gesture that was cancelled comes with a false flag and is dropped too.
      const by = swipeStep(absoluteX - finger.get().x, absoluteY - finger.get().y);
      if (lifted && by !== 0) scheduleOnRN(leave, by);
    });

  const sliding = useAnimatedStyle(() => ({
    opacity: 1 - Math.abs(aside.get()),
    transform: [{ translateX: SLIDE_PX * aside.get() }],
  }));
  return { swipe, sliding };
}

/** A week or a month, with a dot for each kind of event on a day. */
export const CalendarGrid = memo(function CalendarGrid(props: GridProps) {
  const { grid, setGrid } = props;
  // Works from the newest grid, not from that of the render: a swipe calls this only after its
  // animation, when the grid may have changed.
  const move = (by: number) => setGrid((now) => moved(now, by));
  const { swipe, sliding } = useSwipe(move);
  const smoothLayout = useSmoothLayout();
  // On the web the pan-y setting leaves vertical scrolling to the browser, so the page can still
  // be scrolled with a finger on the grid.
  return (
    <GestureDetector gesture={swipe} touchAction="pan-y">
      <View style={styles.box}>
        <Row>
          <IconButton bare icon="chevron-back" label="Назад" color={C.mu} onPress={() => move(-1)} />
          <Txt kind="h2" center grow aria-live="polite">
            {gridTitle(grid)}
          </Txt>
          <IconButton bare icon="chevron-forward" label="Вперёд" color={C.mu} onPress={() => move(1)} />
        </Row>
        <Animated.View style={sliding}>
          <Days {...props} />
        </Animated.View>
        <Pressable
          role="button"
          aria-label={grid.isMonthOpen ? 'Свернуть до недели' : 'Развернуть на месяц'}
          style={styles.toggle}
          onPress={() => {
            smoothLayout();
            setGrid(toggled);
          }}
        >
          <Icon name={grid.isMonthOpen ? 'chevron-up' : 'chevron-down'} size={18} color={C.mu2} />
        </Pressable>
      </View>
    </GestureDetector>
  );
});

function Days({ grid: { anchor, selected, isMonthOpen }, setGrid, today, dots }: GridProps) {
  // Kept while the anchor and the mode stay, so the cells get the same Date objects and their memo
  // can hold.
  const weeks = useMemo(() => weeksOf(anchor, isMonthOpen), [anchor, isMonthOpen]);
  // One stable function for all the cells. When the selection goes from one day to another among
  // the same weeks, only those two cells have changed props.
  const pick = useCallback((day: Date) => setGrid((now) => picked(now, day)), [setGrid]);
  return (
    <>
      {isMonthOpen ? (
        <Row gap={2} style={styles.weekdays}>
          {WD_SHORT.map((name) => (
            <Txt key={name} kind="note" center grow>
              {name}
            </Txt>
          ))}
        </Row>
      ) : null}
      {weeks.map((week, i) => (
        <Row key={i} gap={2}>
          {week.map((day) => {
            // With nothing selected no day is either selected or faded. The keys are the weekday
            // and the week's index, so a move to another period reuses the cells in their places.
            const isSel = selected !== null && sameDay(day, selected);
            return (
              <DayCell
                key={day.getDay()}
                d={day}
                dim={!isMonthOpen}
                inMonth={day.getMonth() === anchor.getMonth()}
                isSel={isSel}
                isToday={sameDay(day, today)}
                faded={selected !== null && !isSel}
                dots={dots.get(dayKey(day))}
                onPick={pick}
              />
            );
          })}
        </Row>
      ))}
      {isMonthOpen ? (
        <Row wrap style={styles.legend}>
          {LEGEND.map(({ label, color }) => (
            <Row key={label} gap={5}>
              <DotMark color={color} ring={false} />
              <Txt kind="note">{label}</Txt>
            </Row>
          ))}
        </Row>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  box: {
    paddingHorizontal: 8,
    paddingTop: 4,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
    overflow: 'hidden',
    userSelect: 'none',
  },
  weekdays: { marginBottom: 4 },
  legend: { justifyContent: 'center', columnGap: 14, marginTop: 8 },
  toggle: { height: 36, alignItems: 'center', justifyContent: 'center' },
});
