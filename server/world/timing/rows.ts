import { type StartFormat, type StartListConfig } from '@/race/course/records';
import { type TimingMode } from '@/race/results/records';

import { checkpointsOf, type Course, qualificationPointsOf } from '../course';
import { type EventRow, type RegistrationRow } from '../events';

/** What is timed: a day of a race, or its qualification, whose day is always 1. */
export type Stage = { eventId: string; mode: TimingMode; day: number };

export const raceDay = (eventId: string, day: number): Stage => ({ eventId, mode: 'race', day });
export const qualification = (eventId: string): Stage => ({ eventId, mode: 'qualification', day: 1 });

export const inStage =
  ({ eventId, mode, day }: Stage) =>
  (row: Stage) =>
    row.eventId === eventId && row.mode === mode && row.day === day;

/** The time of a missed checkpoint only gives it its lap. */
export type MarkRow = { id: number; checkpointId: number; at: string; missed?: boolean };

/** Shares of the reference, from … to, on one lap. */
export type Stretch = [lap: number, from: number, to: number];

/** What a rider's phone has recorded of a race day. */
export type GpsRow = {
  /** When the track crosses the finish line. */
  finishes: string[];
  skipped?: Stretch[];
  strayed?: Stretch[];
};

/** A start and the marks after it. A race day has one for a rider, a qualification any number. */
export type AttemptRow = Stage & {
  id: number;
  registrationId: string;
  startTime: string;
  /** As the start list has planned it: nobody has marked this start. */
  isAssumed?: boolean;
  marks: MarkRow[];
  /** The organiser's decision. It stands in a rider's first attempt, for all of them. */
  out?: 'DNF' | 'DSQ';
  gps?: GpsRow;
};

export type PenaltyRow = Stage & {
  id: number;
  registrationId: string;
  /** "MANUAL", "MISSED_CP", or "GPS" for a shortcut. */
  type: string;
  penaltySec: number;
  reason: string | null;
  attemptId?: number | null;
  checkpointId?: number | null;
  lapNumber?: number | null;
  /** One that comes again is the same penalty. */
  clientRequestId?: string;
};

/** A mark that was refused, and is kept for the organiser to decide. */
export type RejectRow = Stage & {
  id: number;
  registrationId: string;
  checkpointId: number;
  passedAt: string;
  code: 'WRONG_SCANNER' | 'NOT_STARTED';
  marshalId: number;
  /** The organiser has accepted or dismissed it. The phone may still send it again. */
  isDecided?: boolean;
};

export type StartEntryRow = {
  registrationId: string;
  fromQualification: boolean;
  /** In a queue every rider is a line. */
  waveNumber: number;
  positionInWave: number;
  plannedStartAt: string;
};

export type StartListRow = {
  eventId: string;
  day: number;
  status: 'DRAFT' | 'PUBLISHED';
  format: StartFormat;
  config: StartListConfig;
  /** In the order of the start. */
  entries: StartEntryRow[];
};

export type Timing = {
  lastId: number;
  attempts: AttemptRow[];
  penalties: PenaltyRow[];
  rejects: RejectRow[];
  startLists: StartListRow[];
};

/** As much of the world as timing needs. */
export type Timed = {
  timing: Timing;
  course: Course;
  events: { rows: EventRow[]; registrations: RegistrationRow[] };
};

export const nextId = ({ timing }: Timed): number => ++timing.lastId;

export const registrationOf = ({ events }: Timed, id: string) =>
  events.registrations.find((row) => row.id === id);

export const classOf = ({ events }: Timed, { eventId, classId }: RegistrationRow) =>
  events.rows.find(({ id }) => id === eventId)?.classes?.find(({ id }) => id === classId);

/** In riding order, with the start. */
export const pointsOf = ({ course }: Timed, { eventId, mode, day }: Stage, classId?: string | null) =>
  mode === 'race' ? checkpointsOf(course, eventId, day, classId) : qualificationPointsOf(course, eventId);

export const lapsFor = (world: Timed, { eventId, mode }: Stage, registration: RegistrationRow): number =>
  (mode === 'race' ? classOf(world, registration)?.laps : world.course.qualifications.get(eventId)?.laps) ||
  1;

export const attemptsOf = ({ timing }: Timed, stage: Stage, registrationId: string): AttemptRow[] =>
  timing.attempts
    .filter((row) => row.registrationId === registrationId && inStage(stage)(row))
    .sort((a, b) => a.startTime.localeCompare(b.startTime));

export function addAttempt(
  world: Timed,
  stage: Stage,
  registrationId: string,
  startTime: string,
): AttemptRow {
  const attempt = { ...stage, id: nextId(world), registrationId, startTime, marks: [] };
  world.timing.attempts.push(attempt);
  return attempt;
}

export function addMark(world: Timed, attempt: AttemptRow, checkpointId: number, at: string, missed = false) {
  const mark: MarkRow = { id: nextId(world), checkpointId, at, missed };
  attempt.marks.push(mark);
  return mark;
}

export function addPenalty(world: Timed, penalty: Omit<PenaltyRow, 'id'>): PenaltyRow {
  const row = { ...penalty, id: nextId(world) };
  world.timing.penalties.push(row);
  return row;
}

export const startListOf = ({ timing }: Timed, eventId: string, day: number) =>
  timing.startLists.find((row) => row.eventId === eventId && row.day === day);
