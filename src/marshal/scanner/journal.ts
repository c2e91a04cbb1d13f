import { dotted } from '@/core/text/names';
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
const totalOf = (row: CheckpointLogRow) => Number(row.total_time_sec);

/** By result: each rider's best one, among all who have finished at this line. */
function placesOf(log: CheckpointLogRow[]) {
  const best = new Map<unknown, CheckpointLogRow>();
  for (const row of log.filter(isClassified)) {
    const held = best.get(row.start_number);
    if (!held || totalOf(row) < totalOf(held)) best.set(row.start_number, row);
  }
  const ranked = [...best.values()].sort(
    (a, b) => totalOf(a) - totalOf(b) || (a.start_number ?? 0) - (b.start_number ?? 0),
  );
  return new Map(
    ranked.map((row, i) => {
      const text = i ? `${i + 1} место +${fmtMinutes(totalOf(row) - totalOf(ranked[0]!))}` : '🥇 1 место';
      return [row.result_id, { text, isFirst: !i }];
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
  if (seconds == null || (kind === 'start' && row.status !== 'FINISHED')) return null;
  const label = isTotal ? 'Итог' : kind === 'finish' ? `Кр.${row.lap_number}` : '';
  return { label, text: fmtMinutes(seconds), isTotal };
}

/** Newest first. */
export function journalOf(log: CheckpointLogRow[], kind: Kind): JournalLine[] {
  const places = placesOf(kind === 'finish' ? log : []);
  const results = new Map<unknown, Set<unknown>>();
  for (const { start_number, result_id } of log) {
    results.set(start_number, (results.get(start_number) ?? new Set()).add(result_id));
  }
  return log.toReversed().map((row, i) => ({
    row,
    isNewest: i === 0,
    time: timeOf(row, kind),
    tag: tagOf(row, kind, results.get(row.start_number)!.size),
    place: (isClassified(row) && places.get(row.result_id)) || null,
  }));
}
