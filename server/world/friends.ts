/** `from` has asked `to`. */
export type Friendship = { id: number; from: number; to: number; status: 'PENDING' | 'ACCEPTED' };

const FRIENDS: Record<number, number[]> = {
  1: [2, 3, 4, 6, 8, 9, 10, 13, 22, 26],
  2: [3, 4, 5, 9, 17, 25],
  4: [5, 10, 12, 23],
};

export const seedFriendships = (): Friendship[] =>
  Object.entries(FRIENDS)
    .flatMap(([from, friends]) => friends.map((to) => ({ from: Number(from), to })))
    .map((pair, i) => ({ id: i + 1, ...pair, status: 'ACCEPTED' }));

export const friendsOf = ({ friendships }: { friendships: Friendship[] }, userId: number) =>
  friendships
    .filter(({ from, to, status }) => status === 'ACCEPTED' && (from === userId || to === userId))
    .map(({ id, from, to }) => ({ friendshipId: id, userId: from === userId ? to : from }));

export const areFriends = (world: { friendships: Friendship[] }, a: number, b: number): boolean =>
  friendsOf(world, a).some(({ userId }) => userId === b);

/** `from` has blocked `to`. */
export type Block = { from: number; to: number };

export const newBlocks = (): Block[] => [];

/** Whether either of the two has blocked the other. */
export const isBlocked = ({ blocks }: { blocks: Block[] }, a: number, b: number): boolean =>
  blocks.some(({ from, to }) => (from === a && to === b) || (from === b && to === a));
