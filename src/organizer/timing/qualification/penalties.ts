import { apiPath } from '@/core/api/apiPath';
import { type Arrived } from '@/core/api/arrived';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, sameId, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { wholeNumber } from '@/core/text/numbers';
import { newUuid } from '@/platform/device/uuid';
import { type Penalty, type PenaltyRequest, type QualificationCheckpoint } from '@/race/course/records';
import { type RaceResultRow } from '@/race/results/records';
import { another } from '@/ui/sheets/another';

import { qualificationPath } from './setup';

// Which checkpoints were missed in the qualification, and what each miss costs.

export type MissedCheckpoint = {
  /** Of the attempt. */
  resultId: Id;
  registrationId: Id;
  participantName?: string | null;
  startNumber?: number | null;
  checkpointId: Id;
  checkpointName: string;
  lapNumber: number;
  existingPenalty: Penalty | null;
};

export function missedCheckpoints(
  results: RaceResultRow[],
  penalties: Penalty[],
  checkpoints: QualificationCheckpoint[],
): MissedCheckpoint[] {
  return results.flatMap((row) =>
    listOf(row.all_attempts).flatMap(({ id: resultId, cpTimes }) =>
      listOf(cpTimes)
        .filter(({ isPenalty }) => isPenalty)
        .map(({ checkpointId, lapNumber }) => ({
          resultId,
          checkpointId,
          lapNumber,
          registrationId: row.registration_id,
          participantName: row.participant_name,
          startNumber: row.start_number,
          checkpointName:
            checkpoints.find(({ id }) => sameId(id, checkpointId))?.name || `КП ${checkpointId}`,
          existingPenalty:
            penalties.find(
              (penalty) =>
                sameId(penalty.qualification_result_id, resultId) &&
                sameId(penalty.checkpoint_id, checkpointId) &&
                penalty.lap_number === lapNumber,
            ) ?? null,
        })),
    ),
  );
}

export const missKey = ({ resultId, checkpointId, lapNumber }: MissedCheckpoint): string =>
  `${resultId}_${checkpointId}_${lapNumber}`;

export const savedMinutes = ({ existingPenalty }: MissedCheckpoint): string =>
  existingPenalty ? String(Math.round((existingPenalty.penalty_sec ?? 0) / 60)) : '';

/** Typed minutes as seconds; none are 0. */
export const secondsOf = (minutes: string): number => Math.max(0, wholeNumber(minutes) ?? 0) * 60;

/** "#301 Вера Громова" */
export const riderLabel = (number: number | null | undefined, name: string | null | undefined): string =>
  `#${number ?? '?'} ${name ?? ''}`;

const timeOf = ({ total_time_sec }: RaceResultRow) => Number(total_time_sec) || Infinity;
const isBetter = (row: RaceResultRow, kept: RaceResultRow) =>
  row.status === kept.status ? timeOf(row) < timeOf(kept) : row.status === 'FINISHED';

/** Each rider once, in the place of the first row, by the best one. */
export function participantsOf(results: RaceResultRow[]): RaceResultRow[] {
  const best = new Map<string, RaceResultRow>();
  for (const row of results) {
    const kept = best.get(String(row.registration_id));
    if (!kept || isBetter(row, kept)) best.set(String(row.registration_id), row);
  }
  return [...best.values()];
}

export const penaltiesPath = (eventId: string, id?: Id): string =>
  `${qualificationPath(eventId)}/penalties${id === undefined ? '' : apiPath`/${id}`}`;

export const readPenalties = (eventId: string): Promise<Penalty[]> =>
  readFresh<Sent<{ penalties: Penalty[] }>>(penaltiesPath(eventId)).then(({ penalties }) =>
    listOf(penalties),
  );

const addPenalty = (eventId: string, penalty: PenaltyRequest) => write.post(penaltiesPath(eventId), penalty);

/** For a breach of the rules that no checkpoint tells of, once for each opened sheet. */
export const penalise = (eventId: string, penalty: PenaltyRequest, before: Penalty[], arrived: Arrived) =>
  arrived({
    what: penalty,
    send: (clientRequestId) => addPenalty(eventId, { ...penalty, clientRequestId }),
    read: () => readPenalties(eventId),
    before,
    isIt: (one) =>
      sameId(one.registration_id, penalty.registrationId) &&
      one.penalty_sec === penalty.penaltySec &&
      (one.reason || null) === penalty.reason,
    wantsAnother: another('штраф'),
  });

export function penaliseMiss(eventId: string, miss: MissedCheckpoint, penaltySec: number): Promise<unknown> {
  const { registrationId, resultId, checkpointId, checkpointName, lapNumber, existingPenalty } = miss;
  const cost = { penaltySec, reason: `Пропущен ${checkpointName} (Круг ${lapNumber})` };
  if (existingPenalty) return write.put(penaltiesPath(eventId, existingPenalty.id), cost);
  return addPenalty(eventId, {
    registrationId,
    qualificationResultId: resultId,
    type: 'MISSED_CP',
    checkpointId,
    lapNumber,
    ...cost,
    clientRequestId: newUuid(), // a connection that breaks makes the system send it again by itself
  });
}
