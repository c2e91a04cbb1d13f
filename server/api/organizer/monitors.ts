/*
 * Sets what GPS says of racers beside what the marshals marked: live positions, arrivals at
 * checkpoints, and an audit of finish marks. notePasses adds arrivals to world.live.passes as
 * positions come in, and the detections handler later reads them together with passes derived from
 * the marks of tracked attempts. The audit stores nothing and is worked out from the attempts at
 * each request.
 */
import { haversineM, type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { type LivePosition } from '@/maps/view/types';
import {
  type GpsDetection,
  type MarksAudit,
  type MarksAuditIssue,
  type MarksAuditItem,
} from '@/organizer/timing/monitors/records';
import { raceDays } from '@/race/rules/days';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { checkpointsOf } from '@server/world/course';
import { type LiveRider } from '@server/world/live';
import { finishPasses, lapsRidden, referenceOf } from '@server/world/timing/gps';
import { type AttemptRow, inStage, nextId, pointsOf, registrationOf } from '@server/world/timing/rows';
import { runOf, secondsFrom } from '@server/world/timing/standings';

import { type Ask, type Family, pageOf } from '../ask';
import { riderOf, stageOf } from '../race/resultRecords';
import { eventFor, ORGANIZERS } from './access';

/** A mark and a pass are the same crossing of the line within the first, and agree within the second. */
const SAME_PASS_S = 180;
const AGREE_S = 10;
/**
 * The pace at which racersAt moves a racer along the reference track: one point in 25 seconds.
 */
const SECONDS_A_POINT = 25;
/**
 * The radius around a checkpoint within which a phone counts as being there, the edge included.
 */
const AT_A_POINT_M = 50;

const racerOf = (world: World, { registrationId }: AttemptRow) =>
  riderOf(world, registrationOf(world, registrationId)!);
const tracked = (world: World, eventId: string) =>
  world.timing.attempts.filter((attempt) => attempt.eventId === eventId && attempt.gps);

/** The seeded racers who are out on the course. They go on from their last mark; every fifth is out of reach. */
export const racersAt = (world: World, eventId: string): LivePosition[] =>
  tracked(world, eventId).flatMap((attempt, i) => {
    const { finishedAt, marks } = runOf(world, attempt);
    const reference = referenceOf(world, attempt);
    // The check for an empty reference also protects the remainder below, which would otherwise
    // divide by zero and find no point.
    if (finishedAt || attempt.out || !reference.length) return [];
    // The index counts all tracked attempts, before finished ones are dropped, so a racer's finish
    // doesn't change who else is out of reach.
    const online = i % 5 > 0;
    // A racer out of reach gets no time since the mark and so stays where the ridden laps put him.
    const since = online ? (Date.now() - Date.parse(marks.at(-1)?.at ?? attempt.startTime)) / 1000 : 0;
    // With a reference of 200 points, one lap ridden and 100 seconds since the last mark, this is
    // 200 + 4 = 204, and the remainder below picks point 4 of the next lap.
    const reached = Math.floor(lapsRidden(world, attempt) * reference.length + since / SECONDS_A_POINT);
    const { lat, lng } = reference[reached % reference.length]!;
    const { id, name, avatarUrl } = personOf(world, registrationOf(world, attempt.registrationId)!.userId);
    return {
      subject_id: id,
      rider_name: name,
      avatarUrl,
      start_number: racerOf(world, attempt).startNumber,
      lat,
      lng,
      online,
      age_sec: online ? 2 : 380,
      mv: 1,
      speed: 4 + (i % 3),
    };
  });

/** Notes to which of the day's checkpoints a racer's phone has come since the position before these. */
export function notePasses(
  { world, me, params }: Ask,
  before: LatLng | undefined,
  positions: readonly LiveRider['position'][],
): void {
  const event = world.events.rows.find(({ id }) => id === params.id);
  const entry = world.events.registrations.find((one) => one.eventId === event?.id && one.userId === me.id);
  // Positions from somebody who is not registered for the event are ignored without an error.
  if (!event || !entry) return;
  const day = raceDays(event, 2).startListDay;
  for (const point of checkpointsOf(world.course, event.id, day, entry.classId).filter(isPlaced)) {
    // Starts from the position before this batch, so a phone that was already at the point isn't
    // noted again. With no earlier position the racer counts as having been away.
    let wasThere = before !== undefined && haversineM(before, point) <= AT_A_POINT_M;
    for (const position of positions) {
      const distanceM = haversineM(position, point);
      const isThere = distanceM <= AT_A_POINT_M;
      const pass = { registrationId: entry.id, checkpointId: point.id, at: position.t, distanceM };
      // Only coming in from outside makes a pass. Distances of 80, 40, 30, 70 and 45 metres give
      // two passes, at 40 and at 45, each with the time and distance of the first position inside
      // the radius rather than of the nearest one.
      if (isThere && !wasThere) world.live.passes.push({ id: nextId(world), ...pass });
      wasThere = isThere;
    }
  }
}

function auditOf(world: World, attempt: AttemptRow): MarksAuditItem {
  const { finishes, totalLaps, finishedAt } = runOf(world, attempt);
  // No result at all is kept apart from an empty list: the first is reported as noData without
  // issues, while the second turns every finish mark into MARK_NO_PASS.
  const seen = finishPasses(world, attempt);
  const passes = seen ?? [];
  const isSame = (mark: string, pass: string) => Math.abs(secondsFrom(mark, pass)) <= SAME_PASS_S;
  // A mark is held against the first pass within 180 seconds of it. If they are 8 seconds apart
  // there is no issue, at 12 seconds it is a SHIFT, and with no pass that near it is MARK_NO_PASS.
  const ofMarks = finishes.flatMap(({ id: markId, at: markAt, lap }): MarksAuditIssue[] => {
    const gpsAt = passes.find((pass) => isSame(markAt, pass));
    if (!gpsAt) return [{ kind: 'MARK_NO_PASS', lap, markId, markAt }];
    const deltaSec = secondsFrom(gpsAt, markAt);
    return Math.abs(deltaSec) > AGREE_S ? [{ kind: 'SHIFT', lap, markId, markAt, gpsAt, deltaSec }] : [];
  });
  // The opposite direction: passes that no finish mark explains. A mark 200 seconds from its
  // nearest pass is thus reported twice, once from each side.
  const ofPasses = passes.flatMap((gpsAt, i): MarksAuditIssue[] => {
    if (finishes.some(({ at }) => isSame(at, gpsAt))) return [];
    const pass = { gpsAt, distM: 4 + (attempt.id % 17) };
    // The pass's place in the list stands for its lap. With three laps in total, an unmatched pass
    // at index 2 is lap 3 without a mark, and one at index 3 came after the finish.
    return [
      i < totalLaps ? { kind: 'PASS_NO_MARK', lap: i + 1, ...pass } : { kind: 'EXTRA_AFTER_FINISH', ...pass },
    ];
  });
  const { name, startNumber, className } = racerOf(world, attempt);
  return {
    registrationId: attempt.registrationId,
    resultId: attempt.id,
    riderName: name,
    startNumber,
    className,
    marks: finishes.length,
    gpsPasses: passes.length,
    noData: !seen,
    ...(seen && { source: finishedAt ? 'RECORDED' : 'LIVE', issues: [...ofMarks, ...ofPasses] }),
  };
}

/** What the riders' phones say of a race, for its organiser. */
export const monitors: Family = {
  'GET /events/:id/gps-detections'(ask) {
    const { world } = ask;
    const event = eventFor(ask, ORGANIZERS);
    // Marks flagged as missed are left out, since they give no time at which the racer was
    // detected.
    const ofSeeded = tracked(world, event.id).flatMap(({ registrationId, marks }) =>
      marks
        .filter(({ missed }) => !missed)
        .map(({ id, at, checkpointId }) => ({
          id,
          registrationId,
          checkpointId,
          at,
          distanceM: 3 + (id % 23),
        })),
    );
    const detections = [...ofSeeded, ...world.live.passes].flatMap((pass): GpsDetection[] => {
      const registration = registrationOf(world, pass.registrationId);
      const point = world.course.checkpoints.find(({ id }) => id === pass.checkpointId);
      // Live passes of all events lie in one list, so those of other events are dropped here, as
      // are passes whose checkpoint is no longer on the course.
      if (registration?.eventId !== event.id || !point) return [];
      const { name, startNumber } = riderOf(world, registration);
      return [
        {
          id: pass.id,
          rider_name: name,
          start_number: startNumber,
          detected_at: pass.at,
          distance_m: pass.distanceM,
          cp_type: point.type,
          cp_order: point.order,
          cp_name: point.type === 'FINISH' ? 'Финиш' : point.name,
        },
      ];
    });
    // Sorting comes before paging, so that the first page holds the newest detections.
    detections.sort((a, b) => b.detected_at!.localeCompare(a.detected_at!));
    return { detections: pageOf(detections, ask.query).rows };
  },

  'GET /events/:id/race/marks-audit'(ask): MarksAudit {
    const { world } = ask;
    // Called only for its access check; the stage is found from the request.
    eventFor(ask, ORGANIZERS);
    const stage = stageOf(ask, 'race');
    // A finish without coordinates can't be compared with a track, so it counts as no finish.
    if (!pointsOf(world, stage).some(({ type, lat }) => type === 'FINISH' && lat)) return { noFinish: true };
    const items = world.timing.attempts.filter(inStage(stage)).map((attempt) => auditOf(world, attempt));
    // Passes after the finish are listed but don't make a racer count as having issues. Racers
    // without data have no issues list and aren't counted either.
    const withIssues = items.filter(({ issues }) =>
      issues?.some(({ kind }) => kind !== 'EXTRA_AFTER_FINISH'),
    ).length;
    return { items, withIssues };
  },
};
