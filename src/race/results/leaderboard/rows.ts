import { dotted } from '@/core/text/names';

import { type LeaderboardRow } from '../records';
import { fmtRaceTime } from '../times';

const PODIUM = 3;

const outText = ({ status }: LeaderboardRow) =>
  status === 'DNF' ? 'Сошёл' : status === 'DSQ' ? 'Дискв.' : null;

export const isMine = (row: LeaderboardRow, myNumber: number | null | undefined): boolean =>
  myNumber != null && row.start_number === myNumber;

export function countsText(rows: LeaderboardRow[], final: boolean): string {
  const finished = rows.filter((row) => row.finished).length;
  if (final) return `финишировало ${finished} / ${rows.length}`;
  return `на трассе ${rows.filter((row) => !row.finished && !outText(row)).length} · финиш ${finished}`;
}

/** After the race: the podium, and the rider's own row with the number of those in between. */
export function finalRows(rows: LeaderboardRow[], myNumber: number | null | undefined) {
  const at = rows.findIndex((row) => isMine(row, myNumber));
  return {
    top: rows.slice(0, PODIUM),
    between: Math.max(0, at - PODIUM),
    mine: at >= PODIUM ? rows[at] : undefined,
  };
}

export const leaderTime = (rows: LeaderboardRow[]): number | null =>
  rows.find(({ place }) => place === 1)?.effectiveSec ?? rows[0]?.effectiveSec ?? null;

export const finalGap = ({ effectiveSec }: LeaderboardRow, leader: number | null): number | null =>
  effectiveSec == null || leader === null ? null : effectiveSec - leader;

export const subLine = (row: LeaderboardRow): string =>
  dotted(row.start_number != null && `#${row.start_number}`, row.bike, row.team);

export function lapText({ totalLaps, lapsDone, finished, cpLabel }: LeaderboardRow): string {
  if (totalLaps && totalLaps > 1) return `${Math.min(lapsDone ?? 0, totalLaps)}/${totalLaps}`;
  return finished ? '1/1' : cpLabel || '—';
}

export const timeText = (row: LeaderboardRow, final: boolean): string =>
  row.finished ? fmtRaceTime(row.effectiveSec) : (outText(row) ?? fmtRaceTime(final ? null : row.elapsedSec));

export function liveGapText(row: LeaderboardRow): string | null {
  if (outText(row)) return null;
  if (row.place === 1) return 'лидер';
  return (row.gapSec ?? 0) > 0 ? `отст. ${fmtRaceTime(row.gapSec)}` : null;
}
