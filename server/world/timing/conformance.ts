import { haversineM, type LatLng } from '@/geo/distance';
import { type CandidateStatus, type ConformanceCandidate } from '@/race/course/records';

import { EVENT } from '../events';
import { type WithRides } from '../rides';
import { lengthM } from '../valley';
import { lapTracks, referenceOf } from './gps';
import { type AttemptRow, type Timed } from './rows';
import { runOf } from './standings';

// A rider's track against the reference. Only the organiser's decisions are kept: the rest is worked out when asked.

export const CORRIDOR_M = 50;
export const USUAL_THRESHOLD_M = 200;
/** The metres a second at which the other riders go. */
const PACE = 4;

export const analysisKey = ({ eventId, day }: { eventId: string; day: number }) => `${eventId} ${day}`;

export const newConformance = () => ({
  /** By event. */
  thresholds: new Map<string, number>(),
  /** By `analysisKey`: the threshold with which the day was last analysed. */
  analysed: new Map<string, number>(
    [EVENT.race.today, EVENT.race.past].map((eventId) => [
      analysisKey({ eventId, day: 1 }),
      USUAL_THRESHOLD_M,
    ]),
  ),
  /** By candidate. */
  decisions: new Map<string, CandidateStatus>(),
});
type Judged = Timed & WithRides & { conformance: ReturnType<typeof newConformance> };

/** The runs of points that pass the test. Each reaches to its neighbours, so that the runs join up. */
function runsOf(points: LatLng[], passes: (i: number) => boolean) {
  return points.flatMap((_, from) => {
    if (!passes(from) || (from > 0 && passes(from - 1))) return [];
    let to = from;
    while (to < points.length && passes(to)) to++;
    return [{ from, to, line: points.slice(Math.max(0, from - 1), to + 1) }];
  });
}

const isNear = (point: LatLng, line: LatLng[]) => line.some((one) => haversineM(one, point) <= CORRIDOR_M);
/** A drawn course may have hundreds of metres between its points: riding from one to the next is no straying. */
const filledIn = (line: LatLng[]): LatLng[] =>
  line.flatMap((from, i) => {
    const to = line[i + 1] ?? from;
    const steps = Math.max(1, Math.ceil(haversineM(from, to) / CORRIDOR_M));
    return Array.from({ length: steps }, (_, step) => ({
      lat: from.lat + ((to.lat - from.lat) * step) / steps,
      lng: from.lng + ((to.lng - from.lng) * step) / steps,
    }));
  });
const shareOf = (seen: boolean[]) => Math.round((100 * seen.filter(Boolean).length) / seen.length);

/** null until the day is analysed, and for a rider without a track. */
export function comparisonOf(world: Judged, attempt: AttemptRow) {
  const threshold = attempt.mode === 'race' && world.conformance.analysed.get(analysisKey(attempt));
  const reference = referenceOf(world, attempt);
  const laps = threshold && reference.length ? lapTracks(world, attempt) : [];
  if (!threshold || !laps.length) return null;
  const { finishedAt, totalLaps } = runOf(world, attempt);
  const live = !finishedAt;
  const course = filledIn(reference);
  const seen = laps.map((track) => reference.map((point) => isNear(point, track)));

  const candidates = laps.flatMap((track, i): ConformanceCandidate[] => {
    const named = (kind: string, from: number) => {
      const id = `${attempt.id}-${i + 1}-${kind}${from}`;
      const status = world.conformance.decisions.get(id) ?? 'PENDING';
      return { id, status, live, lap: totalLaps > 1 ? i + 1 : null };
    };
    const shortcuts = runsOf(reference, (at) => !seen[i]![at])
      // What still lies ahead of a rider is no shortcut.
      .filter(({ to, line }) => to < reference.length && lengthM(line) >= threshold)
      .map(({ from, line }): ConformanceCandidate => {
        const skippedM = Math.round(lengthM(line));
        const peerSec = Math.round(skippedM / PACE);
        return {
          ...named('s', from),
          type: 'SHORTCUT',
          skippedM,
          line,
          basis: 'peers',
          peers: 8,
          peerSec,
          suggestPenaltySec: Math.round(peerSec * 1.5),
        };
      });
    const strays = runsOf(track, (at) => !isNear(track[at]!, course));
    return [
      ...shortcuts,
      ...strays.map(({ from, line }): ConformanceCandidate => ({
        ...named('o', from),
        type: 'OFF_ROUTE',
        line,
      })),
    ];
  });

  const whole = live && seen.length > 1 ? seen.slice(0, -1) : seen;
  const isCovered = (at: number) => whole.every((lap) => lap[at]);
  return {
    source: live ? 'LIVE' : 'RECORDED',
    coveragePct: shareOf(seen.flat()),
    lapCoverage: Array.from({ length: totalLaps }, (_, i) => (seen[i] ? shareOf(seen[i]) : null)),
    refCovered: runsOf(reference, isCovered).map(({ line }) => line),
    refMissed: runsOf(reference, (at) => !isCovered(at)).map(({ line }) => line),
    candidates,
    shortcuts: candidates.filter(({ type }) => type === 'SHORTCUT'),
  };
}
