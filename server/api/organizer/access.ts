import { type EventRow, type StaffRole } from '@server/world/events';

import { type Ask, Refusal, rowOf } from '../ask';

// Who of an event's staff may do what.

export const ORGANIZERS: StaffRole[] = ['organizer'];
export const ADMITTERS: StaffRole[] = ['organizer', 'moderator'];
export const CREW: StaffRole[] = ['organizer', 'moderator', 'guide'];

export const isOneOf = ({ me }: Ask, event: EventRow, roles: StaffRole[]): boolean =>
  roles.includes(event.staff[me.id]!) || me.roles.includes('ADMIN');

/** The event of the path, for those of its staff who have one of these roles. */
export function eventFor(ask: Ask, roles: StaffRole[], id = ask.params.id): EventRow {
  const event = rowOf(ask.world.events.rows, id, 'Событие не найдено');
  if (!isOneOf(ask, event, roles)) throw new Refusal(403, 'Это может только команда события');
  return event;
}

/** The same for the booking of the path. */
export function bookingFor(ask: Ask, roles: StaffRole[]) {
  const row = rowOf(ask.world.events.registrations, ask.params.id, 'Заявка не найдена');
  return { row, event: eventFor(ask, roles, row.eventId) };
}
