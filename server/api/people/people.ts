/*
 * Answers with the rider's friends and clubs by mapping stored links through the summaries built
 * in records. The frequent list is the friends list without those who share no finished event with
 * the asker, since ridesTogether of 0 is falsy.
 */
import { type FriendsReply, type TeamsReply } from '@/people/records';
import { clubsOf } from '@server/world/clubs';
import { friendsOf } from '@server/world/friends';

import { type Family } from '../ask';
import { communityOf, friendOf, regionGroupOf } from './records';

export const people: Family = {
  'GET /friends': ({ world, me }): FriendsReply => ({
    friends: friendsOf(world, me.id).map(({ userId, friendshipId }) =>
      friendOf(world, me.id, userId, friendshipId),
    ),
    myRegionGroup: regionGroupOf(me.city),
  }),
  'GET /friends/frequent': ({ world, me }) => ({
    riders: friendsOf(world, me.id)
      .map(({ userId, friendshipId }) => friendOf(world, me.id, userId, friendshipId))
      .filter(({ ridesTogether }) => ridesTogether),
  }),
  'GET /teams/my': ({ world, me }): TeamsReply => ({
    teams: clubsOf(world, me.id).map((club) => communityOf(world, me.id, club)),
  }),
};
