/*
 * Compares riders' tracks with the course of a race day and lets organisers turn shortcuts into
 * penalties. Running the analysis marks the stage as analysed, and only then does the list show
 * its riders. Comparisons are asked for on each request, while decisions are kept in the world by
 * shortcut id. An accepted shortcut adds a penalty to the attempt; a rejected one only records the
 * decision.
 */
import { type ConformanceDay } from '@/organizer/timing/conformance/summary';
import { type ConformanceCandidate, type ConformanceMap } from '@/race/course/records';
import { routeOf } from '@server/world/course';
import { analysisKey, comparisonOf, CORRIDOR_M, USUAL_THRESHOLD_M } from '@server/world/timing/conformance';
import { lapTracks } from '@server/world/timing/gps';
import { addPenalty, type AttemptRow, attemptsOf, inStage, registrationOf } from '@server/world/timing/rows';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { riderOf, stageOf } from '../race/resultRecords';
import { eventFor, ORGANIZERS } from './access';

/** Everybody who has started on the day asked for, each with the comparison. */
function ridersOfDay(ask: Ask) {
  // The role is checked here, so handlers that begin with this function need no check of their
  // own.
  eventFor(ask, ORGANIZERS);
  return ask.world.timing.attempts
    .filter(inStage(stageOf(ask, 'race')))
    .map((attempt) => ({ attempt, compared: comparisonOf(ask.world, attempt) }));
}

/**
 * Only a missing setting falls back to the usual threshold; a stored 0 stays in force.
 */
const thresholdOf = ({ world, params }: Ask) =>
  world.conformance.thresholds.get(params.id!) ?? USUAL_THRESHOLD_M;

function decide({ world, body }: Ask, attempt: AttemptRow, shortcut: ConformanceCandidate) {
  // Any action other than ACCEPT counts as a rejection.
  const isAccepted = body.action === 'ACCEPT';
  world.conformance.decisions.set(String(shortcut.id), isAccepted ? 'ACCEPTED' : 'REJECTED');
  if (!isAccepted) return;
  const { eventId, mode, day, registrationId, id: attemptId } = attempt;
  // A penalty of 0 in the body is kept; only an absent one gives way to the suggestion. In
  // resolve-all, a given penalty applies alike to each shortcut accepted.
  addPenalty(world, {
    eventId,
    mode,
    day,
    registrationId,
    attemptId,
    type: 'GPS',
    reason: `Срезка ${shortcut.skippedM} м`,
    penaltySec: body.penaltySec ?? shortcut.suggestPenaltySec,
  });
}

/** The review of the riders' tracks after a race day. */
export const conformance: Family = {
  'GET /events/:id/race/conformance'(ask): ConformanceDay {
    const { world } = ask;
    const riders = ridersOfDay(ask).filter(({ attempt }) =>
      world.conformance.analysed.has(analysisKey(attempt)),
    );
    // Riders without a comparison stay in the list as NO_DATA, so that a missing track can be
    // seen.
    const items = riders.map(({ attempt: { id, registrationId }, compared }) => {
      const { name, startNumber, className } = riderOf(world, registrationOf(world, registrationId)!);
      return {
        id,
        registration_id: registrationId,
        rider_name: name,
        start_number: startNumber,
        class_name: className,
        status: compared ? 'DONE' : 'NO_DATA',
        source: compared?.source,
        coverage_pct: compared?.coveragePct ?? null,
        lap_coverage: compared?.lapCoverage,
        candidates: (compared?.candidates ?? []).map(({ type, status, suggestPenaltySec, lap }) => ({
          type,
          status,
          suggest_penalty_sec: suggestPenaltySec,
          detail: { lap },
        })),
      };
    });
    // Riders with more candidates come first; equal ones keep their order, as the sort is stable.
    items.sort((a, b) => b.candidates.length - a.candidates.length);
    return { items, missedMinM: thresholdOf(ask) };
  },

  'POST /events/:id/race/conformance/analyze'(ask) {
    eventFor(ask, ORGANIZERS);
    // Stores the threshold in force now; a later change of the setting does not alter this entry
    // until the analysis is run again.
    ask.world.conformance.analysed.set(analysisKey(stageOf(ask, 'race')), thresholdOf(ask));
    const riders = ridersOfDay(ask).map(({ compared }) => compared);
    // Flagged riders are part of the analysed ones: of 10 riders, 8 with a comparison and 3 of
    // those with shortcuts give 8, 3 and 2.
    return {
      analyzed: riders.filter(Boolean).length,
      flagged: riders.filter((compared) => compared?.shortcuts.length).length,
      noData: riders.filter((compared) => !compared).length,
    };
  },

  'POST /events/:id/race/conformance/settings'(ask) {
    ask.world.conformance.thresholds.set(eventFor(ask, ORGANIZERS).id, Number(ask.body.missedMinM));
    return { ok: true };
  },

  'POST /events/:id/race/conformance/resolve-all'(ask) {
    // Shortcuts already decided are left out, so they get no second penalty and appear in neither
    // count.
    const pending = ridersOfDay(ask).flatMap(({ attempt, compared }) =>
      (compared?.shortcuts ?? [])
        .filter(({ status }) => status === 'PENDING')
        .map((one) => ({ attempt, one })),
    );
    // A gap in live positions may be a gap in the network alone.
    const decided = pending.filter(({ one }) => !one.live || ask.body.action !== 'ACCEPT');
    for (const { attempt, one } of decided) decide(ask, attempt, one);
    // Live shortcuts that were passed over stay pending: accepting 5, of which 2 are live, gives 3
    // resolved and 2 skipped.
    return { resolved: decided.length, skippedLive: pending.length - decided.length };
  },

  'POST /events/:id/race/conformance/candidates/:candidateId/resolve'(ask) {
    const { world, params } = ask;
    const { id } = eventFor(ask, ORGANIZERS);
    const attempts = world.timing.attempts.filter(({ eventId }) => eventId === id);
    // A candidate id starts with its attempt's id: "17-2" leads to attempt 17. Attempts are
    // narrowed to this event first, so an id from another event is not found.
    const attempt = rowOf(attempts, params.candidateId!.split('-')[0]);
    const shortcut = rowOf(comparisonOf(world, attempt)?.shortcuts ?? [], params.candidateId);
    // Accepting twice would add the penalty twice.
    if (shortcut.status !== 'PENDING') throw new Refusal(409, 'По этой срезке уже есть решение');
    decide(ask, attempt, shortcut);
    return { ok: true };
  },

  'GET /events/:id/race/conformance/:regId/map'(ask): ConformanceMap {
    const { world, params, me } = ask;
    const stage = stageOf(ask, 'race');
    const entered = world.events.registrations.filter(({ eventId }) => eventId === stage.eventId);
    const registration = rowOf(entered, params.regId, 'Участник не найден');
    // Riders may see their own map; anybody else must be an organiser of the event.
    if (registration.userId !== me.id) eventFor(ask, ORGANIZERS);
    // A rider who has not started has no attempt: the map then carries the reference route but no
    // track.
    const [attempt] = attemptsOf(world, stage, registration.id);
    const { name, startNumber } = riderOf(world, registration);
    const { lapCoverage, shortcuts, ...compared } = (attempt && comparisonOf(world, attempt)) ?? {};
    return {
      ...compared,
      rider: { name, startNumber },
      deviationM: CORRIDOR_M,
      ref: routeOf(world.course, stage.eventId, stage.day, registration.classId)?.points,
      // The seeded courses are no loops: each lap is ridden back the way it came, so that no line crosses the map.
      part:
        attempt &&
        lapTracks(world, attempt).flatMap((lap, i) => (attempt.gps && i % 2 ? lap.reverse() : lap)),
    };
  },
};
