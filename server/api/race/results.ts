/*
 * Serves the timing to readers: full results, the live leaderboard, a rider's own results and
 * times, and the start list. Most answers begin with standingsOf for the stage the request means,
 * and then pick or group the standings. A rider is matched to a standing by the registration
 * object itself, not by id, so both have to come from the same world rows. Start lists that are
 * not published are held back from riders.
 */
import { type MyRaceResult } from '@/events/records/race';
import { type LeaderboardClass, type LeaderboardRow, type MyQualResult } from '@/race/results/records';
import { type World } from '@server/world';
import { attemptsOf, pointsOf, raceDay, type Stage, startListOf } from '@server/world/timing/rows';
import { elapsedSec, runOf, type Standing, standingsOf } from '@server/world/timing/standings';

import { type Ask, type Family } from '../ask';
import { eventOf } from '../events/records';
import { isOneOf, ORGANIZERS } from '../organizer/access';
import { dayOf, inBothModes, resultRowOf, riderOf, stageOf, startListRecord } from './resultRecords';
import { matchOf, ownTrackOf } from './tracks';

/**
 * Gives undefined for somebody without an entry, and the handlers below have to cope with that.
 */
const myRegistration = ({ world, params, me }: Ask) =>
  world.events.registrations.find(({ eventId, userId }) => eventId === params.id && userId === me.id);

/**
 * One line of a class's board. The last two parameters are the index and the array that map passes
 * on, so i counts within the class and the first rival is its leader.
 */
function boardRow(
  world: World,
  stage: Stage,
  standing: Standing,
  i: number,
  [leader]: Standing[],
): LeaderboardRow {
  const { registration, status, run, effectiveSec, penaltySec } = standing;
  const { name, bike, team, startNumber } = riderOf(world, registration);
  const match = matchOf(world, run.attempt);
  const elapsed = elapsedSec(run);
  // The leader is measured at as many marks as this rider has, so that a rider still on the course
  // is compared at the same point and not with the leader's latest time.
  const leaderThere = elapsedSec(leader!.run, run.marks.length);
  // Without marks this is -1, which reads as the start, just like index 0; index 3 becomes "КП 3".
  const passed = pointsOf(world, stage, registration.classId).findIndex(
    ({ id }) => id === run.marks.at(-1)?.checkpointId,
  );
  // Finishers have a place, and so do running riders with a time; others get null. The standing's
  // own gap goes first. Without it, 1830 s against the leader's 1800 s gives 30, and a missing
  // time on either side gives null.
  return {
    userId: registration.userId,
    name,
    bike,
    team,
    start_number: startNumber,
    status,
    finished: status === 'FINISHED',
    elapsedSec: elapsed,
    effectiveSec,
    penaltySec,
    lapsDone: run.finishes.length,
    totalLaps: run.totalLaps,
    cpLabel: passed > 0 ? `КП ${passed}` : 'Старт',
    conformanceState: match.state,
    conformancePct: match.pct,
    place: status === 'FINISHED' || (status === 'RUNNING' && elapsed !== null) ? i + 1 : null,
    gapSec: standing.gapSec ?? (elapsed !== null && leaderThere !== null ? elapsed - leaderThere : null),
  };
}

/** What everybody may read of the timing. */
export const raceResults: Family = {
  ...inBothModes((mode) => ({
    [`GET /events/:id/${mode}/results`]: (ask) => ({
      results: standingsOf(ask.world, stageOf(ask, mode)).map((one) => resultRowOf(ask.world, one)),
    }),
  })),

  'GET /events/:id/race/leaderboard'(ask) {
    const stage = stageOf(ask, 'race');
    const standings = standingsOf(ask.world, stage);
    // Standings keep their order inside each class, so places start again from 1 in every one.
    const classes = (eventOf(ask).classes ?? []).map(({ id, name }): LeaderboardClass => ({
      class_id: id,
      class_name: name,
      rows: standings
        .filter(({ registration }) => registration.classId === id)
        .map((one, i, rivals) => boardRow(ask.world, stage, one, i, rivals)),
    }));
    // Before anybody has a standing the board is empty; after that, classes without riders are
    // sent too, with no rows.
    return { classes: standings.length ? classes : [] };
  },

  'GET /events/:id/race/my-result'(ask): MyRaceResult {
    const standings = standingsOf(ask.world, stageOf(ask, 'race'));
    const registration = myRegistration(ask);
    // Three answers are possible: not registered, registered without a result, and a full result.
    if (!registration) return { registered: false, hasResult: false };
    const { bike, team, startNumber, className } = riderOf(ask.world, registration);
    const entered = { registered: true, registrationId: registration.id, bike, team, startNumber, className };
    const mine = standings.find((one) => one.registration === registration);
    if (!mine) return { ...entered, hasResult: false };
    // classSize counts the rivals who have a standing, not everybody registered in the class.
    return {
      ...entered,
      hasResult: true,
      status: mine.status,
      place: mine.place,
      totalTimeSec: mine.run.totalSec,
      effectiveTimeSec: mine.effectiveSec,
      penaltySec: mine.penaltySec,
      ...ownTrackOf(ask.world, mine.run.attempt),
      classSize: standings.filter((one) => one.registration.classId === registration.classId).length,
      penalties: mine.penalties.map(({ type, reason, penaltySec }) => ({ type, reason, penaltySec })),
    };
  },

  'GET /events/:id/race/my-qual-result'(ask): MyQualResult {
    const registration = myRegistration(ask);
    const mine = standingsOf(ask.world, stageOf(ask, 'qualification')).find(
      (one) => one.registration === registration,
    );
    // A standing without a place is not yet a result to show.
    if (!mine?.place) return { hasResult: false };
    const { className } = riderOf(ask.world, mine.registration);
    // The time sent as the total is the effective one, unlike my-result, which sends both.
    return { hasResult: true, totalTimeSec: mine.effectiveSec, place: mine.place, className };
  },

  'GET /events/:id/race/my-timing'(ask) {
    const { world, params } = ask;
    const registrationId = myRegistration(ask)?.id ?? '';
    // An attempt goes before the plan: its real start and total are sent if there is one,
    // otherwise the planned start from a published list. A day with neither gives an empty array,
    // which flatMap drops.
    const ofDay = (day: number) => {
      const [attempt] = attemptsOf(world, raceDay(params.id!, day), registrationId);
      if (attempt) return { startTime: attempt.startTime, totalTimeSec: runOf(world, attempt).totalSec };
      const list = startListOf(world, params.id!, day);
      const entry = list?.entries.find((one) => one.registrationId === registrationId);
      return entry && list!.status === 'PUBLISHED' ? { startTime: entry.plannedStartAt } : [];
    };
    return { results: [1, 2].flatMap(ofDay) };
  },

  'GET /events/:id/start-list'(ask) {
    const event = eventOf(ask);
    const list = startListOf(ask.world, event.id, dayOf(ask));
    // An organiser who asks for status PUBLISHED sees what riders see; otherwise drafts are shown
    // to them as well.
    const seesDrafts = ask.query.get('status') !== 'PUBLISHED' && isOneOf(ask, event, ORGANIZERS);
    const isShown = list && (list.status === 'PUBLISHED' || seesDrafts);
    return { startList: isShown ? startListRecord(ask.world, list) : null };
  },
};
