/*
 * Handles an organizer's changes to an event: creating it as a draft, publishing, editing it, and
 * attaching a regulation, photo or friendly route. Changes to an existing event pass through
 * ownEvent, which finds the row and turns outsiders away. Form fields reach the row through fill,
 * and the handlers edit the shared world rows in place. In the full edit the order of steps
 * matters: seats are noted before fill, and class resolutions run after it.
 */
import { searchable } from '@/core/text/names';
import { dateInZone } from '@/core/time/zones';
import { type ClassResolution } from '@/organizer/create/race/classes';
import { type World } from '@server/world';
import { clubsOf } from '@server/world/clubs';
import { type EventRow, newEventId } from '@server/world/events';
import { mediaUrl } from '@server/world/media';

import { type Ask, type Family, keepUpload, Refusal, remove } from '../ask';
import { promoteWaiting } from '../organizer/seats';
import { inviteClub, updateCards } from './invitations';
import { eventOf, recordOf } from './records';

/**
 * Returns the stored row itself, so callers change the event directly. A staff entry other than
 * 'organizer' is refused with 403 unless the account has the ADMIN role.
 */
export function ownEvent(ask: Ask): EventRow {
  const event = eventOf(ask);
  if (event.staff[ask.me.id] !== 'organizer' && !ask.me.roles.includes('ADMIN'))
    throw new Refusal(403, 'Это может только организатор');
  return event;
}

function refuseDuplicates(world: World, draft: EventRow) {
  // The day is taken in the row's own timezone, so two events clash when their local dates agree,
  // whatever the zones.
  const dayOf = (row: EventRow) => dateInZone(row.startDate, row.timezone);
  const duplicates = world.events.rows
    .filter((row) => row.status !== 'DRAFT' && dayOf(row) === dayOf(draft))
    .filter((row) => searchable(row.title) === searchable(draft.title))
    .map((row) => recordOf(world, row));
  // The clashing records go along with the 409, so the app can show them; sending force skips this
  // check.
  if (duplicates.length) throw new Refusal(409, 'Такое событие уже есть', { duplicates });
}

/** Writes the fields of a form into the event. A class keeps its id for as long as it keeps its name. */
function fill(event: EventRow, { classes, regulationUrl, ...fields }: Partial<EventRow>) {
  // Must read the old classes before the assignment below replaces them. In event 12 a new class
  // "Open" gets the id "12-Open"; a renamed class counts as new.
  const idOf = (name: string) => event.classes?.find((one) => one.name === name)?.id ?? `${event.id}-${name}`;
  const withIds = classes?.map((one) => ({ ...one, id: idOf(one.name) }));
  Object.assign(event, fields, withIds && { classes: withIds });
  // Outside races the first class alone sets the seats of the event. The type is read after the
  // assignment, so a type sent in the same form already counts.
  if (classes && event.type !== 'RACE') event.totalSlots = classes[0]?.maxRiders;
  // Undefined means the form did not mention the regulation, which then stays. Null or an empty
  // link clears it.
  if (regulationUrl === undefined) return;
  event.regulationUrl = regulationUrl;
  event.regulation = regulationUrl ? { kind: 'LINK', url: regulationUrl } : null;
}

function resolveClasses(world: World, event: EventRow, resolutions: Record<string, ClassResolution>) {
  for (const [name, resolution] of Object.entries(resolutions)) {
    // Riders are matched by the class name stored on their registration, which is still the old
    // name after the form has been saved.
    const riders = world.events.registrations.filter(
      (one) => one.eventId === event.id && one.class?.name === name,
    );
    const target =
      resolution.action === 'MOVE' && event.classes?.find((one) => one.name === resolution.toClass);
    // Without a MOVE to a class that exists in the saved list, the riders of the old class lose
    // their registrations.
    if (!target) remove(world.events.registrations, (one) => riders.includes(one));
    else for (const one of riders) Object.assign(one, { classId: target.id, class: { name: target.name } });
  }
}

export const organizing: Family = {
  // The roles that count are those that the staff has granted.
  'POST /profile/roles': () => ({ ok: true }),

  'POST /events'(ask) {
    const { world, me } = ask;
    const { force, clubTeamIds = [], ...fields } = ask.body;
    // A repeated request with the same clientRequestId gets the first event back instead of
    // creating a second. Requests without an id are not matched with each other.
    const known = world.events.rows.find(
      ({ clientRequestId }) => clientRequestId && clientRequestId === fields.clientRequestId,
    );
    if (known) return { event: recordOf(world, known) };
    if (!fields.title) throw new Refusal(400, 'Укажите название');
    const id = newEventId(world);
    const event: EventRow = { id, staff: { [me.id]: 'organizer' }, invites: {} };
    fill(event, { ...fields, id, status: 'DRAFT' });
    // Checked before the push, so a refused event leaves no row behind.
    if (!force && ['RACE', 'TOUR'].includes(fields.type)) refuseDuplicates(world, event);
    world.events.rows.push(event);
    for (const club of clubsOf(world, me.id)) if (clubTeamIds.includes(club.id)) inviteClub(ask, event, club);
    return { event: recordOf(world, event) };
  },
  'POST /events/:id/publish'(ask) {
    const event = ownEvent(ask);
    event.status = 'PUBLISHED';
    return { event: recordOf(ask.world, event) };
  },
  'PUT /events/:id'(ask) {
    const event = ownEvent(ask);
    const { classResolutions = {}, ...fields } = ask.body;
    // Read before fill overwrites it: going from 20 to 25 seats passes 5 to promoteWaiting.
    const seatsBefore = event.totalSlots ?? 0;
    fill(event, fields);
    updateCards(ask, event);
    // Runs after fill so that a MOVE can find its target, with its id, among the new classes.
    resolveClasses(ask.world, event, classResolutions);
    const waitlistPromoted = promoteWaiting(ask.world, event, (event.totalSlots ?? 0) - seatsBefore);
    return { event: recordOf(ask.world, event), waitlistPromoted };
  },
  'PATCH /events/:id'(ask) {
    // The one moderator of older apps is not kept: the staff's own list has them all.
    const { moderatorPhone, moderatorOstraId, moderatorId, ...fields } = ask.body;
    const event = ownEvent(ask);
    fill(event, fields);
    updateCards(ask, event);
    return { ok: true };
  },
  'PUT /events/:id/afisha'(ask) {
    fill(ownEvent(ask), { externalRegUrl: ask.body.externalRegUrl, mapUrl: ask.body.mapUrl });
    return { ok: true };
  },

  async 'POST /events/:id/regulation'(ask) {
    // Ownership is settled before the upload is kept, so a refused caller leaves no file.
    const event = ownEvent(ask);
    const { name, path } = await keepUpload(ask, 'file');
    event.regulation = { kind: 'FILE', name, url: mediaUrl(path) };
    return { regulation: event.regulation };
  },
  'DELETE /events/:id/regulation'(ask) {
    ownEvent(ask).regulation = null;
    return { ok: true };
  },
  async 'POST /events/:id/tour-photo'(ask) {
    ownEvent(ask);
    // The photo is stored but not written into the event; the caller gets just its address.
    return { url: mediaUrl((await keepUpload(ask, 'photo')).path) };
  },
  'GET /events/:id/friendly-route': (ask) => ({ route: eventOf(ask).friendlyRoute ?? null }),
  'DELETE /events/:id/friendly-route'(ask) {
    ownEvent(ask).friendlyRoute = null;
    return { ok: true };
  },
  'POST /events/:id/friendly-route'(ask) {
    const { name, points, distanceKm } = ask.body;
    return { route: (ownEvent(ask).friendlyRoute = { name, points, distanceKm }) };
  },
};
