/*
 * Derives race results from the timing standings and puts points on them. Nothing is stored:
 * finishesOf computes one event's finishes on demand, and the other two exports gather them over
 * the world's events or pick one rider's.
 */
import { type World } from '@server/world';
import { type EventRow } from '@server/world/events';
import { raceDay } from '@server/world/timing/rows';
import { standingsOf } from '@server/world/timing/standings';

export type Finish = { userId: number; eventId: string; place: number; seconds: number; points: number };

/**
 * The podium has its own scale and the rest follow a line with a floor of 10: fourth gets 85 - 20
 * = 65, fifteenth 10, and sixteenth also 10 instead of 5.
 */
const pointsFor = (place: number) => [100, 85, 75][place - 1] ?? Math.max(10, 85 - 5 * place);

/** Who has finished a race that is over, each with the place in their class. Its last day decides. */
export function finishesOf(world: World, event: EventRow): Finish[] {
  if (event.type !== 'RACE' || event.status !== 'FINISHED') return [];
  const eventId = String(event.id);
  return standingsOf(world, raceDay(eventId, event.durationDays ?? 1)).flatMap(
    ({ registration, place, effectiveSec }) =>
      place
        ? { userId: registration.userId, eventId, place, seconds: effectiveSec!, points: pointsFor(place) }
        : [],
  );
}

export const allFinishes = (world: World): Finish[] =>
  world.events.rows.flatMap((event) => finishesOf(world, event));

export const finishOf = (world: World, event: EventRow | undefined, userId: number): Finish | undefined =>
  event && finishesOf(world, event).find((finish) => finish.userId === userId);
