/*
 * Lets an organiser decide on refused marks and adds up the results of two days. Accepting finds
 * the reject, then the matching checkpoint, then the attempt, and only then writes the mark, so a
 * refusal on the way leaves the reject undecided. Accepting and dismissing both end by setting
 * isDecided, which takes the row off the list. The overall results are computed from the standings
 * at each request.
 */
import { type OverallResultRow } from '@/organizer/race/results/overall';
import { type MarkReject } from '@/organizer/race/results/rejects';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import {
  addAttempt,
  addMark,
  attemptsOf,
  pointsOf,
  qualification,
  raceDay,
  registrationOf,
  type RejectRow,
  type Stage,
  startListOf,
} from '@server/world/timing/rows';
import { standingsOf } from '@server/world/timing/standings';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { eventOf } from '../events/records';
import { dayOf, riderOf } from '../race/resultRecords';
import { eventFor, ORGANIZERS } from './access';

// The organiser's last word on a race: the marks that were refused, and both days together.

function rejectsOf(ask: Ask): RejectRow[] {
  // The access check for listing, accepting and dismissing alike, since all three get their rows
  // from here.
  const { id } = eventFor(ask, ORGANIZERS);
  return ask.world.timing.rejects.filter(
    (row) => row.eventId === id && !row.isDecided && registrationOf(ask.world, row.registrationId),
  );
}

/**
 * Decided rows are no longer in the list, so a second decision on the same mark is answered with
 * this message.
 */
const rejectOf = (ask: Ask) => rowOf(rejectsOf(ask), ask.params.rejectId, 'Отметка уже разобрана');

/** The checkpoint of that day that stands for the one at which the mark was made. */
function pointFor(world: World, mark: RejectRow, day: Stage) {
  const pointIn = (stage: Stage) => pointsOf(world, stage).find(({ id }) => id === mark.checkpointId);
  // The mark's own stage is tried first. If the checkpoint isn't there, it is looked for in the
  // event's qualification.
  const scanned = pointIn(mark) ? mark : qualification(mark.eventId);
  const marked = pointIn(scanned);
  const alike = (stage: Stage) => pointsOf(world, stage).filter(({ type }) => type === marked?.type);
  // Points correspond by their order within a type: a mark made at the second CP goes to the
  // second CP of the chosen day. An unknown checkpoint gives index -1, and a day with fewer such
  // points gives nothing; both end in the refusal below.
  const point = alike(day)[alike(scanned).findIndex((one) => one === marked)];
  if (!point) throw new Refusal(409, 'В этот день на трассе нет такого КП');
  return point;
}

/** A rider whose start nobody has marked is taken to have left as planned. */
function attemptFor(world: World, { registrationId, passedAt }: RejectRow, day: Stage) {
  const [attempt] = attemptsOf(world, day, registrationId);
  const planned = startListOf(world, day.eventId, day.day)?.entries.find(
    (one) => one.registrationId === registrationId,
  );
  const startTime = attempt?.startTime ?? planned?.plannedStartAt;
  // A mark at the very moment of the start is accepted. With neither a real nor a planned start
  // there is nothing to measure from, so that is refused too.
  if (!startTime || startTime > passedAt)
    throw new Refusal(409, 'Отметка раньше старта участника: сначала отметьте его старт');
  // Reached only after the checks, so a refused mark leaves no new attempt behind. An attempt made
  // here is flagged isAssumed because its start is the planned one.
  return attempt ?? Object.assign(addAttempt(world, day, registrationId, startTime), { isAssumed: true });
}

function overallOf(world: World, eventId: string): OverallResultRow[] {
  const days = [1, 2].map((day) => standingsOf(world, raceDay(eventId, day)));
  // The set compares registrations by identity, so a rider who stands in both days gets one row.
  const rows = [...new Set(days.flat().map(({ registration }) => registration))]
    .map((registration) => {
      // Only a time with a place counts. Days of 3600 and 3500 seconds total 7100; if either is
      // missing the total is null, and the sort below puts the row at the end of its class.
      const [day1Sec, day2Sec] = days.map(
        (day) => day.find((one) => one.registration === registration && one.place)?.effectiveSec,
      );
      const { name, startNumber, className } = riderOf(world, registration);
      return {
        registration_id: registration.id,
        class_id: registration.classId ?? '',
        class_name: className,
        participant_name: name,
        start_number: startNumber,
        day1Sec,
        day2Sec,
        totalSec: day1Sec == null || day2Sec == null ? null : day1Sec + day2Sec,
      };
    })
    .sort((a, b) => a.class_id.localeCompare(b.class_id) || (a.totalSec ?? 1e9) - (b.totalSec ?? 1e9));
  // Rows are already sorted, so the index within the class gives the place. Incomplete rows come
  // last and leave no gaps, while equal totals still get successive places.
  return rows.map((row) => ({
    ...row,
    status: row.totalSec === null ? 'INCOMPLETE' : 'COMPLETE',
    place:
      row.totalSec === null ? null : rows.filter((one) => one.class_id === row.class_id).indexOf(row) + 1,
  }));
}

export const protocol: Family = {
  'GET /events/:id/race/mark-rejects': (ask) => ({
    rejects: rejectsOf(ask).map(({ id, code, passedAt, registrationId, marshalId }): MarkReject => {
      const { name, startNumber, className } = riderOf(ask.world, registrationOf(ask.world, registrationId)!);
      return {
        id,
        code,
        passed_at: passedAt,
        marshal_name: personOf(ask.world, marshalId).name,
        start_number: startNumber,
        rider_name: name,
        class_name: className,
      };
    }),
  }),

  'POST /events/:id/race/mark-rejects/:rejectId/accept'(ask) {
    const { world } = ask;
    const mark = rejectOf(ask);
    // The day comes from the request rather than from the mark, so a mark can be moved to the day
    // it belongs to.
    const day = raceDay(mark.eventId, dayOf(ask));
    const point = pointFor(world, mark, day);
    addMark(world, attemptFor(world, mark, day), point.id, mark.passedAt);
    mark.isDecided = true;
    return { ok: true };
  },

  'POST /events/:id/race/mark-rejects/:rejectId/dismiss'(ask) {
    rejectOf(ask).isDecided = true;
    return { ok: true };
  },

  'GET /events/:id/race/results/overall': (ask) => ({ results: overallOf(ask.world, eventOf(ask).id) }),
};
