/*
 * Turns a checkpoint's log into the lines that the marshal reads. Places are ranked once over the
 * whole log, and the results of each rider are counted; then every row gets its tag, time and
 * place. A place is found by result_id, so ranking has to come before the lines are built.
 */
import { dotted } from '@/core/text/names';
import { type TimingMode } from '@/race/results/records';
import { fmtMinutes } from '@/race/results/times';

import { type CheckpointLogRow } from '../records';
import { type Kind } from './state';

export type JournalLine = {
  row: CheckpointLogRow;
  isNewest: boolean;
  /** Lap and attempt. */
  tag: string;
  place: { text: string; isFirst: boolean } | null;
  time: { label: string; text: string; isTotal: boolean } | null;
};

const isLastLap = (row: CheckpointLogRow) => row.lap_index === row.laps_in_attempt;
const isClassified = (row: CheckpointLogRow) =>
  row.status === 'FINISHED' && isLastLap(row) && row.total_time_sec != null;
/**
 * The total may come as a string: compared as text, '1000' would be less than '598'.
 */
const totalOf = (row: CheckpointLogRow) => Number(row.total_time_sec);

/**
 * By result: each rider's best one, among all of his class who have finished at this line. A qualification puts all
 * classes into one order.
 */
function placesOf(log: CheckpointLogRow[], mode: TimingMode) {
  const best = new Map<unknown, CheckpointLogRow>();
  for (const row of log.filter(isClassified)) {
    const held = best.get(row.start_number);
    // Strictly less, so of two equal attempts the earlier row in the log stays.
    if (!held || totalOf(row) < totalOf(held)) best.set(row.start_number, row);
  }
  const ranked = [...best.values()].sort(
    (a, b) => totalOf(a) - totalOf(b) || (a.start_number ?? 0) - (b.start_number ?? 0),
  );
  const rivals = new Map<unknown, CheckpointLogRow[]>();
  return new Map(
    ranked.map((row) => {
      const group = mode === 'race' ? row.class_name : null;
      const faster = rivals.get(group) ?? [];
      rivals.set(group, faster);
      // Must be read before the push: the leader then finds an empty group and gets a gap of 0.
      // Later rows are measured against the first of their group, which is the fastest because
      // `ranked` is sorted.
      const gap = totalOf(row) - totalOf(faster[0] ?? row);
      const place = faster.push(row);
      const text = place > 1 ? `${place} место +${fmtMinutes(gap)}` : '🥇 1 место';
      return [row.result_id, { text, isFirst: place === 1 }];
    }),
  );
}

function tagOf(row: CheckpointLogRow, kind: Kind, attemptsInLog: number): string {
  const attempt = `Попытка ${row.attempt_number}`;
  if (kind === 'start') return (row.total_attempts ?? 0) > 1 ? attempt : '';
  const laps = kind === 'finish' ? row.total_passes : row.laps_in_attempt;
  return dotted((laps ?? 0) > 1 && `Круг ${row.lap_number}`, attemptsInLog > 1 && attempt);
}

function timeOf(row: CheckpointLogRow, kind: Kind): JournalLine['time'] {
  const isTotal = kind === 'start' || (kind === 'finish' && isLastLap(row));
  const seconds = isTotal ? row.total_time_sec : row.lap_time_sec;
  // Loose equality lets a time of 0 through. At the start a total is shown only once the result is
  // FINISHED.
  if (seconds == null || (kind === 'start' && row.status !== 'FINISHED')) return null;
  const label = isTotal ? 'Итог' : kind === 'finish' ? `Кр.${row.lap_number}` : '';
  return { label, text: fmtMinutes(seconds), isTotal };
}

/** Newest first. */
export function journalOf(log: CheckpointLogRow[], kind: Kind, mode: TimingMode = 'race'): JournalLine[] {
  const places = placesOf(kind === 'finish' ? log : [], mode);
  const results = new Map<unknown, Set<unknown>>();
  // A set, because several laps of one attempt share a result_id and must count once.
  for (const { start_number, result_id } of log) {
    results.set(start_number, (results.get(start_number) ?? new Set()).add(result_id));
  }
  // The laps of one result share its id, so the lookup alone would give an earlier lap the place
  // too; isClassified keeps it on the last lap.
  return log.toReversed().map((row, i) => ({
    row,
    isNewest: i === 0,
    time: timeOf(row, kind),
    tag: tagOf(row, kind, results.get(row.start_number)!.size),
    place: (isClassified(row) && places.get(row.result_id)) || null,
  }));
}
