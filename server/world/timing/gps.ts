import { haversineM, type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';

import { routeOf } from '../course';
import { EVENT } from '../events';
import { ridesOf, type TimedPoint, type WithRides } from '../rides';
import { minutesAgo } from '../time';
import { type AttemptRow, type GpsRow, pointsOf, registrationOf, type Stretch, type Timed } from './rows';
import { runOf } from './standings';

// What the racers' phones have seen: made up for the seeded ones, and for the others what they have delivered.

const AT_THE_LINE_M = 30;
const LONGEST_DAY_MS = 12 * 3_600_000;

const later = (instant: string, seconds: number) =>
  new Date(Date.parse(instant) + seconds * 1000).toISOString();

/** By registration: where the track tells another story than the marks. null: the phone recorded nothing. */
const STORIES: Record<string, (finishes: string[]) => Partial<GpsRow> | null> = {
  [`${EVENT.race.today}-5`]: () => ({
    skipped: [
      [1, 0.12, 0.2],
      [1, 0.72, 0.9],
    ],
    strayed: [[1, 0.45, 0.47]],
  }),
  [`${EVENT.race.today}-8`]: () => ({ skipped: [[1, 0.4, 0.5]] }),
  [`${EVENT.race.today}-10`]: ([finish]) => ({ finishes: [later(finish!, 42)] }),
  [`${EVENT.race.today}-13`]: () => ({ skipped: [[1, 0.56, 0.76]] }),
  [`${EVENT.race.today}-14`]: ([first]) => ({ finishes: [first!, minutesAgo(1)] }),
  [`${EVENT.race.today}-19`]: () => ({ finishes: [] }),
  [`${EVENT.race.today}-25`]: () => null,
  [`${EVENT.race.today}-28`]: ([finish]) => ({ finishes: [finish!, later(finish!, 1300)] }),
  [`${EVENT.race.past}-1`]: () => ({ strayed: [[1, 0.3, 0.32]] }),
  [`${EVENT.race.past}-12`]: () => ({ skipped: [[2, 0.2, 0.35]] }),
};

export function seedGps(world: Timed): void {
  for (const attempt of world.timing.attempts.filter(({ mode }) => mode === 'race')) {
    const finishes = runOf(world, attempt).finishes.map(({ at }) => at);
    const story = STORIES[attempt.registrationId]?.(finishes);
    if (story !== null) attempt.gps = { finishes, ...story };
  }
}

export function referenceOf(world: Timed, { eventId, day, registrationId }: AttemptRow): LatLng[] {
  const { classId } = registrationOf(world, registrationId)!;
  return routeOf(world.course, eventId, day, classId)?.points ?? [];
}

/** How far the marshals have seen the rider come, in laps. */
export function lapsRidden(world: Timed, attempt: AttemptRow): number {
  const { marks, finishes, totalLaps } = runOf(world, attempt);
  const point = world.course.checkpoints.find(({ id }) => id === marks.at(-1)?.checkpointId);
  const reference = referenceOf(world, attempt);
  const isInLap = point?.type === 'CP' && point.lat && point.lng;
  const reached = isInLap ? reference.findIndex((one) => haversineM(one, point as LatLng) < 50) : 0;
  return Math.min(totalLaps, finishes.length + Math.max(0, reached) / (reference.length || 1));
}

/** The rider's recordings for the event on the day of this start. Not cut at the finish: a played ride's clock runs fast. */
function recordedTrack(world: Timed & WithRides, attempt: AttemptRow): TimedPoint[] {
  const from = Date.parse(attempt.startTime);
  const to = from + LONGEST_DAY_MS;
  return ridesOf(world, registrationOf(world, attempt.registrationId)!.userId)
    .filter(({ eventId }) => eventId === attempt.eventId)
    .filter(({ startedAt, endedAt }) => Date.parse(startedAt) <= to && Date.parse(endedAt) >= from)
    .flatMap(({ points }) => points);
}

/** Cut where the marshals saw a lap end. */
function recordedLaps(world: Timed & WithRides, attempt: AttemptRow): LatLng[][] {
  const { finishes, totalLaps } = runOf(world, attempt);
  const ends = finishes.slice(0, totalLaps - 1).map(({ at }) => Date.parse(at));
  const laps: LatLng[][] = Array.from({ length: ends.length + 1 }, () => []);
  for (const { lat, lng, t } of recordedTrack(world, attempt))
    laps[ends.filter((end) => end < Date.parse(t)).length]!.push({ lat, lng });
  return laps.filter((lap) => lap.length > 1);
}

/** When the phone came to the finish line. null without a track. */
export function finishPasses(world: Timed & WithRides, attempt: AttemptRow): string[] | null {
  if (attempt.gps) return attempt.gps.finishes;
  const track = recordedTrack(world, attempt);
  const finish = pointsOf(world, attempt).find(({ type }) => type === 'FINISH');
  if (!track.length || !isPlaced(finish)) return null;
  const isThere = track.map((point) => haversineM(point, finish) <= AT_THE_LINE_M);
  return track
    .filter(
      ({ t }, i) => i > 0 && isThere[i] && !isThere[i - 1] && Date.parse(t) > Date.parse(attempt.startTime),
    )
    .map(({ t }) => t);
}

/** The rider's track lap by lap. A seeded one is the reference, but for what was skipped or ridden beside it. */
export function lapTracks(world: Timed & WithRides, attempt: AttemptRow): LatLng[][] {
  if (!attempt.gps) return recordedLaps(world, attempt);
  const reference = referenceOf(world, attempt);
  const ridden = lapsRidden(world, attempt);
  return Array.from({ length: Math.ceil(ridden) }, (_, lap) =>
    reference.flatMap(({ lat, lng }, i) => {
      const share = i / reference.length;
      const isIn = (stretches: Stretch[] = []) =>
        stretches.some(([number, from, to]) => number === lap + 1 && share >= from && share <= to);
      if (lap + share > ridden || isIn(attempt.gps!.skipped)) return [];
      const point = { lat: lat + 0.0001, lng };
      const aside = [-1, 0, 1].map((step) => ({ lat: lat + 0.005, lng: lng + step * 0.002 }));
      return isIn(attempt.gps!.strayed) ? [point, ...aside] : [point];
    }),
  );
}
