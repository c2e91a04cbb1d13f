/** `from` has asked `to`. */
export type Friendship = { id: number; from: number; to: number; status: 'PENDING' | 'ACCEPTED' };

/**
 * A friendship stands once, under one of its two accounts: 2 lists 3, and 3 has no row. Written
 * from both sides, it would come out of `friendsOf` twice.
 */
const FRIENDS: Record<number, number[]> = {
  1: [2, 3, 4, 6, 8, 9, 10, 13, 22, 26],
  2: [3, 4, 5, 9, 17, 25],
  4: [5, 10, 12, 23],
};

/** Who waits for whose answer. */
const ASKED: Record<number, number[]> = { 1: [35], 31: [1], 39: [1] };

/**
 * `Object.entries` gives the keys as strings. Without `Number` the strict comparisons in
 * `friendsOf` would miss the asking side.
 */
const pairs = (table: Record<number, number[]>, status: Friendship['status']) =>
  Object.entries(table).flatMap(([from, others]) => others.map((to) => ({ from: Number(from), to, status })));

/**
 * Ids follow the order of the tables: 1 to 20 are accepted, 21 to 23 pending. A friend added to
 * `FRIENDS` shifts the ids after it.
 */
export const seedFriendships = (): Friendship[] =>
  [...pairs(FRIENDS, 'ACCEPTED'), ...pairs(ASKED, 'PENDING')].map((pair, i) => ({ id: i + 1, ...pair }));

export const friendsOf = ({ friendships }: { friendships: Friendship[] }, userId: number) =>
  friendships
    .filter(({ from, to, status }) => status === 'ACCEPTED' && (from === userId || to === userId))
    .map(({ id, from, to }) => ({ friendshipId: id, userId: from === userId ? to : from }));

export const areFriends = (world: { friendships: Friendship[] }, a: number, b: number): boolean =>
  friendsOf(world, a).some(({ userId }) => userId === b);

/** `from` has blocked `to`. */
export type Block = { from: number; to: number };

export const newBlocks = (): Block[] => [];

/** `from` does not want `to` suggested again. */
export const newDismissals = (): { from: number; to: number }[] => [];

/** Whether either of the two has blocked the other. */
export const isBlocked = ({ blocks }: { blocks: Block[] }, a: number, b: number): boolean =>
  blocks.some(({ from, to }) => (from === a && to === b) || (from === b && to === a));
