import { type CpPassAnswer } from '@/marshal/records';
import { type TimingMode } from '@/race/results/records';
import { type World } from '@server/world';
import { type RegistrationRow } from '@server/world/events';
import {
  addAttempt,
  addMark,
  attemptsOf,
  nextId,
  pointsOf,
  type RejectRow,
  type Stage,
} from '@server/world/timing/rows';
import { type Run, runOf } from '@server/world/timing/standings';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { inBothModes, stageOf } from '../race/resultRecords';
import { checkpointFor, instantOf, timedEvent } from './access';

// A phone that has not heard the answer sends its mark again. The same path with the same time is the same mark.

const entered = ({ world, params }: Ask, id: unknown) =>
  rowOf(
    world.events.registrations.filter(({ eventId }) => eventId === params.id),
    String(id),
    'Участник не найден',
  );

/** False for a rider who has started this race day at another time. */
function start(ask: Ask, mode: TimingMode, { id }: RegistrationRow): boolean {
  const event = timedEvent(ask);
  const stage = stageOf(ask, mode);
  const startTime = instantOf(ask.body.startTime);
  const earlier = attemptsOf(ask.world, stage, id);
  if (earlier.some((attempt) => attempt.startTime === startTime)) return true;
  const assumed = earlier.find(({ isAssumed }) => isAssumed);
  if (assumed) Object.assign(assumed, { startTime, isAssumed: false });
  else if (mode === 'race' && earlier.length) return false;
  else addAttempt(ask.world, stage, id, startTime);
  if (mode === 'race' && (event.status === 'PUBLISHED' || event.status === 'REG_CLOSED'))
    event.status = 'ACTIVE';
  return true;
}

/** Two marshals, or two taps, note one pass. Whoever comes later than that is on the next lap. */
const REPEAT_MS = 30_000;

type Point = ReturnType<typeof pointsOf>[number];
type Pass = { stage: Stage; point: Point; registration: RegistrationRow; passedAt: string };

const rejectOf = ({ timing }: World, { point, registration, passedAt }: Pass) =>
  timing.rejects.find(
    (row) =>
      row.registrationId === registration.id && row.checkpointId === point.id && row.passedAt === passedAt,
  );

/** Keeps a pass that it refuses: the organiser may know better. Sent again, it is still the same one. */
function refuse(
  { world, me }: Ask,
  pass: Pass,
  code: RejectRow['code'],
  message: string,
  details = {},
): never {
  const { stage, point, registration, passedAt } = pass;
  const kept = rejectOf(world, pass);
  const about = { registrationId: registration.id, checkpointId: point.id, passedAt, marshalId: me.id };
  if (kept) kept.code = code;
  else world.timing.rejects.push({ ...stage, ...about, id: nextId(world), code });
  throw new Refusal(409, message, { code, passedAt, ...details });
}

const forgetReject = ({ timing }: World, { registration, passedAt }: Pass) =>
  remove(timing.rejects, (row) => row.registrationId === registration.id && row.passedAt === passedAt);

/** The like of this checkpoint where the rider really is on the course: in the race, or in the qualification. */
function rightScanner(world: World, { stage, point, registration }: Pass) {
  const running = world.timing.attempts.findLast(
    (one) =>
      one.registrationId === registration.id &&
      one.mode !== stage.mode &&
      !one.out &&
      !runOf(world, one).finishedAt,
  );
  if (!running) return null;
  const alike = (of: Stage) => pointsOf(world, of).filter(({ type }) => type === point.type);
  const target = alike(running)[alike(stage).indexOf(point)];
  return target ? { mode: running.mode, checkpointId: target.id } : null;
}

/**
 * What lies before this point in its lap and has no mark. Where no marshal stands, none is expected. A later mark is of
 * the next lap, though it counts for this one until this pass has been taken.
 */
function missedBefore(
  world: World,
  { stage, point, registration, passedAt }: Pass,
  run: Run,
  lap: number,
): Point[] {
  const course: Point[] = pointsOf(world, stage, registration.classId);
  return course
    .slice(0, Math.max(0, course.indexOf(point)))
    .filter(({ type, marshalId }) => type === 'CP' && marshalId)
    .filter(
      ({ id }) =>
        !run.marks.some((mark) => mark.lap === lap && mark.checkpointId === id && mark.at <= passedAt),
    );
}

function takePass(ask: Ask, pass: Pass): CpPassAnswer {
  const { world } = ask;
  const { stage, point, registration, passedAt } = pass;
  if (rejectOf(world, pass)?.isDecided) return { duplicate: true };
  const attempt = attemptsOf(world, stage, registration.id).findLast(
    ({ startTime }) => startTime <= passedAt,
  );
  const run = attempt && runOf(world, attempt);
  const isRepeat = ({ checkpointId, at, missed }: Run['marks'][number]) =>
    checkpointId === point.id && !missed && Math.abs(Date.parse(at) - Date.parse(passedAt)) <= REPEAT_MS;
  if (run?.marks.some(isRepeat)) return { duplicate: true };

  if (!run || (run.finishedAt && run.finishedAt < passedAt)) {
    const target = rightScanner(world, pass);
    if (target) refuse(ask, pass, 'WRONG_SCANNER', 'Открыт не тот сканер', { target });
    if (!run) refuse(ask, pass, 'NOT_STARTED', 'Участник не стартовал');
    throw new Refusal(409, 'уже финишировал', { code: 'ALREADY_FINISHED', finishedAt: run.finishedAt });
  }

  const lap = run.finishes.filter(({ at }) => at < passedAt).length + 1;
  const writtenOff = run.marks.find(
    (mark) => mark.missed && mark.lap === lap && mark.checkpointId === point.id,
  );
  if (writtenOff) {
    // As missed, while this mark waited for a network.
    Object.assign(rowOf(run.attempt.marks, writtenOff.id), { at: passedAt, missed: false });
    return { healed: true };
  }

  const missed = missedBefore(world, pass, run, lap);
  if (missed.length && !ask.body.force) {
    const missedCps = missed.map(
      (one) => one.name || `КП-${'position' in one ? one.position + 1 : one.order}`,
    );
    throw new Refusal(409, `Нет отметок: ${missedCps.join(', ')}`, { missedCps });
  }
  const justBefore = new Date(Date.parse(passedAt) - 1).toISOString();
  for (const { id } of missed) addMark(world, run.attempt, id, justBefore, true);
  addMark(world, run.attempt, point.id, passedAt);
  forgetReject(world, pass);
  const { totalLaps, totalSec } = runOf(world, run.attempt);
  return {
    lapNumber: lap,
    totalLaps,
    isFinalLap: point.type === 'FINISH' && lap === totalLaps,
    totalTimeSec: totalSec,
  };
}

export const marks: Family = inBothModes((mode) => ({
  [`POST /events/:id/${mode}/results/:registrationId/start`](ask) {
    if (!start(ask, mode, entered(ask, ask.params.registrationId)))
      throw new Refusal(409, 'Участник уже стартовал');
    return { ok: true };
  },

  [`POST /events/:id/${mode}/results/batch-start`](ask) {
    const riders = [ask.body.registrationIds ?? []].flat().map((id) => entered(ask, id));
    return { count: riders.filter((rider) => start(ask, mode, rider)).length };
  },

  [`POST /events/:id/${mode}/results/:registrationId/cp/:checkpointId`](ask) {
    const place = checkpointFor(ask, mode);
    if (place.point.type === 'START') throw new Refusal(400, 'Это старт, а не КП');
    const registration = entered(ask, ask.params.registrationId);
    return takePass(ask, { ...place, registration, passedAt: instantOf(ask.body.passedAt) });
  },
}));
