/*
 * Builds the short summaries in which riders and clubs appear in lists, and finds a rider by phone
 * or code. Nearly everything rests on takesPart, which decides whether someone belongs to an
 * event; riddenBy narrows that to finished events, and the counts of friends and clubs follow from
 * it. Nothing here writes to the world.
 */
import { phoneDigits, typedOstraId } from '@/core/text/phone';
import {
  type CommunitySummary,
  type FriendSummary,
  type RiderReadiness,
  type RiderStats,
} from '@/people/records';
import { memberCode, shortOstraId } from '@/profile/ostraId';
import { type World } from '@server/world';
import { type Account, personOf } from '@server/world/accounts';
import { type Club, clubsOf, isRideOf } from '@server/world/clubs';
import { type EventRow } from '@server/world/events';
import { detailsOf } from '@server/world/profile';
import { allRides } from '@server/world/rides';
import { at } from '@server/world/time';

import { type Ask, Refusal } from '../ask';
import { rowOf } from '../ask';

// A rider and a club, as the lists of others show them.

const REGION_GROUPS: Record<string, string> = {
  Екатеринбург: 'Средний Урал',
  Пермь: 'Средний Урал',
  Уфа: 'Башкортостан',
  Тюмень: 'Зауралье',
  Курган: 'Зауралье',
};
/**
 * An empty city has no group, and a city not in the table falls into 'Южный Урал'. Object.hasOwn
 * keeps a name such as "constructor" from matching something inherited.
 */
export const regionGroupOf = (city: string): string | null =>
  city ? (Object.hasOwn(REGION_GROUPS, city) ? REGION_GROUPS[city]! : 'Южный Урал') : null;

/** The whole record, which only its owner may see. */
export function readinessOf(world: World, userId: number): RiderReadiness & { n: number } {
  // Five yes-or-no items; n is how many are true, from 0 to 5. The profile counts only when name,
  // city, avatar and birth date are all filled in.
  const { name, city, avatarUrl } = personOf(world, userId);
  const isOwn = ({ ownerId }: { ownerId: number }) => ownerId === userId;
  const items = {
    profile: Boolean(name && city && avatarUrl && detailsOf(world, userId).birthDate),
    vehicle: world.garage.vehicles.some(isOwn),
    document: world.documents.some(isOwn),
    ride: allRides(world).some(isOwn),
    notify: Boolean(world.auth.pushTokens.get(userId)?.token),
  };
  return { n: Object.values(items).filter(Boolean).length, ...items };
}

/**
 * Any one of three is enough: being on the staff, having answered an invitation with GOING, or an
 * ADMITTED registration. A registration in another status does not count.
 */
export const takesPart = ({ events }: World, event: EventRow, userId: number) =>
  Boolean(event.staff[userId]) ||
  event.invites[userId] === 'GOING' ||
  events.registrations.some(
    (entry) => entry.eventId === event.id && entry.userId === userId && entry.status === 'ADMITTED',
  );

/**
 * An event without a start date gets an empty string, which sorts before every date.
 */
const startOf = (event: EventRow) => event.startDate ?? '';
const byStart = (a: EventRow, b: EventRow) => startOf(a).localeCompare(startOf(b));

/**
 * The filter makes a new array, so sorting leaves world.events.rows in its own order. Callers rely
 * on the oldest coming first.
 */
export const riddenBy = (world: World, userId: number) =>
  world.events.rows
    .filter((event) => event.status === 'FINISHED' && takesPart(world, event, userId))
    .sort(byStart);

export function statsOf(world: World, userId: number): RiderStats {
  const ridden = riddenBy(world, userId);
  // Whatever is not a TOUR counts as a ride, races and trainings included: 7 finished events with
  // 2 tours give 5 rides.
  const tours = ridden.filter(({ type }) => type === 'TOUR').length;
  return { ready: readinessOf(world, userId).n, tours, rides: ridden.length - tours };
}

export function friendOf(world: World, meId: number, userId: number, friendshipId: number): FriendSummary {
  const { ostraId, city } = rowOf(world.accounts, userId);
  // The friend's finished events in which the asker took part too. The order by start is kept, so
  // the last element gives lastTogetherAt, or null when there is none.
  const together = riddenBy(world, userId).filter((event) => takesPart(world, event, meId));
  return {
    ...personOf(world, userId),
    friendship_id: friendshipId,
    ostraId,
    team: clubsOf(world, userId)[0]?.name ?? null,
    regionGroup: regionGroupOf(city),
    live: world.live.recordings.has(userId),
    ridesTogether: together.length,
    lastTogetherAt: together.at(-1)?.startDate ?? null,
    stats: statsOf(world, userId),
  };
}

export function communityOf(world: World, meId: number, club: Club): CommunitySummary {
  const { id, name, label, city, region, logoUrl, visibility, members } = club;
  // Undefined for someone outside the club. Then the spread below adds no membership fields, and
  // badge stays undefined instead of being a count of unseen posts.
  const role = members[meId];
  // The earliest published ride of the club that has not passed. An event without a date drops
  // out, because its empty start is less than any date.
  const next = world.events.rows
    .filter((event) => isRideOf(club, event) && event.status === 'PUBLISHED' && startOf(event) >= at(0, 0))
    .sort(byStart)[0];
  return {
    id,
    name,
    label,
    city,
    region,
    logoUrl,
    visibility,
    regionGroup: regionGroupOf(city),
    memberCount: Object.keys(members).length,
    ...(role && { role, mine: true, myStatus: 'member', isPrimary: clubsOf(world, meId)[0] === club }),
    badge:
      role && world.clubLife.posts.filter((post) => post.teamId === id && !post.seenBy.includes(meId)).length,
    nextRide: next && {
      id: next.id,
      title: next.title,
      date: next.startDate,
      startDate: next.startDate,
      riders: world.accounts.filter((account) => takesPart(world, next, account.id)).length,
    },
  };
}

/**
 * The accepted spellings of one rider's code. The match is exact after trimming the input, and it
 * is tried only when the request has no phone, which takes precedence.
 */
const codesOf = ({ ostraId }: Account) => [
  ostraId,
  shortOstraId(ostraId),
  memberCode(ostraId),
  typedOstraId(memberCode(ostraId)),
];

/** Whom the request names by `phone` or by `ostraId`. */
export const findNamed = ({ world, body }: Ask) =>
  world.accounts.find((rider) =>
    body.phone
      ? phoneDigits(rider.phone) === phoneDigits(body.phone)
      : codesOf(rider).includes(String(body.ostraId).trim()),
  );

/**
 * For handlers that cannot go on without a rider: it throws a 400 where findNamed would give
 * undefined.
 */
export function namedRider(ask: Ask) {
  const found = findNamed(ask);
  if (!found) throw new Refusal(400, 'Пользователь не найден. Проверьте телефон или Ostra ID');
  return found;
}
