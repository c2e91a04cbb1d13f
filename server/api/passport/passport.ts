/*
 * Assembles the public passport of a rider: summary, race stats, garage, clubs, posts and badges,
 * for oneself or for another. A request goes through riderOf to find whose passport is wanted,
 * then through checkPrivacy, and only then are the parts collected from their own modules. Most
 * numbers come from a single outings list read once in statsOf, so that the summary and the rows
 * agree with each other. The pro achievements are the one thing here that a rider edits directly.
 */
import { placeName } from '@/events/page/placeName';
import { motoName } from '@/garage/vehicles';
import {
  type PassportOuting,
  type PassportPosts,
  type PassportStats,
  type PassportVehicle,
} from '@/passport/records';
import { type World } from '@server/world';
import { type Account } from '@server/world/accounts';
import { clubsOf } from '@server/world/clubs';
import { areFriends, isBlocked } from '@server/world/friends';
import { hoursOf } from '@server/world/garage/book';
import { detailsOf } from '@server/world/profile';
import { at, dayIn } from '@server/world/time';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { postRecord, visiblePosts } from '../feed/records';
import { entriesOf, worksOf } from '../garage/records';
import { readinessOf } from '../people/records';
import { badgesOf, countersOf } from './badges';
import { eventsOf, type Outing, outingsOf, regionOf, regionsOf } from './outings';
import { ratingOf } from './rating';

/**
 * A route without an id and the id 'me' both mean the asker, which lets one handler serve
 * /profile/stats and /users/:id/stats.
 */
const riderOf = ({ world, me, params }: Ask) =>
  !params.id || params.id === 'me' ? me : rowOf(world.accounts, params.id, 'Райдер не найден');

/**
 * Returns quietly when the passport may be shown and throws a 403 otherwise, so a caller must run
 * it before gathering anything.
 */
function checkPrivacy({ world, me }: Ask, rider: Account): void {
  if (rider.id === me.id) return;
  const { statsPrivacy } = detailsOf(world, rider.id);
  // A block gets the same answer as a fully hidden profile, so the reply does not tell which of
  // the two it was.
  if (statsPrivacy === 'none' || isBlocked(world, me.id, rider.id)) throw new Refusal(403, 'Профиль скрыт');
  if (statsPrivacy === 'friends' && !areFriends(world, me.id, rider.id)) {
    throw new Refusal(403, 'Профиль открыт только друзьям');
  }
}

const vehiclesOf = ({ garage }: World, userId: number): PassportVehicle[] =>
  garage.vehicles
    .filter(({ ownerId }) => ownerId === userId)
    .map((vehicle) => {
      const works = worksOf(garage, vehicle);
      // Hours take precedence over the date: a work with dueInHours of 5 is not overdue even if
      // its dueDate has passed. Zero hours left, or a date of today, is not overdue yet.
      const overdue = works.filter(({ dueInHours, dueDate }) =>
        dueInHours == null ? dueDate && dueDate < dayIn(0) : dueInHours < 0,
      ).length;
      return {
        id: vehicle.id,
        name: motoName(vehicle),
        year: vehicle.year,
        motoHours: hoursOf(vehicle),
        overdue,
        lastService: entriesOf(garage, vehicle)[0]?.date,
        health: overdue ? 'attention' : works.length ? 'ok' : null,
      };
    });

/** Newest first; the days of an event are one row. */
function rowsOf(outings: Outing[]): PassportOuting[] {
  // Keyed by the event row itself, so that the days of an event meet under one key, while a
  // personal ride uses its own outing object and never merges.
  const rows = new Map<unknown, PassportOuting>();
  for (const outing of outings) {
    const { event, rides, type, title, date, km } = outing;
    const key = event ?? outing;
    // A later day overwrites the row with its own date and adds to the km already there: 12.3 and
    // then 8.4 make 20.7. The sum is rounded again because adding decimals leaves floating-point
    // tails.
    rows.set(key, {
      ...(event ? { src: 'EVENT', id: event.id } : { src: 'RIDE', id: rides[0]!.id }),
      type,
      title,
      date,
      city: placeName(event?.address) ?? regionOf(outing),
      km: Math.round(((rows.get(key)?.km ?? 0) + km) * 10) / 10,
    });
  }
  // The rows were laid down in the order of the outings, oldest first, hence the reversal.
  return [...rows.values()].reverse();
}

function statsOf(ask: Ask): PassportStats {
  const { world, me } = ask;
  const rider = riderOf(ask);
  // Has to come before the rest: badgesOf below not only reads but also grants badges, which a
  // refused request should not set off.
  checkPrivacy(ask, rider);
  const { id, name, avatarUrl, city, ostraId } = rider;
  const { preferredNumber, socials } = detailsOf(world, id);
  const outings = outingsOf(world, id);
  const rows = rowsOf(outings);
  const { km, hours, podiums, starts, finishes, tours } = countersOf(world, id, outings);
  const cities = regionsOf(world, id, outings);
  const posts = world.posts.filter(({ ownerId }) => ownerId === id);
  const followers = world.feed.follows.filter(({ to }) => to === id);
  // The overall motoHealth is picked from these by trying 'attention' before 'ok', so one overdue
  // vehicle outweighs the others. It is undefined when no vehicle has any works.
  const motorcycles = vehiclesOf(world, id);
  // Looking at another rider's passport settles that rider's awards as well. If it is the first
  // look at them, the badges are dated in the past and marked as seen.
  const badges = badgesOf(world, id);
  const earned = badges.filter((badge) => badge.earned);
  // The owner receives the whole record; others get the count n alone, without which items are
  // missing.
  const readiness = readinessOf(world, id);
  const lately = at(-90);
  return {
    user: { name, avatarUrl, city, ostraId, number: preferredNumber },
    summary: {
      km,
      hours,
      podiums,
      cities,
      citiesCount: cities.length,
      outings: rows.length,
      posts: posts.length,
      tracksPublished: world.trails.tracks.filter(({ authorId }) => authorId === id).length,
      reach90: {
        followers: followers.length,
        outings: rows.filter(({ date }) => date! > lately).length,
        posts: posts.filter(({ createdAt }) => createdAt > lately).length,
      },
    },
    stats: {
      races: starts,
      racesFinished: finishes,
      tours,
      rating: ratingOf(world, id),
      trainings: eventsOf(outings, 'TRAINING').length,
    },
    teams: clubsOf(world, id).map((club, i) => ({ id: club.id, name: club.name, isPrimary: i === 0 })),
    isFollowing: id === me.id ? null : followers.some(({ from }) => from === me.id),
    isAmbassador: world.feed.ambassadors.includes(id),
    socials: socials.filter(({ isPublic }) => isPublic !== false),
    followers: followers.length,
    readiness: id === me.id ? readiness : { n: readiness.n },
    motorcycles,
    motoHealth: ['attention', 'ok'].find((state) => motorcycles.some(({ health }) => health === state)),
    outings: rows,
    proAchievements: world.passports.showcases[id],
    achievements: {
      earned: earned.map(({ code, title, iconUrl }) => ({ key: code, label: title, iconUrl })),
      earnedCount: earned.length,
      total: badges.length,
    },
  };
}

export const passport: Family = {
  'GET /profile/stats': statsOf,
  'GET /users/:id/stats': statsOf,
  'GET /users/:id/posts'(ask): PassportPosts {
    const { id } = riderOf(ask);
    const posts = visiblePosts(ask).filter(({ ownerId }) => ownerId === id);
    return { total: posts.length, posts: posts.map((row) => postRecord(ask, row)) };
  },
  'GET /profile/pro-achievements': ({ world, me }) => ({ list: world.passports.showcases[me.id] ?? [] }),
  'PUT /profile/pro-achievements'({ world, me, body }) {
    // The list is replaced as a whole, so an item left out of the request is gone.
    world.passports.showcases[me.id] = body.list;
    return { ok: true };
  },
};
