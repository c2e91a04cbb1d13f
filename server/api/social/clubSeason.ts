/*
 * Works out a club's season from finished events, plus its riding totals and its list of past
 * events. stagesOf gathers the finishers of every past event once, and seasonOf then cuts that
 * shared list down to one club's members. Nothing is stored, so a change of members changes past
 * results too. Only the list of events is limited to members.
 */
import { placeName } from '@/events/page/placeName';
import { type ActivityTotals, type RosterEvent } from '@/social/manage/analytics';
import { type TeamStandings } from '@/social/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type Club, isRideOf, memberIds } from '@server/world/clubs';
import { allRides } from '@server/world/rides';
import { dayIn } from '@server/world/time';

import { type Family } from '../ask';
import { finishesOf } from '../passport/finishes';
import { sum } from '../passport/outings';
import { takesPart } from '../people/records';
import { clubFor, clubOf } from './clubAccess';

/**
 * The filter makes a new array, so sorting it, latest first, does not reorder the world's events.
 */
const pastEvents = ({ events }: World) =>
  events.rows
    .filter(({ status }) => status === 'FINISHED')
    .sort((a, b) => String(b.startDate).localeCompare(String(a.startDate)));

/** The races that are over, each with those who have finished it. */
const stagesOf = (world: World) =>
  pastEvents(world).map((event) => ({
    eventId: event.id,
    title: event.title,
    date: event.startDate,
    riders: finishesOf(world, event).map(({ userId, place, points }) => {
      // The registration is needed only for the class name, which stays undefined for a finisher
      // without one.
      const entry = world.events.registrations.find(
        (one) => one.eventId === event.id && one.userId === userId,
      );
      return { userId, place, points, name: personOf(world, userId).name, className: entry?.class?.name };
    }),
  }));

function seasonOf(all: ReturnType<typeof stagesOf>, club: Club) {
  const stages = all
    .map((stage) => {
      // The filter copies before the sort. That matters because the same stage is read again for
      // every other club.
      const riders = stage.riders
        .filter(({ userId }) => club.members[userId])
        .sort((a, b) => a.place - b.place);
      // Members who scored 25 and 18 bring the club 43 for the stage. A stage where they scored
      // nothing is dropped below and does not count among the club's events.
      return { ...stage, riders, points: sum(riders, ({ points }) => points) };
    })
    .filter(({ points }) => points > 0);
  // The set counts a rider once, however many stages they finished.
  const riders = new Set(stages.flatMap((stage) => stage.riders.map(({ userId }) => userId))).size;
  const points = sum(stages, (stage) => stage.points);
  return { stages, row: { teamId: club.id, name: club.name, riders, events: stages.length, points } };
}

export const clubSeason: Family = {
  'GET /teams/:id/standings'(ask): TeamStandings {
    const club = clubOf(ask);
    const all = stagesOf(ask.world);
    const table = ask.world.clubs
      .map((one) => seasonOf(all, one).row)
      .filter(({ points }) => points > 0)
      .sort((a, b) => b.points - a.points)
      .map((row, i) => ({ ...row, rank: i + 1 }));
    // A club without points is not in the table, so it gets null here rather than a last place.
    const me = table.find(({ teamId }) => teamId === club.id) ?? null;
    // Clubs with equal points keep their stored order and still get different ranks, since the
    // rank is the position in the table.
    return { season: dayIn(0).slice(0, 4), me, table, stages: seasonOf(all, club).stages };
  },
  'GET /teams/:id/stats'(ask): ActivityTotals {
    const { members } = clubOf(ask);
    const rides = allRides(ask.world).filter(({ ownerId }) => members[ownerId]);
    // Dividing seconds by 360 gives tenths of an hour, so rounding there keeps one decimal: 5000 s
    // becomes 14, then 1.4 hours.
    return {
      motoHours: Math.round(sum(rides, ({ durationS }) => durationS) / 360) / 10,
      distanceKm: Math.round(sum(rides, ({ distanceM }) => distanceM) / 1000),
      rides: rides.length,
      tracks: ask.world.trails.tracks.filter(({ authorId }) => members[authorId]).length,
    };
  },
  'GET /teams/:id/events'(ask): { events: RosterEvent[] } {
    const club = clubFor(ask, 'member');
    const events = pastEvents(ask.world).map((event) => ({
      id: event.id,
      type: event.type,
      date: event.startDate,
      title: event.title,
      city: placeName(event.address) ?? event.city,
      riders: memberIds(club).filter((userId) => takesPart(ask.world, event, userId)).length,
      own: isRideOf(club, event),
    }));
    // The club's own events stay even if no member took part; others need at least one member.
    return { events: events.filter(({ riders, own }) => riders > 0 || own) };
  },
};
