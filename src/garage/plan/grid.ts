import { type MaintenanceReminder } from '../records';

export type MarkKind = 'over' | 'done' | 'dot' | 'next';
/** A work's id → the engine hours at which it was last done. */
export type DoneHours = ReadonlyMap<string, number>;

const STEP = 10;
const COLUMNS = 6;
/** Sums of hours are not exact: 47.3 + 12.7 must fall into the column 60. */
const TOLERANCE = 0.001;
/** An interval of nothing would never leave its column. */
const MOST_DUES = 24;

/** Six marks of engine hours around the current reading. */
export function columns(hours: number): number[] {
  const start = Math.max(STEP, Math.floor(hours / STEP) * STEP - STEP);
  return Array.from({ length: COLUMNS }, (_, i) => start + i * STEP);
}

export const currentColumn = (cols: readonly number[], hours: number): number =>
  Math.max(
    0,
    cols.findIndex((column) => column >= hours - TOLERANCE),
  );

/** -1 beyond the last one. */
const columnOf = (cols: readonly number[], value: number) =>
  cols.findIndex((column) => value <= column + TOLERANCE);

/** What each cell of a work's row shows. */
export function marksFor(
  { id, intervalHours: interval, dueInHours }: MaintenanceReminder,
  hours: number,
  cols: readonly number[],
  doneHours: DoneHours,
): MarkKind[] {
  const marks = new Map<number, MarkKind>();
  if (interval != null && dueInHours != null) {
    const due = hours + dueInHours;
    const began = due - interval;
    if (began <= hours + TOLERANCE) {
      const wasDone = (doneHours.get(String(id)) ?? -Infinity) > began - interval / 2;
      marks.set(columnOf(cols, began), dueInHours <= 0 ? 'over' : wasDone ? 'done' : 'dot');
    }
    for (let n = 0; n < MOST_DUES; n++) {
      const column = columnOf(cols, due + n * interval);
      if (column < 0) break;
      if (!marks.has(column)) marks.set(column, 'next');
    }
  }
  return cols.map((_, column) => marks.get(column) ?? 'dot');
}

/** "Замена масла (двигатель)" is "Замена масла". */
export const shortTitle = (title: string | null | undefined): string =>
  (title ?? '')
    .trimEnd()
    .replace(/\([^()]*\)$/, '')
    .trim();
