/*
 * Stores on the phone what the scanners of an event need, while there is still a network: the
 * posts, the places, the riders, the start lines and a measured clock.
 */
import { type Id } from '@/core/api/record';
import { swallow } from '@/core/swallow';

import { numberOf, type Point } from './cpTitle';
import { checkClock } from './queue/clock';
import { savePlaces, savePosts } from './queue/saved';
import { readLines } from './scanner/loads';
import { registrationsOf } from './scanner/registrations';

export type Place = { id: Id; isQual: boolean; point: Point & { day?: number | null } };

/** Whoever reads where the scanners are still has a network. The one that he opens may stand where there is none. */
export async function prepareScanners(eventId: string, places: Place[]): Promise<void> {
  if (!places.length) return;
  // What is left in point after type, name and day are taken out is order and position, from which
  // numberOf makes the ordinal.
  const posts = places.map(({ id, isQual, point: { type, name, day, ...point } }) => ({
    eventId,
    checkpointId: String(id),
    mode: isQual ? ('qualification' as const) : ('race' as const),
    checkpoint: { type, name, day, ordinal: numberOf(point) },
  }));
  // The "q" keeps a qualification checkpoint apart from a race one with the same id.
  const checkpoints = places.map(({ id, isQual, point }) => ({
    ...point,
    id: isQual ? `q${id}` : id,
    qualId: id,
    isQual,
  }));
  const riders = registrationsOf(eventId).reload();
  const starts = posts.filter(({ mode, checkpoint }) => mode === 'race' && checkpoint.type === 'START');
  const lines = starts.map(({ checkpoint }) => readLines(eventId, checkpoint.day ?? 1));
  // Failed loads of riders or start lines are swallowed; a failed save rejects the whole call.
  await Promise.all([
    savePosts(eventId, posts),
    savePlaces(eventId, { checkpoints }),
    checkClock(),
    riders.catch((error) => swallow(error, 'marshal participants')),
    Promise.all(lines).catch((error) => swallow(error, 'marshal start lines')),
  ]);
}
