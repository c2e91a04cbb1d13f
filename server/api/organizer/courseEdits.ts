import { type LatLng } from '@/geo/distance';
import { scanGpx } from '@/geo/scanGpx';
import { lengthM } from '@server/world/valley';

import { type Ask, Refusal, rowOf } from '../ask';
import { findNamed } from '../people/records';
import { eventFor, ORGANIZERS } from './access';
import { marshalOf } from './courseRecords';

// What the course of a race day and that of a qualification are changed by alike.

export const ownRace = (ask: Ask, eventId?: string) => eventFor(ask, ORGANIZERS, eventId);

/** Finds the rider whom the body names by phone or Ostra ID, and takes him on the staff. */
export function hireMarshal(ask: Ask, eventId: string): number {
  const rider = findNamed(ask);
  if (!rider) throw new Refusal(400, 'Такого пользователя нет. Проверьте номер или Ostra ID');
  ownRace(ask, eventId).staff[rider.id] ??= 'marshal';
  return rider.id;
}

/** Whoever stands at a point of any race of this organiser. */
export function recentMarshals(ask: Ask) {
  const { course, events } = ask.world;
  const isMine = (eventId: string) => rowOf(events.rows, eventId).staff[ask.me.id] === 'organizer';
  const posted = [...course.checkpoints, ...course.qualificationPoints].flatMap(({ eventId, marshalId }) =>
    marshalId && isMine(eventId) ? [marshalId] : [],
  );
  return { marshals: [...new Set(posted.reverse())].map((id) => marshalOf(ask.world, id)) };
}

export async function importedTrack({ files }: Ask) {
  const points: LatLng[] = scanGpx((await files[0]?.text()) ?? '', 'anyPoint');
  if (points.length < 2) throw new Refusal(422, 'В файле нет трека. Этот сервер читает только GPX');
  return {
    points,
    facts: { source: 'GPX', pointCount: points.length, distanceM: Math.round(lengthM(points)) },
  };
}
