/*
 * Lets organisers correct the timing: how an attempt ended, its penalties and the marks of its
 * laps. Most lookups start from own, which checks the organiser's access and narrows the rows to
 * one event and one mode, so an id from another event or from the other mode is not found. The
 * rows found are the stored ones, and changing them is what saves the correction.
 */
import { sameId } from '@/core/api/record';
import { type TimingMode } from '@/race/results/records';
import { addMark, addPenalty, attemptsOf, inStage, pointsOf, qualification } from '@server/world/timing/rows';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { instantOf } from '../marshal/access';
import { eventFor, ORGANIZERS } from '../organizer/access';
import { inBothModes, penaltyOf } from './resultRecords';

/** The rows of the organiser's own event. */
function own<Row extends { eventId: string; mode: TimingMode }>(ask: Ask, rows: Row[], mode: TimingMode) {
  const { id } = eventFor(ask, ORGANIZERS);
  return rows.filter((row) => row.eventId === id && row.mode === mode);
}

/**
 * The id comes from the path unless the caller passes one, as adding a penalty does.
 */
const attemptOf = (ask: Ask, mode: TimingMode, id = ask.params.resultId) =>
  rowOf(own(ask, ask.world.timing.attempts, mode), id, 'Результат не найден');

const givenPenalty = (ask: Ask, mode: TimingMode) =>
  rowOf(own(ask, ask.world.timing.penalties, mode), ask.params.penaltyId, 'Штраф не найден');

/**
 * Accepts whole seconds from 0 up: "30" gives 30, while 1.5, -5 or a missing field is refused.
 */
function secondsOf({ body }: Ask): number {
  const seconds = Number(body.penaltySec);
  if (!Number.isInteger(seconds) || seconds < 0) throw new Refusal(400, 'Укажите время штрафа');
  return seconds;
}

/** What an organiser changes in a result. */
export const resultCorrections: Family = {
  ...inBothModes((mode) => ({
    [`PATCH /events/:id/${mode}/results/:resultId`](ask) {
      const { status } = ask.body;
      // Any status but these two clears the mark, which is how a DNF or DSQ is taken back.
      attemptOf(ask, mode).out = status === 'DNF' || status === 'DSQ' ? status : undefined;
      return { ok: true };
    },

    [`POST /events/:id/${mode}/penalties`](ask) {
      const { world, body, params } = ask;
      // The fallback for a body that names no result: the rider's first qualifying attempt.
      const first = attemptsOf(world, qualification(params.id!), String(body.registrationId))[0];
      const attempt = attemptOf(
        ask,
        mode,
        String(body.raceResultId ?? body.qualificationResultId ?? first?.id),
      );
      // Taken from the attempt and not from the body, so the penalty cannot disagree with the
      // attempt it belongs to.
      const { eventId, day, registrationId } = attempt;
      const { clientRequestId } = body;
      // A request sent twice under one clientRequestId gets the first penalty back instead of a
      // second one. Without an id nothing matches, and a new row is added each time.
      const known = own(ask, world.timing.penalties, mode).find(
        (row) => clientRequestId && row.clientRequestId === clientRequestId,
      );
      if (known) return { penalty: penaltyOf(world, known) };
      const row = addPenalty(world, {
        clientRequestId,
        eventId,
        mode,
        day,
        registrationId,
        attemptId: attempt.id,
        type: String(body.type),
        penaltySec: secondsOf(ask),
        reason: body.reason ? String(body.reason) : null,
        checkpointId: Number(body.checkpointId) || null,
        lapNumber: Number(body.lapNumber) || null,
      });
      return { penalty: penaltyOf(world, row) };
    },

    [`DELETE /events/:id/${mode}/penalties/:penaltyId`](ask) {
      const penalty = givenPenalty(ask, mode);
      remove(ask.world.timing.penalties, (row) => row === penalty);
      return { ok: true };
    },
  })),

  'GET /events/:id/qualification/penalties': (ask) => ({
    penalties: ask.world.timing.penalties
      .filter(inStage(qualification(eventFor(ask, ORGANIZERS).id)))
      .map((row) => penaltyOf(ask.world, row)),
  }),

  'PUT /events/:id/qualification/penalties/:penaltyId'(ask) {
    // Worked out before the row is looked up and changed, so bad seconds leave the penalty as it
    // was.
    const changed = { penaltySec: secondsOf(ask), reason: ask.body.reason || null };
    return { penalty: penaltyOf(ask.world, Object.assign(givenPenalty(ask, 'qualification'), changed)) };
  },

  'POST /events/:id/race/results/:resultId/laps'(ask) {
    const attempt = attemptOf(ask, 'race');
    const finish = pointsOf(ask.world, attempt).find(({ type }) => type === 'FINISH');
    if (!finish) throw new Refusal(409, 'У этого дня нет финиша');
    const at = instantOf(ask.body.passedAt);
    // The same finish time sent again returns the mark already there. A missed mark does not count
    // as known, even with an equal time.
    const known = attempt.marks.find(
      (mark) => mark.checkpointId === finish.id && mark.at === at && !mark.missed,
    );
    return { id: (known ?? addMark(ask.world, attempt, finish.id, at)).id };
  },

  'PATCH /events/:id/race/results/:resultId/laps/:markId'(ask) {
    const mark = rowOf(attemptOf(ask, 'race').marks, ask.params.markId, 'Отметка не найдена');
    // Giving a mark a time also makes it a real passing, so missed has to go.
    Object.assign(mark, { at: instantOf(ask.body.passedAt), missed: false });
    return { ok: true };
  },

  'DELETE /events/:id/race/results/:resultId/laps/:markId'(ask) {
    remove(attemptOf(ask, 'race').marks, ({ id }) => sameId(id, ask.params.markId));
    return { ok: true };
  },
};
