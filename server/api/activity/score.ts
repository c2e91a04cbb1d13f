/*
 * Scores a ride for technique and pace and compares it with other rides that began nearby. The
 * points are first turned into a tape of stretches, moving, stopped, resting or broken off, and
 * the pace comes from that tape; technique comes from the kilometre splits. The comparison scores
 * the neighbouring rides in the same way, on each call. A ride that cannot be scored gets a reason
 * under нет instead, and such rides are left out of comparisons.
 */
import { type RideScore } from '@/activity/records';
import { axisOf } from '@/activity/stats/axis';
import { deriveStats } from '@/activity/stats/rideStats';
import { kmSplits } from '@/activity/stats/splits';
import { haversineM } from '@/geo/distance';
import { type World } from '@server/world';
import { allRides, type RideRecord } from '@server/world/rides';

// A plain score: slow and steep is technical, few stops are pace.

const REST_S = 300;
const SAME_PLACE_M = 300;

/**
 * Keeps a value between 0 and 10, with one decimal: 12.3 becomes 10, and 3.456 becomes 3.5.
 */
const mark = (value: number) => Math.round(Math.min(10, Math.max(0, value)) * 10) / 10;
const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
/**
 * Sorts the array it is given, so pass a fresh one. An even count takes the upper of the two
 * middle values: the third of four.
 */
const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!;

function tapeOf({ points }: RideRecord): [string, number][] {
  const { d, ts } = axisOf(points);
  const tape: [string, number][] = [];
  for (let i = 1; i < points.length; i++) {
    const seconds = (ts[i]! - ts[i - 1]!) / 1000 || 0;
    const { brk } = points[i]!;
    // A step is a stop when it is slower than half a metre a second: 4 m in ten seconds is one, 6
    // m is not. A break mark outranks the speed.
    const kind = brk === 'pause' ? 'r' : brk ? 'x' : d[i]! - d[i - 1]! < seconds / 2 ? 's' : 'm';
    if (tape.at(-1)?.[0] === kind) tape.at(-1)![1] += seconds;
    else tape.push([kind, seconds]);
  }
  // A long stop becomes a rest once its steps are added up; judged one by one, short steps would
  // not pass the limit. Rests are then left out of the stops and of the time on the track.
  return tape.map(([kind, seconds]) => [kind === 's' && seconds > REST_S ? 'r' : kind, Math.round(seconds)]);
}

function ownScore(ride: RideRecord): RideScore {
  const stats = deriveStats(ride.points, ride);
  const { gain, loss, movingSec } = stats;
  const splits = kmSplits(stats);
  if (!splits || !movingSec) return { нет: 'короткий' };
  // Climb and descent together have to reach 2 m per kilometre, so a 10 km ride needs 20 m.
  if (gain + loss < ride.distanceM / 500) return { нет: 'ровная' };

  // The speed is taken without the stops. A kilometre at 12 km/h over 300 s with 60 s of standing
  // was ridden at 15; with 30 m of climb that makes 8.5 - 3.33 + 1, or 6.2. The lower limit of one
  // second avoids a division by zero.
  const byKm = splits.map(({ km, kmh, sec, stop, gain: climb }): [number, number] => [
    km,
    mark(8.5 - (kmh * sec) / Math.max(1, sec - stop) / 4.5 + climb / 30),
  ]);
  const tape = tapeOf(ride);
  const secondsOf = (wanted: string) =>
    tape.filter(([kind]) => kind === wanted).map(([, seconds]) => seconds);
  const stops = secondsOf('s');
  const onTrack = movingSec + stops.reduce((sum, seconds) => sum + seconds, 0);
  // Three stops in an hour on the track give 3. The mark also caps this rate at 10, and the pace
  // below loses half of it: 90 percent moving with three stops an hour is 9 - 1.5 = 7.5.
  const stopsAnHour = mark((stops.length / onTrack) * 3600);
  // Sorts a copy, so the kilometres returned in поКм stay in their order.
  const top = <Row>(rows: Row[], by: (row: Row) => number) =>
    rows.toSorted((a, b) => by(b) - by(a)).slice(0, 2);
  return {
    техничность: mark(mean(byKm.map(([, tech]) => tech))),
    темп: mark((movingSec / onTrack) * 10 - stopsAnHour / 2),
    части: {
      техничность: {
        крутизна: mark(((gain + loss) / ride.distanceM) * 110),
        набор: mark(gain / 60),
        медленныйХод: mark(10 - (ride.distanceM / movingSec) * 0.9),
      },
    },
    темпДетали: {
      вДвиженииПроц: Math.round((movingSec / onTrack) * 100),
      безОстановкиМин: Math.round(Math.max(0, ...secondsOf('m')) / 60),
      остановокВЧас: stopsAnHour,
    },
    поКм: byKm,
    лента: { части: tape, мин: Math.round(ride.durationS / 60) },
    сложнееВсегоКм: top(byKm, ([, tech]) => tech).map(([km]) => km),
    чащеВсегоСтоялКм: top(splits, ({ stop }) => stop)
      .filter(({ stop }) => stop > 0)
      .map(({ km }) => km),
  };
}

export function scoreOf(world: World, ride: RideRecord): RideScore {
  const score = ownScore(ride);
  if (score.нет) return score;
  // A ride is not compared with itself, and its neighbours are those whose first points lie less
  // than 300 m from its own.
  const here = allRides(world)
    .filter(({ id, points }) => id !== ride.id && haversineM(points[0]!, ride.points[0]!) < SAME_PLACE_M)
    .map((other) => ({ ...other, ...ownScore(other) }))
    .filter(({ нет }) => !нет);
  // Has to have ended before this ride began, so looking at an old ride does not compare it with a
  // later one.
  const past = here.findLast(({ ownerId, endedAt }) => ownerId === ride.ownerId && endedAt < ride.startedAt);
  const others = here.filter(({ ownerId }) => ownerId !== ride.ownerId);
  // Without an earlier ride прошлый is undefined, and the figures of others appear from three
  // rides on.
  return {
    ...score,
    сравнение: {
      прошлый: past && {
        дата: past.startedAt,
        техничность: past.техничность,
        темп: past.темп,
        совпадениеПроц: Math.round(Math.min(1, past.distanceM / ride.distanceM) * 100),
      },
      ...(others.length >= 3 && {
        другие: {
          райдеров: others.length,
          техничность: median(others.map(({ техничность }) => техничность!)),
          темп: median(others.map(({ темп }) => темп!)),
        },
      }),
    },
  };
}
