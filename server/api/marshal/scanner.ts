/*
 * Serves the reads of a marshal's phone: the user's role, the riders, a checkpoint, its log of
 * passes and the start list. Logs are worked out from the standings on each request, and start
 * lines from the start list joined with the attempts. Apart from the health and role routes, the
 * handlers go through timedEvent, directly or by way of checkpointFor, so they refuse whoever may
 * not time the event.
 */
import { type CheckpointLogRow, type MarshalParticipant, type StartLines } from '@/marshal/records';
import { type TimingMode } from '@/race/results/records';
import { now } from '@server/world/time';
import { attemptsOf, registrationOf, startListOf } from '@server/world/timing/rows';
import { standingsOf } from '@server/world/timing/standings';

import { type Ask, type Family, rowOf } from '../ask';
import { eventOf } from '../events/records';
import { raceCheckpointOf } from '../organizer/courseRecords';
import { inBothModes, riderOf, stageOf } from '../race/resultRecords';
import { checkpointFor, postsOf, timedEvent } from './access';

function logOf(ask: Ask, mode: TimingMode): CheckpointLogRow[] {
  const { point, stage } = checkpointFor(ask, mode);
  const rows = standingsOf(ask.world, stage).flatMap(({ registration, runs }) => {
    const { name, startNumber, className } = riderOf(ask.world, registration);
    return runs.flatMap(({ attempt, marks, totalLaps, totalSec }, i): CheckpointLogRow[] => {
      // Repeated on every row of the run. A reason for being out wins over the clock; otherwise a
      // null total means still running, while a total of 0 would count as finished.
      const shared = {
        result_id: attempt.id,
        start_number: startNumber,
        participant_name: name,
        class_name: className,
        attempt_number: i + 1,
        total_attempts: runs.length,
        laps_in_attempt: totalLaps,
        status: attempt.out ?? (totalSec === null ? 'RUNNING' : 'FINISHED'),
        total_time_sec: totalSec,
      };
      // Passes at a START point are refused when marks are taken, so the attempt's own start
      // stands in for one, under the attempt's id.
      if (point.type === 'START') return [{ ...shared, id: attempt.id, passed_at: attempt.startTime }];
      // Marks written off as missed share the list with real passes and must not show up as
      // somebody seen here.
      const passes = marks.filter(({ checkpointId, missed }) => checkpointId === point.id && !missed);
      // is_penalty looks for a missed mark earlier in the same lap. A forced pass writes its
      // missed marks one millisecond before itself, so a pass at 10:00:00.000 finds them at
      // 09:59:59.999 and is flagged, and so are later passes of that lap. A pass taken before them
      // is not.
      return passes.map(({ id, at, lap, lapSec }) => ({
        ...shared,
        id,
        passed_at: at,
        total_passes: passes.length,
        lap_number: lap,
        lap_index: lap,
        lap_time_sec: lapSec,
        is_penalty: marks.some((mark) => mark.missed && mark.lap === lap && mark.at < at),
      }));
    });
  });
  // Rows come out rider by rider; this merges them into one timeline. The times compare as texts,
  // which holds while they share the spelling that instantOf gives.
  return rows.sort((a, b) => a.passed_at!.localeCompare(b.passed_at!));
}

/** What a marshal's phone reads. */
export const scanner: Family = {
  'open GET /health': () => ({ ok: true, time: now() }),

  'GET /events/:id/my-role'(ask) {
    const event = eventOf(ask);
    const checkpoints = postsOf(ask.world, event.id, ask.me.id);
    // A staff role goes before a post: an organizer who also stands at a checkpoint stays
    // ORGANIZER and may edit. With neither, the role is null and this handler does not refuse.
    const role = event.staff[ask.me.id]?.toUpperCase() ?? (checkpoints.length ? 'MARSHAL' : null);
    return {
      role,
      checkpoints,
      isQualMarshal: checkpoints.some(({ isQual }) => isQual),
      canEdit: role === 'ORGANIZER',
    };
  },

  'GET /events/:id/marshal/participants'(ask) {
    const { id: eventId } = timedEvent(ask);
    // Other statuses stay in the list and are sent along, so the phone can tell them apart.
    const registrations = ask.world.events.registrations
      .filter((row) => row.eventId === eventId && row.status !== 'REJECTED')
      .map((row): MarshalParticipant => {
        const { name, startNumber, className } = riderOf(ask.world, row);
        return {
          id: row.id,
          status: row.status,
          classId: row.classId,
          class: { name: className },
          name,
          startNumber,
        };
      });
    return { registrations };
  },

  'GET /events/:id/race/checkpoints/:checkpointId': (ask) => ({
    checkpoint: raceCheckpointOf(
      ask.world,
      rowOf(ask.world.course.checkpoints, checkpointFor(ask, 'race').point.id),
    ),
  }),

  ...inBothModes((mode) => ({
    [`GET /events/:id/${mode}/checkpoints/:checkpointId/logs`]: (ask) => ({ logs: logOf(ask, mode) }),
  })),

  'GET /events/:id/start-list/lines'(ask): StartLines {
    const { world } = ask;
    const stage = stageOf(ask, 'race');
    // The stage supplies the day, and timedEvent checks the right to time before any line is
    // built.
    const list = startListOf(world, timedEvent(ask).id, stage.day);
    if (!list) return { startList: null, lines: [] };
    const lines = [...new Set(list.entries.map(({ waveNumber }) => waveNumber))].map((line) => {
      const entries = list.entries.filter(({ waveNumber }) => waveNumber === line);
      const riders = entries.flatMap(({ registrationId }) => {
        const registration = registrationOf(world, registrationId);
        // An entry whose registration is not found is left out of the line instead of failing the
        // whole list.
        if (!registration) return [];
        const { name, startNumber } = riderOf(world, registration);
        return {
          registrationId,
          name,
          startNumber,
          startedAt: attemptsOf(world, stage, registrationId)[0]?.startTime,
        };
      });
      // The earliest start among the line's riders: 10:00:05 and 10:00:02 give 10:00:02. Riders
      // who have not started add nothing, and if none has, it is undefined.
      const startedAt = riders.flatMap((rider) => rider.startedAt ?? []).sort()[0];
      return { line, plannedAt: entries[0]!.plannedStartAt, startedAt, riders };
    });
    return { startList: { format: list.format, intervalSeconds: list.config.intervalSeconds }, lines };
  },
};
