/*
 * Turns timing rows into the records the app reads, and works out which stage a request means.
 * riderOf gathers a rider's name, number, class and team, and the penalty, result and start list
 * records are built on it. inBothModes calls one family of handlers twice, so the mode has to be
 * part of each route's key, or the second set would replace the first.
 */
import { type Penalty, type StartList } from '@/race/course/records';
import { type RaceResultRow, type TimingMode } from '@/race/results/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type RegistrationRow } from '@server/world/events';
import {
  classOf,
  type PenaltyRow,
  qualification,
  raceDay,
  registrationOf,
  type Stage,
  type StartListRow,
} from '@server/world/timing/rows';
import { type Standing } from '@server/world/timing/standings';

import { type Ask, type Family } from '../ask';
import { eventOf } from '../events/records';
import { matchOf } from './tracks';

// The rows of the timing, as the app is told of them.

/** The same handlers for the race and for its qualification. */
export const inBothModes = (family: (mode: TimingMode) => Family): Family => ({
  ...family('race'),
  ...family('qualification'),
});

/**
 * The query goes before the body, and a missing, zero or unreadable day becomes day 1.
 */
export const dayOf = ({ query, body }: Ask): number => Number(query.get('day') ?? body.day) || 1;

/**
 * Qualification has no days, so a day in the request changes nothing there.
 */
export const stageOf = (ask: Ask, mode: TimingMode): Stage =>
  mode === 'race' ? raceDay(eventOf(ask).id, dayOf(ask)) : qualification(eventOf(ask).id);

/**
 * The team is the first club that lists the rider as a member; a rider in two clubs is shown with
 * one.
 */
export function riderOf(world: World, registration: RegistrationRow) {
  const { name, city, bike } = personOf(world, registration.userId);
  return {
    name,
    city,
    bike,
    startNumber: registration.startNumber,
    className: classOf(world, registration)?.name,
    team: world.clubs.find(({ members }) => members[registration.userId])?.name,
  };
}

/**
 * The penalty's registration must still exist, because riderOf reads its userId at once. The
 * attempt's id goes out under a key that depends on the mode: race_result_id or
 * qualification_result_id.
 */
export function penaltyOf(world: World, row: PenaltyRow): Penalty {
  const { name, startNumber } = riderOf(world, registrationOf(world, row.registrationId)!);
  return {
    id: row.id,
    type: row.type,
    penalty_sec: row.penaltySec,
    reason: row.reason,
    registration_id: row.registrationId,
    participant_name: name,
    start_number: startNumber,
    checkpoint_id: row.checkpointId,
    lap_number: row.lapNumber,
    [row.mode === 'race' ? 'race_result_id' : 'qualification_result_id']: row.attemptId,
  };
}

export function resultRowOf(world: World, standing: Standing): RaceResultRow {
  const { id, registration, status, place, gapSec, run, runs, penalties } = standing;
  const { name, bike, startNumber, className } = riderOf(world, registration);
  const match = matchOf(world, run.attempt);
  // Attempts are numbered from 1 in the order of runs. A missed checkpoint is sent with the zero
  // date, 1970-01-01T00:00:00.000Z, and isPenalty true, so passedAt means nothing without that
  // flag. The time bar is given for the race alone.
  return {
    id,
    registration_id: registration.id,
    status,
    place,
    gapSec,
    attempts: runs.length,
    participant_name: name,
    start_number: startNumber,
    class_name: className,
    bike,
    total_time_sec: run.totalSec,
    effectiveTimeSec: standing.effectiveSec,
    totalPenaltySec: standing.penaltySec,
    trackMatchPct: match.pct,
    trackState: match.state,
    time_bar_min: run.attempt.mode === 'race' ? classOf(world, registration)?.timeBarMin : null,
    penalties: penalties.map(({ id, penaltySec, reason }) => ({ id, penalty_sec: penaltySec, reason })),
    all_attempts: runs.map(({ attempt, marks, totalSec }, i) => ({
      id: attempt.id,
      attemptNumber: i + 1,
      startTime: attempt.startTime,
      totalTimeSec: totalSec,
      cpTimes: marks.map(({ id, checkpointId, at, lap, missed = false }) => ({
        id,
        checkpointId,
        lapNumber: lap,
        passedAt: missed ? new Date(0).toISOString() : at,
        isPenalty: missed,
      })),
    })),
  };
}

export const startListRecord = (
  world: World,
  { status, format, config, entries }: StartListRow,
): StartList => ({
  status,
  format,
  config,
  entries: entries.flatMap((entry, i) => {
    const registration = registrationOf(world, entry.registrationId);
    // An entry whose registration is gone is dropped, but the others keep their positions: if the
    // second of three is missing, the list shows 1 and 3.
    if (!registration) return [];
    const { name, city, team, startNumber, className } = riderOf(world, registration);
    // The entry's own fields come first, so the id and the rider's details set below win over
    // fields of the same name.
    return {
      ...entry,
      id: entry.registrationId,
      globalPosition: i + 1,
      startNumber,
      className,
      userName: name,
      userCity: city,
      userTeam: team,
    };
  }),
});
