/*
 * Finds an event's row and turns it into what the app may see, either as a plain record or as an
 * entry in a rider's own list. entryOf wraps recordOf and adds the rider's role, booking and
 * invitation. Reading is not free of effects, since recordOf can move a training's status forward
 * in the stored row.
 */
import { type EventRecord, type MyEventsEntry } from '@/events/records/event';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type EventRow } from '@server/world/events';
import { now } from '@server/world/time';

import { type Ask, rowOf } from '../ask';
import { ownBookingOf, tourFigures } from '../organizer/seats';

// An event's row, as the app is told of it.

export const eventOf = ({ world, params }: Ask): EventRow =>
  rowOf(world.events.rows, params.id, 'Событие не найдено');

export function recordOf(world: World, row: EventRow): EventRecord {
  // A published training is under way from its hour.
  if (row.type === 'TRAINING' && row.status === 'PUBLISHED' && row.startDate && row.startDate <= now())
    row.status = 'ACTIVE';
  // Named here to be kept out of the record: staff, answers and the like do not go to the app with
  // the event.
  const { staff, invites, invitingClubId, clubInvites, attendance, watchers, clientRequestId, ...event } =
    row;
  const entered = world.events.registrations.filter(
    ({ eventId, status }) => eventId === row.id && status !== 'REJECTED',
  );
  // Rejected registrations are not counted, while GOING invitations are. Five registrations with
  // one rejected, plus two GOING, give 6.
  return {
    ...event,
    ...(row.type === 'TOUR' && tourFigures(world, row)),
    classes: event.classes?.map((one) => ({
      ...one,
      registeredCount: entered.filter(({ classId }) => classId === one.id).length,
    })),
    registeredCount: entered.length + Object.values(invites).filter((answer) => answer === 'GOING').length,
  };
}

/** null when the rider has nothing to do with the event. */
export function entryOf({ world, me }: Ask, row: EventRow): MyEventsEntry | null {
  const myReg =
    world.events.registrations.find(({ eventId, userId }) => eventId === row.id && userId === me.id) ?? null;
  // A staff role hides the participant role when the rider has both.
  const myRole = row.staff[me.id] ?? (myReg && 'participant');
  const inviteStatus = row.invites[me.id] ?? null;
  if (!myRole && !inviteStatus) return null;
  const club = world.clubs.find(({ id }) => id === row.invitingClubId);
  // The organizer's name stands in as the inviter when no club invited.
  const host = Object.keys(row.staff).find((id) => row.staff[Number(id)] === 'organizer');
  return {
    ...recordOf(world, row),
    myRole,
    myReg: myReg && ownBookingOf(myReg),
    inviteStatus,
    myAttendance: row.attendance?.[me.id] ?? null,
    ...(inviteStatus && {
      invitedByName: club?.name ?? personOf(world, Number(host)).name,
      inviteViaClub: Boolean(club),
    }),
  };
}
