import { dotted } from '@/core/text/names';

import { type RaceResultRow, type TimingMode } from '../records';
import { type MissedCheckpoint } from '../table/timeline';

export type PenaltyTarget = { row: RaceResultRow; missed?: MissedCheckpoint };

export const suggestedReason = ({ missed }: PenaltyTarget): string =>
  missed ? dotted(`Пропуск ${missed.name}`, missed.lap && `круг ${missed.lap}`) : '';

export const penaltyBody = (
  mode: TimingMode,
  { row, missed }: PenaltyTarget,
  minutes: number,
  reason: string,
) => ({
  registrationId: row.registration_id,
  penaltySec: minutes * 60,
  reason: reason.trim() || null,
  type: 'MANUAL',
  checkpointId: missed?.checkpointId ?? null,
  lapNumber: missed?.lap ?? null,
  [mode === 'race' ? 'raceResultId' : 'qualificationResultId']: row.id ?? null,
});
