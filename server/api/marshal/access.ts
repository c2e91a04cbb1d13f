/*
 * Decides who may time an event and finds the point and stage that a timing request is about. The
 * checks build on one another: the posts of a user feed the right to time, and that right is
 * settled before a checkpoint is looked up. Times sent by phones are brought to one form here as
 * well.
 */
import { type MarshalAssignment } from '@/marshal/records';
import { type TimingMode } from '@/race/results/records';
import { type World } from '@server/world';
import { qualificationPointsOf } from '@server/world/course';
import { type EventRow } from '@server/world/events';
import { qualification, raceDay } from '@server/world/timing/rows';

import { type Ask, Refusal, rowOf } from '../ask';
import { eventOf } from '../events/records';
import { isOneOf } from '../organizer/access';

/** Where somebody stands as a marshal at an event. */
export const postsOf = ({ course }: World, eventId: string, userId: number): MarshalAssignment[] => [
  ...course.checkpoints
    .filter((point) => point.eventId === eventId && point.marshalId === userId)
    .map(({ id, type, name, order, day }) => ({ id, type, name, order, day, isQual: false })),
  ...qualificationPointsOf(course, eventId)
    .filter(({ marshalId }) => marshalId === userId)
    .map(({ id, type, name, position }) => ({
      id: `q${id}`,
      qualId: id,
      type,
      name,
      position,
      isQual: true,
    })),
];

/** The event of the path, for those who may time it. */
export function timedEvent(ask: Ask): EventRow {
  const event = eventOf(ask);
  // A post at one checkpoint is enough, even for somebody who has no staff role at the event.
  if (isOneOf(ask, event, ['organizer', 'marshal']) || postsOf(ask.world, event.id, ask.me.id).length)
    return event;
  throw new Refusal(403, 'Отметки ставят только маршалы этой гонки');
}

/** The checkpoint of the path, and what is timed at it. */
export function checkpointFor(ask: Ask, mode: TimingMode) {
  const { id: eventId } = timedEvent(ask);
  const { checkpoints, qualificationPoints } = ask.world.course;
  // Narrowing to the event first means that an id from another event is not found, rather than
  // timed under the wrong race. Generic, so that it serves race and qualification points alike.
  const find = <Point extends { id: number; eventId: string }>(points: Point[]) =>
    rowOf(
      points.filter((point) => point.eventId === eventId),
      ask.params.checkpointId,
      'КП не найден',
    );
  if (mode !== 'race') return { point: find(qualificationPoints), stage: qualification(eventId) };
  const point = find(checkpoints);
  // The race day comes from the checkpoint itself, not from the request.
  return { point, stage: raceDay(eventId, point.day) };
}

/** In one spelling, so that instants compare as texts. */
export function instantOf(sent: unknown): string {
  // A missing time becomes the text "undefined", which parses to NaN and is refused below. An
  // offset is folded into UTC: 12:00:00+05:00 turns into 07:00:00.000Z.
  const at = Date.parse(String(sent));
  if (Number.isNaN(at)) throw new Refusal(400, 'У отметки нет времени');
  return new Date(at).toISOString();
}
