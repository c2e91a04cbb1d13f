/*
 * Builds the starting state of club activity, held in memory: requests, ownership transfers, the
 * audit log, posts, merchandise, orders and gate openings. `newClubLife` calls the seed functions
 * each time, so two worlds never share their arrays and the relative dates are worked out at that
 * moment. Rows other than openings carry the `teamId` of their club, and orders reach their item
 * through `itemId`. The ids are strings that are unique within their own list only, and `lastId`
 * starts at 100, above the seeded ones.
 */
import { type AuditAction } from '@/social/manage/audit';
import { type MerchItem, type MerchStatus } from '@/social/merch/records';

import { riders } from './accounts';
import { CLUB } from './clubs';
import { mediaUrl, photo } from './media';
import { at, minutesAgo } from './time';

// What goes on in the clubs.

type OfClub = { id: string; teamId: string };

/** An `invite` waits for the rider, a `request` for the club's staff. A declined request stays, with its reason. */
export type RequestRow = OfClub & {
  userId: number;
  kind: 'invite' | 'request';
  /**
   * An object even when no reason was given, so `{}` still marks a request as declined.
   */
  declined?: { reason?: string };
};
export type TransferRow = OfClub & { from: number; to: number; createdAt: string };
export type AuditRow = OfClub & {
  /**
   * Null where nobody is named as the actor, as in the seeded `member_join`.
   */
  actorId: number | null;
  action: AuditAction;
  target?: string | null;
  at: string;
};
/**
 * `id` comes back from `OfClub` as a string, and `orders` is left out because orders are kept as
 * rows of their own.
 */
export type ItemRow = Omit<MerchItem, 'id' | 'orders'> & OfClub;
export type OrderRow = OfClub & {
  itemId: string;
  userId: number;
  size?: string;
  qty: number;
  comment?: string;
  status: MerchStatus;
  createdAt: string;
};
export type ClubPostRow = OfClub & {
  ownerId: number;
  text: string;
  createdAt: string;
  imageUrl?: string;
  pinned?: boolean;
  likedBy: number[];
  seenBy: number[];
  comments: { id: string; ownerId: number; text: string }[];
};

/**
 * The default club of the seeds, named so that the shorthand `teamId` works; a row of another club
 * writes the property out.
 */
const teamId = CLUB.venue;

/**
 * Numbers the comments from 1 on each call, so a comment's id is unique within its post only:
 * posts 1 and 2 both have a comment "1".
 */
const said = (...lines: [ownerId: number, text: string][]) =>
  lines.map(([ownerId, text], i) => ({ id: String(i + 1), ownerId, text }));

const seedPosts = (): ClubPostRow[] => [
  {
    id: '1',
    teamId,
    ownerId: 2,
    text: 'Клубный прицеп свободен на выходные: три места.',
    pinned: true,
    createdAt: at(-3),
    likedBy: riders(8, 13),
    seenBy: riders(1, 40),
    comments: said([9, 'Одно место моё.'], [13, 'Стяжки свои брать?']),
  },
  {
    id: '2',
    teamId,
    ownerId: 6,
    text: 'Пришли джерси, забирайте у Дениса в боксе.',
    imageUrl: photo('trail').url,
    createdAt: minutesAgo(200),
    likedBy: riders(13, 26),
    seenBy: [6],
    comments: said([8, 'Размер S остался?'], [6, 'Две штуки, отложил.']),
  },
  {
    id: '3',
    teamId: CLUB.open,
    ownerId: 5,
    text: 'В субботу идём на дальний кордон, выезд в восемь.',
    createdAt: at(-1),
    likedBy: riders(18, 21),
    seenBy: [5],
    comments: [],
  },
];

const seedMerch = (): ItemRow[] => [
  {
    id: '1',
    teamId,
    category: 'GEAR',
    title: 'Джерси «Таганай»',
    price: 3900,
    sizes: 'S, M, L, XL',
    description: 'Сетка, сублимация. Фамилия и номер на спине — бесплатно.',
    imageUrl: mediaUrl('seed/clubs/jersey.svg'),
    supplierUrl: 'https://merch.example/',
  },
  { id: '2', teamId, category: 'STICKER', title: 'Наклейки на пластик', price: 450 },
];

/**
 * The size of the first order is one that item 1 offers; item 2 has no sizes, so its order names
 * none.
 */
const seedOrders = (): OrderRow[] => [
  {
    id: '1',
    teamId,
    itemId: '1',
    userId: 8,
    size: 'S',
    qty: 1,
    comment: 'Номер 88',
    status: 'NEW',
    createdAt: at(-1),
  },
  { id: '2', teamId, itemId: '2', userId: 1, qty: 2, status: 'ORDERED', createdAt: at(-6) },
];

/**
 * The day offsets climb from -300 to -12, which keeps the log oldest first; a new entry has to fit
 * that order.
 */
const seedAudit = (): AuditRow[] => [
  { id: '1', teamId, actorId: 2, action: 'team_create', at: at(-300, 19.5) },
  {
    id: '2',
    teamId,
    actorId: 2,
    action: 'role_set',
    target: 'Денис Волков: Администратор',
    at: at(-280, 9.25),
  },
  { id: '3', teamId, actorId: null, action: 'member_join', target: 'Матвей Серов', at: at(-20, 14) },
  { id: '4', teamId, actorId: 6, action: 'merch_add', target: 'Джерси «Таганай»', at: at(-12, 21.75) },
];

export const newClubLife = () => ({
  lastId: 100,
  requests: [
    { id: '1', teamId, userId: 12, kind: 'request' },
    { id: '2', teamId: CLUB.racing, userId: 33, kind: 'invite' },
  ] as RequestRow[],
  transfers: [] as TransferRow[],
  /** Oldest first. */
  audit: seedAudit(),
  posts: seedPosts(),
  merch: seedMerch(),
  orders: seedOrders(),
  /** Every time that a gate has gone up. */
  openings: [] as { uid: string; userId: number }[],
});
