/*
 * Serves and saves the plan of who sleeps where on a tour. The crew may read it and organisers may
 * replace it, always as a whole. roomsOf gives a single rider's view, and saving uses the same
 * function to count whom the plan houses.
 */
import { sameId } from '@/core/api/record';
import { type RoomingAnswer, wholePlan } from '@/organizer/tours/rooming/plan';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type EventRow } from '@server/world/events';

import { type Family } from '../ask';
import { CREW, eventFor, isOneOf, ORGANIZERS } from './access';
import { liveBookings } from './seats';

/** Where a rider sleeps, once the organiser has published the plan. */
export function roomsOf(world: World, event: EventRow, userId: number) {
  // A missing or unpublished plan gives an empty list, so a draft never shows through here.
  const plan = world.tourDesk.rooming.get(event.id);
  return (plan?.published ? plan.stays : []).flatMap(({ title, nights, rooms }) =>
    rooms
      .filter(({ guests }) => guests.some((id) => sameId(id, userId)))
      .map(({ name, guests }) => ({
        room: name,
        stay: title,
        nights,
        mates: guests.filter((id) => !sameId(id, userId)).map((id) => personOf(world, Number(id)).name),
      })),
  );
}

export const rooming: Family = {
  'GET /events/:id/rooming'(ask): RoomingAnswer {
    // The whole crew gets the plan, drafts included; canEdit tells the client who may also save
    // it.
    const event = eventFor(ask, CREW);
    return {
      rooming: wholePlan(ask.world.tourDesk.rooming.get(event.id)),
      people: liveBookings(ask.world, event).map(({ userId, status, tourExtras, staffNote }) => {
        const { name, avatarUrl, bike } = personOf(ask.world, userId);
        return {
          userId,
          name,
          avatarUrl,
          bike,
          status,
          extras: tourExtras?.map(({ label }) => label),
          note: staffNote,
        };
      }),
      canEdit: isOneOf(ask, event, ORGANIZERS),
      days: event.durationDays,
    };
  },
  'PUT /events/:id/rooming'(ask) {
    const { world } = ask;
    const event = eventFor(ask, ORGANIZERS);
    // Read before the new plan replaces the old one, flag and all.
    const wasPublished = world.tourDesk.rooming.get(event.id)?.published;
    world.tourDesk.rooming.set(event.id, wholePlan(ask.body));
    // roomsOf finds nothing in an unpublished plan, so saving a draft counts nobody. If 12 riders
    // have beds, publishing gives 12, and saving the published plan again gives 0.
    const housed = liveBookings(world, event).filter(({ userId }) => roomsOf(world, event, userId).length);
    return { rooming: world.tourDesk.rooming.get(event.id), notified: wasPublished ? 0 : housed.length };
  },
};
