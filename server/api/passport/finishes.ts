import { type World } from '@server/world';
import { type EventRow } from '@server/world/events';

export type Finish = { userId: number; place: number; seconds: number };

/** Who has finished a race that is over, each with the place in their class. */
export function finishesOf(_world: World, _event: EventRow): Finish[] {
  return [];
}

export const finishOf = (world: World, event: EventRow | undefined, userId: number): Finish | undefined =>
  event && finishesOf(world, event).find((finish) => finish.userId === userId);
