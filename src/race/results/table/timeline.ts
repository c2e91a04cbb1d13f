import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';

import { type Attempt, type CpTime, type RaceResultRow } from '../records';

type Checkpoint = { id: number | string; name?: string | null; type?: string | null; order?: number | null };

/** By id, as a text. */
export type CpMap = ReadonlyMap<string, { title: string; isFinish: boolean; order: number }>;

/** Of two with one id the later counts. */
export function cpMapOf(checkpoints: readonly Checkpoint[]): CpMap {
  const distinct = [...new Map(checkpoints.map((one) => [String(one.id), one])).values()];
  const numbered = distinct
    .filter(({ type }) => type === 'CP')
    .sort((a, b) => (a.order ?? 0) - (b.order ?? 0) || Number(a.id) - Number(b.id));
  return new Map(
    distinct.map((one) => {
      const isFinish = one.type === 'FINISH';
      const number = numbered.indexOf(one) + 1;
      const title = isFinish ? 'Финиш' : dotted(number ? `КП ${number}` : 'КП', one.name?.trim());
      return [String(one.id), { title, isFinish, order: one.order ?? 0 }];
    }),
  );
}

const UNKNOWN = { title: 'КП', isFinish: false, order: 0 };
const placeOf = (cpMap: CpMap, mark: CpTime) => cpMap.get(String(mark.checkpointId)) ?? UNKNOWN;

/** The server writes a missed checkpoint with a flag, with no time, or with a time at the very start of the epoch. */
export const isMissed = ({ isPenalty, passedAt }: CpTime): boolean =>
  Boolean(isPenalty) || new Date(passedAt ?? 0).getFullYear() < 2000;

/** Any penalty at all settles them all. */
export const unpenalisedMisses = (row: RaceResultRow): CpTime[] =>
  row.totalPenaltySec
    ? []
    : listOf(row.all_attempts).flatMap(({ cpTimes }) => listOf(cpTimes).filter(isMissed));

export type MissedCheckpoint = { name: string; lap: number; checkpointId: number };

export const missedCheckpoints = (row: RaceResultRow, cpMap: CpMap): MissedCheckpoint[] =>
  unpenalisedMisses(row).map((mark) => ({
    name: placeOf(cpMap, mark).title,
    lap: mark.lapNumber,
    checkpointId: mark.checkpointId,
  }));

export type TimelineRow = {
  nm: string;
  ct: CpTime;
  missed: boolean;
  isFinish: boolean;
  /** Seconds since the mark before. null for a missed one, and for the first of an attempt without a start. */
  split: number | null;
};
export type Lap = { lap: number; rows: TimelineRow[]; lapTime: number | null };

const secondsBetween = (from: number, to: number) =>
  Number.isNaN(to - from) ? null : Math.round((to - from) / 1000);

/** An attempt's laps, each in the order of the course and not of the clock. */
export function timeline(attempt: Attempt, cpMap: CpMap): Lap[] {
  const marks = listOf(attempt.cpTimes);
  const rank = (mark: CpTime) => {
    const { isFinish, order } = placeOf(cpMap, mark);
    return isFinish ? Number.MAX_SAFE_INTEGER : order;
  };
  let previous = Date.parse(attempt.startTime ?? '');
  return [...new Set(marks.map(({ lapNumber }) => lapNumber))]
    .sort((a, b) => a - b)
    .map((lap) => {
      const began = previous;
      const rows = marks
        .filter(({ lapNumber }) => lapNumber === lap)
        .sort((a, b) => rank(a) - rank(b))
        .map((ct): TimelineRow => {
          const { title: nm, isFinish } = placeOf(cpMap, ct);
          if (isMissed(ct)) return { nm, ct, isFinish, missed: true, split: null };
          const passed = Date.parse(ct.passedAt!);
          const split = secondsBetween(previous, passed);
          previous = passed;
          return { nm, ct, isFinish, missed: false, split };
        });
      const finish = rows.find(({ isFinish, missed }) => isFinish && !missed);
      return { lap, rows, lapTime: finish ? secondsBetween(began, Date.parse(finish.ct.passedAt!)) : null };
    });
}
