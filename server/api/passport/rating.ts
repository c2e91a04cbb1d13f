/*
 * Ranks riders and clubs by the points of their race finishes. Both tables are computed from
 * allFinishes on every request, so a result that changes shows up at once and nothing here needs
 * updating. A club's points are those of its present members, wherever and whenever they earned
 * them.
 */
import { type SeasonLeaderboard, type TeamStanding } from '@/passport/rating/standings';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { clubsOf } from '@server/world/clubs';

import { type Family } from '../ask';
import { allFinishes, type Finish } from './finishes';
import { sum } from './outings';

const pointsOf = (finishes: Finish[]) => sum(finishes, ({ points }) => points);
const ridersOf = (finishes: Finish[]) => [...new Set(finishes.map(({ userId }) => userId))];

export const ratingOf = (world: World, userId: number): number =>
  pointsOf(allFinishes(world).filter((finish) => finish.userId === userId));

export const rating: Family = {
  'GET /rating/leaderboard'({ world, me }): SeasonLeaderboard {
    // Only riders with a finish are listed. Places are plain positions after sorting, so equal
    // ratings do not share one: 175, 160, 160 become places 1, 2 and 3, the tied riders staying in
    // the order their finishes were found.
    const leaders = ridersOf(allFinishes(world))
      .map((id) => ({
        ...personOf(world, id),
        team: clubsOf(world, id)[0]?.name,
        rating: ratingOf(world, id),
      }))
      .sort((a, b) => b.rating - a.rating)
      .map((leader, i) => ({ ...leader, place: i + 1, me: leader.id === me.id }));
    // Undefined for a rider with no finish, and then myRating and myPlace are undefined too.
    const mine = leaders.find((leader) => leader.me);
    return { leaders, myRating: mine?.rating, myPlace: mine?.place, total: leaders.length };
  },
  'GET /rating/teams': ({ world }): { standings: TeamStanding[] } => ({
    standings: world.clubs
      .map(({ id, name, logoUrl, city, members }) => {
        // Membership is looked up by user id. A win and a fourth place give a club 100 + 65 = 165
        // points; a club with none is left out of the standings before ranks are given.
        const own = allFinishes(world).filter(({ userId }) => members[userId]);
        const events = new Set(own.map(({ eventId }) => eventId)).size;
        return {
          teamId: id,
          name,
          logoUrl,
          city,
          events,
          riders: ridersOf(own).length,
          points: pointsOf(own),
        };
      })
      .filter(({ points }) => points)
      .sort((a, b) => b.points - a.points)
      .map((team, i) => ({ ...team, rank: i + 1 })),
  }),
};
