/*
 * Builds the full record of an event's page for one viewer. pageRecordOf starts from the plain
 * record and adds the price, whether registration is open, the participants or race figures, the
 * viewer's own standing, the team, the chat and the invited clubs. Participants come from
 * invitations for a friendly outing and from admitted bookings otherwise, and peopleOf then
 * searches, pages and counts them. The functions here read the shared world, but the plain record
 * must be made first, because making it can change the event's status.
 */
import { matches } from '@/core/text/names';
import { isImported, priceOf, requiredKinds } from '@/events/entry';
import { type EventRecord, type EventViewer } from '@/events/records/event';
import { type EventChatSummary } from '@/events/records/links';
import { type Attendance } from '@/events/records/outing';
import { type EventParticipant, type EventTeamMember } from '@/events/records/people';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { groupChat } from '@server/world/chats/rows';
import { clubsOf } from '@server/world/clubs';
import { type EventRow, type RegistrationRow } from '@server/world/events';
import { ridesOf } from '@server/world/rides';

import { type Ask, pageOf } from '../ask';
import { isOver, rolesIn } from '../chat/access';
import { summaryOf } from '../chat/records';
import { postsOf } from '../marshal/access';
import { ADMITTERS, isOneOf } from '../organizer/access';
import { staffFiguresOf } from '../organizer/admission';
import { roomsOf } from '../organizer/rooming';
import { bookingsOf, freeSeats, ownBookingOf, waitingFor } from '../organizer/seats';
import { adminsOf, ownerOf } from '../organizer/staff';
import { statsOf } from '../people/records';
import { raceFigures } from '../race/entries';
import { recordOf } from './records';

// What the page of an event is told beside the event's own record.

const TOUR_PAGE = 20;

/**
 * Either source is enough: being listed in the event's live company, or having a position there.
 */
export const isOnTrack = ({ live }: World, event: EventRow, userId: number): boolean =>
  Boolean(live.company[event.id]?.includes(userId) || live.positions.get(event.id)?.has(userId));

export function attendanceOf(world: World, event: EventRow, userId: number): Attendance | undefined {
  const rides = ridesOf(world, userId).filter(({ eventId }) => eventId === event.id);
  const metres = rides.reduce((sum, { distanceM }) => sum + distanceM, 0);
  // Recorded rides win over an attendance marked by hand. Metres are rounded to a tenth of a
  // kilometre: 12 340 m gives 123 hundreds, so 12.3 km. With no rides the stored mark is returned,
  // or undefined.
  return rides.length ? { kind: 'rode', km: Math.round(metres / 100) / 10 } : event.attendance?.[userId];
}

export function riderOf(world: World, userId: number) {
  const { name, avatarUrl, bike } = personOf(world, userId);
  // A rider in several clubs is shown with the first one; without a club the team is undefined.
  return { userId, name, avatarUrl, bike, team: clubsOf(world, userId)[0]?.name };
}

export function participantsOf({ world, me }: Ask, event: EventRow): EventParticipant[] {
  const host = ownerOf(world, event);
  // The host is written last, so the host counts as GOING whatever the invites say.
  const answers = { ...event.invites, ...(host && { [host]: 'GOING' }) };
  const admitted = bookingsOf(world, event).filter(({ status }) => status === 'ADMITTED');
  const isOuting = event.type === 'FRIENDLY';
  // Object keys are strings, so the ids of an outing are turned back into numbers before they are
  // compared with me.id and the host.
  return (isOuting ? Object.keys(answers).map(Number) : admitted.map(({ userId }) => userId)).map((id) => {
    const { kind, km } = attendanceOf(world, event, id) ?? {};
    const online = isOnTrack(world, event, id);
    return {
      ...riderOf(world, id),
      stats: statsOf(world, id),
      isMe: id === me.id,
      online,
      rodeKm: km,
      ...(isOuting && {
        status: answers[id],
        isHost: id === host,
        attended: kind && kind !== 'no',
        live: { online },
      }),
    };
  });
}

/** The page that the query asks for; of any event but a tour, everybody. */
export function peopleOf(ask: Ask, event: EventRow): Pick<EventRecord, 'participants' | 'participantCounts'> {
  // The figures below are counted over this full list, so neither the search nor the page changes
  // them; only matched and hasMore depend on the query.
  const all = participantsOf(ask, event);
  const found = all.filter(({ name }) => matches(ask.query.get('q') ?? '', name));
  // A tour shows 20 riders at a time. The infinite page size keeps other events on a single page.
  const { rows, hasMore } = pageOf(found, ask.query, event.type === 'TOUR' ? TOUR_PAGE : Infinity);
  const count = (counts: (one: EventParticipant) => unknown) => all.filter(counts).length;
  // Going, pending and maybe rest on the status that participantsOf sets for outings alone, so
  // they are 0 for other types. A rider counts as rode with either recorded kilometres or a mark
  // other than 'no'.
  return {
    participants: rows,
    participantCounts: {
      admitted: all.length,
      matched: found.length,
      hasMore,
      online: count(({ online }) => online),
      rode: count(({ rodeKm, attended }) => rodeKm != null || attended),
      going: count(({ status }) => status === 'GOING'),
      pending: count(({ status }) => status === 'PENDING'),
      maybe: count(({ status }) => status === 'MAYBE'),
    },
  };
}

const TEAM_ROLES: Record<string, string> = {
  BOTH: 'org',
  ORGANIZER: 'org',
  MODERATOR: 'judge',
  MARSHAL: 'marshal',
  TECH: 'tech',
};

function teamOf(world: World, event: EventRow): EventTeamMember[] {
  const owner = ownerOf(world, event);
  const staff = [
    ...(owner ? [{ userId: owner, role: 'ORGANIZER', kind: null }] : []),
    ...adminsOf(world, event),
  ];
  // The role is looked up in TEAM_ROLES first. An unlisted role falls back to the start of its
  // kind, so a kind beginning with TAIL becomes 'tail' and one beginning with COACH becomes
  // 'coach'; the rest are 'lead'.
  return staff.map(({ userId, role, kind }) => ({
    ...riderOf(world, Number(userId)),
    role: TEAM_ROLES[role!] ?? /^(TAIL|COACH)/.exec(kind ?? '')?.[0].toLowerCase() ?? 'lead',
    tech: kind?.includes('TECH'),
    online: isOnTrack(world, event, Number(userId)),
  }));
}

function chatOf(ask: Ask, event: EventRow): EventChatSummary | null {
  const { world, me } = ask;
  // Looked at, not opened: a chat comes into the lists when somebody enters it.
  const chat = groupChat({ ...world.chats, rows: [...world.chats.rows] }, 'event', event.id);
  // Membership follows from the roles in the chat, not from the chat's own rows. Someone without a
  // role gets null and learns nothing of the chat.
  const members = [...rolesIn(world, chat).keys()];
  if (!members.includes(me.id)) return null;
  const { unread, last, at } = summaryOf(ask, chat);
  return {
    mode: chat.mode,
    readOnly: isOver(world, chat),
    members: members.length,
    unread,
    faces: members.slice(0, 4).map((id) => personOf(world, id)),
    last: last && { by: last.by, mine: last.mine, text: last.text, at },
  };
}

/** A document that the rider has uploaded since the booking counts for it too. */
export function withDocuments(world: World, event: EventRow, row: RegistrationRow) {
  // For each required kind, a document linked to the booking wins unless it is MISSING; next comes
  // the rider's own document of that kind. When neither exists the empty array drops the kind from
  // the list.
  const docs = requiredKinds(event.requiredDocs).flatMap((type) => {
    const linked = row.docs?.find(({ document, status }) => document?.type === type && status !== 'MISSING');
    const own = world.documents.find((one) => one.ownerId === row.userId && one.type === type);
    return linked ?? (own ? { document: { type }, status: own.status } : []);
  });
  return { ...ownBookingOf(row), docs };
}

export const invitedClubsOf = (world: World, event: EventRow) =>
  world.clubs.filter(({ id }) => id === event.invitingClubId || event.clubInvites?.[id]);

function viewerOf({ world, me }: Ask, event: EventRow): EventViewer {
  const checkpoints = postsOf(world, event.id, me.id);
  // A staff entry comes first, in capitals: 'organizer' becomes 'ORGANIZER'. Someone who merely
  // has checkpoints counts as MARSHAL.
  const role = event.staff[me.id]?.toUpperCase() ?? (checkpoints.length ? 'MARSHAL' : null);
  const booking = bookingsOf(world, event).find(({ userId }) => userId === me.id);
  // findIndex gives -1 for a rider who is not waiting, so adding 1 makes 0, which becomes null
  // below. The first in the queue gets position 1.
  const position = waitingFor(world, event).findIndex(({ userId }) => userId === me.id) + 1;
  return {
    role,
    canEdit: role === 'ORGANIZER',
    checkpoints,
    isQualMarshal: checkpoints.some(({ isQual }) => isQual),
    registration: booking && withDocuments(world, event, booking),
    rsvp: event.invites[me.id] ?? (role === 'ORGANIZER' && event.type === 'FRIENDLY' ? 'GOING' : null),
    watching: Boolean(event.watchers?.includes(me.id)),
    waitlist: position ? { position } : null,
    rooming: roomsOf(world, event, me.id),
    clubMember: invitedClubsOf(world, event).some(({ members }) => members[me.id]),
  };
}

/**
 * Returns the reason to show, or null while registration is open. A draft is tested first because
 * it would otherwise get the general "closed" message.
 */
export function whyClosed(world: World, event: EventRow): string | null {
  if (event.status === 'DRAFT') return 'Событие ещё не опубликовано';
  // Without a deadline the parse gives NaN, and NaN is not less than the current time, so the
  // event does not count as late.
  const isLate = Date.parse(event.registrationDeadline ?? '') < Date.now();
  if (event.status !== 'PUBLISHED' || isLate || isImported(event)) return 'Регистрация закрыта';
  return freeSeats(world, event) === 0 ? 'Все места заняты' : null;
}

export function pageRecordOf(ask: Ask, event: EventRow): EventRecord {
  const { world, me } = ask;
  // Must come before whyClosed: recordOf may turn a training that has begun from PUBLISHED to
  // ACTIVE, and whyClosed then reports it as closed.
  const record = recordOf(world, event);
  const closed = whyClosed(world, event);
  // Spreading false adds nothing, so the staff figures are absent for viewers who are not
  // admitters. A club member with no answer counts as PENDING and is left out of responded.
  return {
    ...record,
    priceNow: priceOf(event),
    registrationAvailable: !closed,
    registrationClosedReason: closed,
    ...(event.type === 'RACE' ? raceFigures(world, event) : peopleOf(ask, event)),
    viewer: viewerOf(ask, event),
    tourTeam: teamOf(world, event),
    inAppChat: chatOf(ask, event),
    ...(isOneOf(ask, event, ADMITTERS) && staffFiguresOf(world, event)),
    myAttendance: attendanceOf(world, event, me.id),
    invitedClubs: invitedClubsOf(world, event).map(({ id, name, logoUrl, members }) => ({
      id,
      name,
      logoUrl,
      members: Object.keys(members).length,
      responded: Object.keys(members).filter((one) => (event.invites[Number(one)] ?? 'PENDING') !== 'PENDING')
        .length,
    })),
  };
}
