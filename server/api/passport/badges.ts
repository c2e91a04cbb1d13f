/*
 * Turns what a rider has done into badge progress. A rider's outings are reduced to one set of
 * counters, the counters are held against the goals in BADGES, and whatever is newly reached is
 * written to world.awards. That makes even the reads here writers: asking for badges grants the
 * ones that are due. An award stays once it is given, while the value shown beside it is counted
 * afresh on every request.
 */
import { type AchievementsOverview } from '@/activity/season/records';
import { type Badge } from '@/passport/badges/badge';
import { type World } from '@server/world';
import { type BadgeRow, BADGES } from '@server/world/badges';
import { friendsOf } from '@server/world/friends';
import { mediaUrl } from '@server/world/media';
import { allRides, type TimedPoint } from '@server/world/rides';
import { at, now } from '@server/world/time';

import { type Family } from '../ask';
import { finishOf } from './finishes';
import { eventsOf, type Outing, outingsOf, regionsOf, sum } from './outings';

const NEW_FOR_DAYS = 7;

/**
 * Keyed by the identity of the points array, so a track is measured once and its entry goes when
 * the array does. Points added to an array already measured would not change its climb.
 */
const climbs = new WeakMap<TimedPoint[], number>();
function climbOf(points: TimedPoint[]): number {
  if (!climbs.has(points)) {
    // Points without a height are dropped first, then every tenth height is kept, which smooths
    // out small jitter. Samples 100, 130, 120, 150 give 30 + 0 + 30 = 60; the first sample is
    // compared with itself and adds nothing.
    const heights = points.flatMap(({ ele }) => ele ?? []).filter((_, i) => i % 10 === 0);
    climbs.set(
      points,
      heights.reduce((up, ele, i) => up + Math.max(0, ele - (heights[i - 1] ?? ele)), 0),
    );
  }
  return climbs.get(points)!;
}

/**
 * Keys must match the families in BADGES, since goals are looked up by family. Sums are floored
 * after adding, so a goal counts only when fully reached: 99.9 km is still 99. Rides shorter than
 * 5 km add to km and hours but not to the number of rides.
 */
export function countersOf(
  world: World,
  userId: number,
  outings: Outing[],
): Record<BadgeRow['family'], number> {
  const rides = outings.flatMap((outing) => outing.rides);
  const races = eventsOf(outings, 'RACE');
  const finishes = races.flatMap((race) => finishOf(world, race, userId) ?? []);
  return {
    rides: rides.filter(({ distanceM }) => distanceM >= 5000).length,
    km: Math.floor(sum(outings, ({ km }) => km)),
    hours: Math.floor(sum(outings, ({ seconds }) => seconds) / 3600),
    climb: Math.floor(sum(rides, ({ points }) => climbOf(points))),
    starts: races.length,
    finishes: finishes.length,
    podiums: finishes.filter(({ place }) => place <= 3).length,
    tours: eventsOf(outings, 'TOUR').length,
    regions: regionsOf(world, userId, outings).length,
    friends: friendsOf(world, userId).length,
  };
}

/** What a rider has when they are first asked about was earned in the seed's past, and celebrated then. */
function awardsOf(world: World, userId: number) {
  const outings = outingsOf(world, userId);
  const counters = countersOf(world, userId, outings);
  // Must be read before the map is stored below, or no rider would ever count as new.
  const isFirstLook = !world.awards.has(userId);
  const awards = world.awards.get(userId) ?? new Map();
  world.awards.set(userId, awards);
  for (const { code, family, goal } of BADGES) {
    if (awards.has(code) || counters[family] < goal) continue;
    // Recounts the outings from the first up to this one, which relies on outingsOf giving the
    // oldest first.
    const reached = (_: Outing, i: number) =>
      countersOf(world, userId, outings.slice(0, i + 1))[family] >= goal;
    // On the first look a badge is dated by the outing that brought its counter to the goal.
    // Friends do not depend on outings, so such a badge gets the date of the first outing; at(-90)
    // serves a rider with no outings.
    const earnedAt = isFirstLook ? (outings.find(reached)?.date ?? at(-90)) : now();
    awards.set(code, { earnedAt, seen: isFirstLook });
  }
  return { awards: world.awards.get(userId)!, counters };
}

export function badgesOf(world: World, userId: number): Badge[] {
  const { awards, counters } = awardsOf(world, userId);
  // Holders are counted among the owners of at least one ride, from their counters and not from
  // their awards, so that riders who never opened the page count too. With 3 holders of 8 the
  // share is 37.5, rounded to 38; with nobody tracked it is 0.
  const tracked = [...new Set(allRides(world).map(({ ownerId }) => ownerId))].map((id) =>
    countersOf(world, id, outingsOf(world, id)),
  );
  return BADGES.map(({ family, ...badge }) => {
    const earnedAt = awards.get(badge.code)?.earnedAt;
    const holders = tracked.filter((other) => other[family] >= badge.goal).length;
    return {
      ...badge,
      iconUrl: mediaUrl(`seed/badges/${badge.code}.svg`),
      value: counters[family],
      earned: Boolean(earnedAt),
      earnedAt,
      isNew: earnedAt !== undefined && earnedAt > at(-NEW_FOR_DAYS),
      holders,
      holdersPct: Math.round((holders / Math.max(1, tracked.length)) * 100),
    };
  });
}

export const badges: Family = {
  'GET /profile/achievements'({ world, me }): AchievementsOverview {
    const all = badgesOf(world, me.id);
    return { badges: all, earnedCount: all.filter(({ earned }) => earned).length, total: all.length };
  },
  'GET /profile/achievements/new': ({ world, me }) => ({
    fresh: badgesOf(world, me.id).filter(({ code }) => world.awards.get(me.id)!.get(code)?.seen === false),
  }),
  'POST /profile/achievements/seen'({ world, me, body }) {
    // The award objects are changed in place, and ||= keeps a badge seen once it has been,
    // whatever codes come later.
    for (const [code, award] of awardsOf(world, me.id).awards) award.seen ||= body.codes.includes(code);
    return { ok: true };
  },
};
