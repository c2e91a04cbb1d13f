import {
  fmtDay,
  fmtDays,
  mondayOf,
  monthStart,
  plusDays,
  type RangeMode,
  sameDay,
  weekdayOf,
} from '@/core/time/localDay';
import { MONTHS_NOM, WD_UP } from '@/core/time/names';

/** What the grid shows, and with it the period whose events are listed. */
export type Grid = {
  /** A day of the week or the month in sight. */
  anchor: Date;
  selected: Date | null;
  isMonthOpen: boolean;
  /** The rider has moved or toggled the grid since the last reset. */
  isWeekChosen: boolean;
};

export const gridAt = (today: Date): Grid => ({
  anchor: today,
  selected: null,
  isMonthOpen: false,
  isWeekChosen: false,
});

/** Until the rider moves the grid, it goes along with the date: the app may stay open over a Sunday night. */
export const atDate = (grid: Grid, today: Date): Grid =>
  modeOf(grid) === 'none' && !sameDay(grid.anchor, today) ? gridAt(today) : grid;

/** A second tap lets the day go. */
export const picked = (grid: Grid, day: Date): Grid => ({
  ...grid,
  anchor: day,
  selected: grid.selected && sameDay(grid.selected, day) ? null : day,
});

export const moved = (grid: Grid, by: number): Grid => ({
  ...grid,
  anchor: grid.isMonthOpen ? monthStart(grid.anchor, by) : plusDays(grid.anchor, 7 * by),
  selected: null,
  isWeekChosen: true,
});

export const toggled = (grid: Grid): Grid => ({
  ...grid,
  selected: grid.isMonthOpen ? grid.selected : null,
  isMonthOpen: !grid.isMonthOpen,
  isWeekChosen: true,
});

export function modeOf({ selected, isMonthOpen, isWeekChosen }: Grid): RangeMode {
  if (selected) return 'day';
  if (isMonthOpen) return 'month';
  return isWeekChosen ? 'week' : 'none';
}

/** The weeks in sight, each from Monday to Sunday. */
export function weeksOf(anchor: Date, isMonthOpen: boolean): Date[][] {
  const [first, next] = isMonthOpen
    ? [monthStart(anchor), monthStart(anchor, 1)]
    : [anchor, plusDays(anchor, 1)];
  const weeks: Date[][] = [];
  for (let monday = mondayOf(first); monday < next; monday = plusDays(monday, 7))
    weeks.push(WD_UP.map((_, i) => plusDays(monday, i)));
  return weeks;
}

const weekLabel = (day: Date) => fmtDays(mondayOf(day), plusDays(mondayOf(day), 6));
const monthLabel = (day: Date) => `${MONTHS_NOM[day.getMonth()]} ${day.getFullYear()}`;

export const gridTitle = ({ anchor, isMonthOpen }: Grid): string =>
  isMonthOpen ? monthLabel(anchor) : weekLabel(anchor);

const LABELS: Record<RangeMode, (day: Date) => string> = {
  none: () => '',
  day: (day) => `${WD_UP[weekdayOf(day)]}, ${fmtDay(day)}`,
  week: (day) => `НЕДЕЛЯ ${weekLabel(day)}`,
  month: monthLabel,
};

/** "ПН, 12 МАЯ", "НЕДЕЛЯ 12–18 МАЯ", "МАЙ 2025" */
export const rangeLabel = (grid: Grid): string =>
  LABELS[modeOf(grid)](grid.selected ?? grid.anchor).toUpperCase();

/** By how much a finger's way moves the grid: to the left is forward. */
export function swipeStep(dx: number, dy: number): number {
  'worklet';
  return Math.abs(dx) > 40 && Math.abs(dx) > Math.abs(dy) ? -Math.sign(dx) : 0;
}
