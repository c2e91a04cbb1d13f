/*
 * Finishes, deletes, announces and copies events for their organisers. Handlers resolve the event
 * through eventFor with ORGANIZERS before they change anything; deletion goes further and asks for
 * the owner and a suitable status. A copy is spread over three places in the world, the event row,
 * the duties and the rooming plan, and one new id ties them together.
 */
import { addDays } from '@/core/time/civilDay';
import { dateInZone, todayInZone, zonedWallToUtcISO } from '@/core/time/zones';
import { type EventRow, newEventId } from '@server/world/events';

import { type Family, Refusal, remove } from '../ask';
import { eventFor, ORGANIZERS } from './access';
import { liveBookings } from './seats';
import { ownerOf } from './staff';

const DAY_MS = 86_400_000;

/** The tour on other days: its deadlines move along. */
function moved(source: EventRow, firstDay: string): EventRow {
  // Date-only strings parse as UTC midnight, so the difference is whole days even across a clock
  // change. A tour that began on 10 June and is copied to 17 June gives 7, and a payment due on 1
  // June moves to 8 June.
  const by = (Date.parse(firstDay) - Date.parse(dateInZone(source.startDate, source.timezone)!)) / DAY_MS;
  const later = (day?: string | null) => day && addDays(day, by);
  return {
    ...structuredClone(source),
    startDate: zonedWallToUtcISO(firstDay, null, source.timezone),
    endDate: zonedWallToUtcISO(addDays(firstDay, (source.durationDays || 1) - 1), null, source.timezone),
    priceTiers: source.priceTiers?.map((tier) => ({ ...tier, until: later(tier.until) })),
    paymentDue: later(source.paymentDue),
  };
}

export const eventLife: Family = {
  'POST /events/:id/finish'(ask) {
    eventFor(ask, ORGANIZERS).status = 'FINISHED';
    return { ok: true };
  },
  'DELETE /events/:id'(ask) {
    const event = eventFor(ask, ORGANIZERS);
    // Co-organisers get past eventFor and are stopped here.
    if (ownerOf(ask.world, event) !== ask.me.id)
      throw new Refusal(403, 'Удалить событие может только организатор');
    if (!['CANCELLED', 'DRAFT'].includes(event.status ?? ''))
      throw new Refusal(400, 'Сначала отмените событие');
    ask.world.events.deleted++;
    remove(ask.world.events.rows, (row) => row === event);
    remove(ask.world.events.registrations, ({ eventId }) => eventId === event.id);
    return { ok: true };
  },
  'POST /events/:id/notify'(ask) {
    const ids = (ask.body.userIds ?? []).map(String);
    const riders = liveBookings(ask.world, eventFor(ask, ORGANIZERS));
    return { sent: riders.filter(({ userId }) => ids.includes(String(userId))).length };
  },

  'POST /events/:id/duplicate'(ask) {
    const { world, me } = ask;
    const source = eventFor(ask, ORGANIZERS);
    const { startDate, title, withTeam, clientRequestId } = ask.body;
    // A repeated request with the same clientRequestId gets the id of the copy already made, so a
    // retry adds no second event. Without the id this lookup is skipped.
    const known = clientRequestId && world.events.rows.find((row) => row.clientRequestId === clientRequestId);
    if (known) return { event: { id: known.id } };
    if (startDate < todayInZone(source.timezone)) throw new Refusal(400, 'Эта дата уже прошла');
    const id = newEventId(world);
    const regulationFileSkipped = source.regulation?.kind === 'FILE';
    // Without withTeam the list is empty, and both the staff map and the duties below copy nobody.
    // The caller's own duty is left out because ownerOf takes an organizer without a duty for the
    // owner, which is what the caller becomes in the copy.
    const team = world.tourDesk.duties.filter(
      (duty) => withTeam && duty.eventId === source.id && duty.userId !== me.id,
    );
    world.events.rows.push({
      ...moved(source, startDate),
      id,
      title,
      status: 'DRAFT',
      invites: {},
      clientRequestId,
      ...(regulationFileSkipped && { regulation: null }),
      staff: {
        ...Object.fromEntries(team.map(({ userId }) => [userId, source.staff[userId]!])),
        [me.id]: 'organizer',
      },
    });
    world.tourDesk.duties.push(...team.map((duty) => ({ ...duty, eventId: id })));
    // Stays and rooms are kept, but the guests belong to the old tour, so every room starts empty
    // and the plan unpublished.
    const stays = (world.tourDesk.rooming.get(source.id)?.stays ?? []).map((stay) => ({
      ...stay,
      rooms: stay.rooms.map((room) => ({ ...room, guests: [] })),
    }));
    world.tourDesk.rooming.set(id, { published: false, stays });
    return { event: { id }, regulationFileSkipped };
  },
};
