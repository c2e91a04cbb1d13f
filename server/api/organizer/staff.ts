/*
 * Manages who works at an event and in what role. The facts lie in two places that must change
 * together: event.staff holds the role that grants access, and tourDesk.duties holds the finer
 * role and kind. The owner is recorded nowhere and follows from both, as an organizer who has no
 * duty. Adding and removing people both pass through dismiss, which holds the rules on who may
 * touch whom.
 */
import { type EventStaffMember, type EventStaffTeam } from '@/events/records/people';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type EventRow, type StaffRole } from '@server/world/events';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { namedRider } from '../people/records';
import { CREW, eventFor, isOneOf, ORGANIZERS } from './access';

/**
 * Several requested roles share one staff role: GUIDE and TECH both become guide. The duty keeps
 * the role as it was requested.
 */
const STAFF_ROLE: Record<string, StaffRole> = {
  BOTH: 'organizer',
  MODERATOR: 'moderator',
  GUIDE: 'guide',
  TECH: 'guide',
};

const dutyOf = (world: World, event: EventRow, userId: number) =>
  world.tourDesk.duties.find((duty) => duty.eventId === event.id && duty.userId === userId);

/**
 * Object keys are strings, while user ids elsewhere are numbers.
 */
const idsOf = (event: EventRow) => Object.keys(event.staff).map(Number);

/**
 * Anyone made an organizer later must therefore have a duty, or he could be taken for the owner.
 * The result is undefined if every organizer has one.
 */
export const ownerOf = (world: World, event: EventRow): number | undefined =>
  idsOf(event).find((id) => event.staff[id] === 'organizer' && !dutyOf(world, event, id));

function named(world: World, userId: number) {
  const { name, avatarUrl } = personOf(world, userId);
  return { userId, name, avatarUrl };
}

/** Everybody but the owner. */
export const adminsOf = (world: World, event: EventRow): EventStaffMember[] =>
  idsOf(event)
    .filter((id) => id !== ownerOf(world, event))
    .map((id) => {
      // Somebody without a duty is shown by the staff role in capitals, such as MODERATOR.
      const duty = dutyOf(world, event, id);
      return {
        id,
        ...named(world, id),
        role: duty?.role ?? event.staff[id]!.toUpperCase(),
        kind: duty?.kind,
      };
    });

/** Takes away what somebody does at the event. Only the owner touches the organisers, and nobody the owner. */
function dismiss(ask: Ask, event: EventRow, userId: number, nextRole?: StaffRole) {
  const owner = ownerOf(ask.world, event);
  if (userId === owner) throw new Refusal(400, 'Это организатор события');
  // Looks at both the present and the next role, so a co-organiser can neither demote another
  // organiser nor appoint one.
  if ([event.staff[userId], nextRole].includes('organizer') && ask.me.id !== owner)
    throw new Refusal(403, 'Со-организаторов назначает только организатор');
  delete event.staff[userId];
  remove(ask.world.tourDesk.duties, (duty) => duty.eventId === event.id && duty.userId === userId);
}

export const staff: Family = {
  'GET /events/:id/admins'(ask): EventStaffTeam {
    const event = eventFor(ask, CREW);
    const owner = ownerOf(ask.world, event);
    return {
      admins: adminsOf(ask.world, event),
      owner: owner ? named(ask.world, owner) : null,
      canManage: isOneOf(ask, event, ORGANIZERS),
      ownerIsMe: owner === ask.me.id,
    };
  },
  'POST /events/:id/admins'(ask) {
    const event = eventFor(ask, ORGANIZERS);
    const { userId, role, kind, tech } = ask.body;
    // An own-property check, so that inherited names such as toString don't pass for roles.
    if (!Object.hasOwn(STAFF_ROLE, role)) throw new Refusal(400, 'Такой роли нет');
    const { id, name } = userId ? rowOf(ask.world.accounts, userId) : namedRider(ask);
    // Does the permission checks and clears the old role and duty first, so somebody who changes
    // role ends up with one duty, not two.
    dismiss(ask, event, id, STAFF_ROLE[role]);
    event.staff[id] = STAFF_ROLE[role]!;
    // Needed for organisers as well, since the duty is what tells them from the owner.
    ask.world.tourDesk.duties.push({
      eventId: event.id,
      userId: id,
      role,
      kind: kind && tech ? `${kind}_TECH` : kind,
    });
    return { user: { id, name } };
  },
  'DELETE /events/:id/admins/:userId'(ask) {
    dismiss(ask, eventFor(ask, ORGANIZERS), Number(ask.params.userId));
    return { ok: true };
  },
};
