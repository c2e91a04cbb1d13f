import { type Reaction } from '../records';

export const ownReaction = (reactions: Reaction[] | null | undefined): string | undefined =>
  reactions?.find(({ mine }) => mine)?.emoji;

/** A rider has one reaction to a message: the same emoji again takes it back, another one moves it. */
export function withReaction(reactions: Reaction[], emoji: string): Reaction[] {
  const others = reactions
    .map((one) => (one.mine ? { ...one, count: one.count - 1, mine: false } : one))
    .filter(({ count }) => count > 0);
  if (ownReaction(reactions) === emoji) return others;
  if (!others.some((one) => one.emoji === emoji)) return [...others, { emoji, count: 1, mine: true }];
  return others.map((one) => (one.emoji === emoji ? { ...one, count: one.count + 1, mine: true } : one));
}
