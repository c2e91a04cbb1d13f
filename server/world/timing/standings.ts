import { type ResultStatus } from '@/race/results/records';

import { type RegistrationRow } from '../events';
import {
  type AttemptRow,
  attemptsOf,
  inStage,
  lapsFor,
  pointsOf,
  registrationOf,
  type Stage,
  type Timed,
} from './rows';

// Nothing of a result is stored: laps, times and places are worked out of the marks whenever somebody asks.

export const secondsFrom = (from: string, to: string): number =>
  Math.round((Date.parse(to) - Date.parse(from)) / 1000);

/** An attempt with its marks in the order of time, each in its lap. */
export function runOf(world: Timed, attempt: AttemptRow) {
  const registration = registrationOf(world, attempt.registrationId)!;
  const finishId = pointsOf(world, attempt).find(({ type }) => type === 'FINISH')?.id;
  let lap = 1;
  let lapBegan = attempt.startTime;
  /** By checkpoint. One that was passed again is on the next lap, though the finish between has not arrived yet. */
  const lapAt = new Map<number, number>();
  const marks = [...attempt.marks]
    .sort((a, b) => a.at.localeCompare(b.at))
    .map((mark) => {
      const isFinish = mark.checkpointId === finishId;
      const lapHere = isFinish ? lap : Math.max(lap, (lapAt.get(mark.checkpointId) ?? 0) + 1);
      const placed = { ...mark, lap: lapHere, isFinish, lapSec: secondsFrom(lapBegan, mark.at) };
      lapAt.set(mark.checkpointId, lapHere);
      if (isFinish) [lap, lapBegan] = [lap + 1, mark.at];
      return placed;
    });
  const finishes = marks.filter(({ isFinish }) => isFinish);
  const totalLaps = lapsFor(world, attempt, registration);
  const finishedAt = finishes[totalLaps - 1]?.at ?? null;
  const totalSec = finishedAt ? secondsFrom(attempt.startTime, finishedAt) : null;
  return { attempt, marks, finishes, totalLaps, finishedAt, totalSec };
}
export type Run = ReturnType<typeof runOf>;

function resultOf(world: Timed, stage: Stage, registration: RegistrationRow) {
  const runs = attemptsOf(world, stage, registration.id).map((attempt) => runOf(world, attempt));
  const { id, out } = runs[0]!.attempt;
  const given = world.timing.penalties.filter(
    (row) => row.registrationId === registration.id && inStage(stage)(row),
  );
  const penaltiesOf = ({ attempt }: Run) =>
    given.filter(({ type, attemptId }) => type !== 'MISSED_CP' || attemptId === attempt.id);
  const penaltySecOf = (run: Run) => penaltiesOf(run).reduce((sum, { penaltySec }) => sum + penaltySec, 0);
  const counted = (run: Run) => run.totalSec! + penaltySecOf(run);
  const best = runs.filter(({ finishedAt }) => finishedAt).sort((a, b) => counted(a) - counted(b))[0];
  const run = best ?? runs.at(-1)!;
  return {
    id,
    registration,
    runs,
    /** The one that counts. */
    run,
    status: (out ?? (best ? 'FINISHED' : 'RUNNING')) as ResultStatus,
    penalties: penaltiesOf(run),
    penaltySec: penaltySecOf(run),
    effectiveSec: best ? counted(best) : null,
  };
}

export type Standing = ReturnType<typeof resultOf> & {
  /** In the class, for those who have finished. */
  place: number | null;
  gapSec: number | null;
};

const ORDER: ResultStatus[] = ['FINISHED', 'RUNNING', 'DNF', 'DSQ'];

export const elapsedSec = ({ attempt, marks }: Run, passes = marks.length): number | null =>
  marks[passes - 1] ? secondsFrom(attempt.startTime, marks[passes - 1]!.at) : null;

/** Everybody who has started, class by class, best first. On the course, who is further is better. */
export function standingsOf(world: Timed, stage: Stage): Standing[] {
  const started = new Set(world.timing.attempts.filter(inStage(stage)).map((row) => row.registrationId));
  const results = world.events.registrations
    .filter(({ id }) => started.has(id))
    .map((registration) => resultOf(world, stage, registration))
    .sort(
      (a, b) =>
        String(a.registration.classId).localeCompare(String(b.registration.classId)) ||
        ORDER.indexOf(a.status) - ORDER.indexOf(b.status) ||
        (a.effectiveSec ?? 0) - (b.effectiveSec ?? 0) ||
        b.run.marks.length - a.run.marks.length ||
        (elapsedSec(a.run) ?? 0) - (elapsedSec(b.run) ?? 0),
    );
  return results.map((result) => {
    if (result.status !== 'FINISHED') return { ...result, place: null, gapSec: null };
    const rivals = results.filter(({ registration }) => registration.classId === result.registration.classId);
    return {
      ...result,
      place: rivals.indexOf(result) + 1,
      gapSec: result.effectiveSec! - rivals[0]!.effectiveSec!,
    };
  });
}
