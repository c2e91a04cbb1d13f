/*
 * Holds the seeded clubs and answers who belongs to them and which rides are theirs. The `members`
 * map is the one record of membership: `clubsOf` and `memberIds` both read it, so adding or
 * deleting a key is enough for both to follow. Clubs refer to events by id through `EVENT`, and
 * the other seeds refer to clubs through `CLUB`.
 */
import { type ClubBarrier, type FeatureKey } from '@/social/records';

import { EVENT, type EventRow } from './events';
import { mediaUrl } from './media';

export type ClubRole = 'OWNER' | 'ADMIN' | 'MODERATOR' | 'TREASURER' | 'MECHANIC' | 'MEMBER';

export type Club = {
  id: string;
  name: string;
  label: 'клуб' | 'команда';
  city: string;
  region?: string | null;
  description?: string;
  /**
   * Null for a club without a logo, as with the two small ones; the key itself is required.
   */
  logoUrl: string | null;
  visibility: 'open' | 'request';
  /** Account → its role. */
  members: Record<number, ClubRole>;
  features?: Partial<Record<FeatureKey, boolean>>;
  barriers?: ClubBarrier[];
  /** Whether its venue keeps the members' rental accounts. */
  hasRental?: boolean;
  /** Its rides, beside those to which it has been called. */
  rideIds?: string[];
};

/** A venue with a gate, an open club with two, a racing team, and two small ones nearby. */
export const CLUB = { venue: '11', open: '12', racing: '13', crew: '14', hard: '15' } as const;

/**
 * Gives every id the plain role. Spread it before the named roles, as the seeds do, because a
 * later key wins: an id listed in both places then keeps its special role.
 */
const members = (...ids: number[]) => Object.fromEntries(ids.map((id) => [id, 'MEMBER' as const]));

/**
 * Makes new objects on each call, so a change of members in one world does not reach another.
 */
export const seedClubs = (): Club[] => [
  {
    id: CLUB.venue,
    name: 'Таганай Эндуро',
    label: 'клуб',
    city: 'Златоуст',
    region: 'Челябинская область',
    description:
      'Своя база у подножия Таганая: две трассы, прокат, мойка и тёплый бокс. Катаем круглый год, новичков ставим на колёса сами.',
    barriers: [{ uid: 'taganay-main', name: 'Главные ворота', address: 'Ключегорск, Лесная, 1' }],
    hasRental: true,
    rideIds: [EVENT.friendly.ahead, EVENT.training.ahead],
    logoUrl: mediaUrl('seed/clubs/1.jpg'),
    visibility: 'request',
    members: {
      ...members(1, 8, 9, 13, 17, 22, 25, 26, 32, 34, 40),
      2: 'OWNER',
      3: 'MODERATOR',
      4: 'MECHANIC',
      6: 'ADMIN',
    },
  },
  {
    id: CLUB.open,
    name: 'Уральские лешие',
    label: 'клуб',
    city: 'Екатеринбург',
    region: 'Свердловская область',
    description:
      'Лес, болота и старые рудники. Выезжаем каждую субботу, берём всех, у кого есть шлем и терпение.',
    barriers: [
      { uid: 'leshie-north', name: 'Северный въезд', address: 'Со стороны тракта' },
      { uid: 'leshie-track', name: 'Въезд на трассу', address: '' },
    ],
    logoUrl: mediaUrl('seed/clubs/2.jpg'),
    visibility: 'open',
    members: { ...members(11, 18, 20, 21, 24, 30, 31, 38, 39), 5: 'OWNER' },
  },
  {
    id: CLUB.racing,
    name: 'Два такта',
    label: 'команда',
    city: 'Уфа',
    region: 'Республика Башкортостан',
    description: 'Выступаем в Кубке Таганая во всех классах. В состав берём после совместной тренировки.',
    logoUrl: mediaUrl('seed/clubs/3.jpg'),
    visibility: 'request',
    members: { ...members(15, 16, 28, 35), 7: 'OWNER', 19: 'TREASURER' },
  },
  {
    id: CLUB.crew,
    name: 'Саткинские бродяги',
    label: 'команда',
    city: 'Сатка',
    region: 'Челябинская область',
    logoUrl: null,
    visibility: 'open',
    members: { ...members(27, 37), 14: 'OWNER' },
  },
  {
    id: CLUB.hard,
    name: 'Челяба Хард',
    label: 'клуб',
    city: 'Челябинск',
    region: 'Челябинская область',
    logoUrl: null,
    visibility: 'request',
    members: { ...members(10, 29, 36), 23: 'OWNER' },
  },
];

/**
 * Looks the account up in each club's map. Any role is a non-empty string and so passes the
 * filter, while a stranger gives undefined.
 */
export const clubsOf = ({ clubs }: { clubs: Club[] }, userId: number): Club[] =>
  clubs.filter((club) => club.members[userId]);

/**
 * Object keys are strings, hence the `Number`. Integer keys come in ascending order however they
 * were written, so the venue's list starts 1, 2, 3, 4, 6, 8 and its owner is not first.
 */
export const memberIds = ({ members }: Club): number[] => Object.keys(members).map(Number);

/**
 * An event belongs to the club that invited to it, to a club that was called to it, or to one that
 * lists it in `rideIds`. The list is consulted only when there is no call. Event 207 counts for
 * club 11 through `invitingClubId` alone, while 206 and 203 count through the list. `String` makes
 * the id comparable with the strings of `rideIds`.
 */
export const isRideOf = (club: Club, event: EventRow): boolean =>
  event.invitingClubId === club.id ||
  Boolean(event.clubInvites?.[club.id] ?? club.rideIds?.includes(String(event.id)));
