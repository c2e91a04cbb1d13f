/*
 * Invites riders and whole clubs to an event and lists whom the asker could still call. Riders are
 * invited by a PENDING entry in the event's invites; a club is invited by a mark on the event
 * together with a ride card in the club's chat. Those two must change together, which is why
 * withdrawing a club also deletes its cards. The card holds its own copy of title and start, and
 * updateCards brings it into line once the event has changed.
 */
import { type InviteCandidate, type InviteCandidates } from '@/events/invite/records';
import { personOf } from '@server/world/accounts';
import { addMessage, changeMessage, groupChat } from '@server/world/chats/rows';
import { type Club, clubsOf } from '@server/world/clubs';
import { type EventRow } from '@server/world/events';
import { friendsOf } from '@server/world/friends';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { eventFor, ORGANIZERS } from '../organizer/access';
import { liveBookings } from '../organizer/seats';
import { ownerOf } from '../organizer/staff';
import { friendOf, namedRider } from '../people/records';
import { attendanceOf, invitedClubsOf, isOnTrack, riderOf } from './page';
import { entryOf, eventOf } from './records';

const FREQUENT = 4;

/** Anybody may call friends to an open event; to a private one, only its own people. */
function eventToShare(ask: Ask): EventRow {
  const event = eventOf(ask);
  if (event.isPrivate && !entryOf(ask, event)) throw new Refusal(403, 'Приглашают только участники');
  return event;
}

/**
 * Members maps a user id to a role, so someone outside the club reads as undefined and is not on
 * the list.
 */
const speaksFor = ({ me }: Ask, club: Club) => ['OWNER', 'ADMIN', 'MODERATOR'].includes(club.members[me.id]!);
/**
 * The search covers just the asker's own clubs; a club they do not belong to is answered as not
 * found.
 */
const ownClub = (ask: Ask, id: string) => rowOf(clubsOf(ask.world, ask.me.id), id, 'Клуб не найден');
const isInvited = (ask: Ask, event: EventRow, club: Club) => invitedClubsOf(ask.world, event).includes(club);

/** Puts the event's card into the club's chat. */
export function inviteClub({ world, me }: Ask, event: EventRow, club: Club): void {
  // The eventId ties the card to its event: updating and withdrawing find the card by it.
  const ride = { title: event.title ?? '', startsAt: event.startDate ?? '', eventId: event.id, answers: {} };
  addMessage(world.chats, groupChat(world.chats, 'team', club.id), me.id, { ride });
  // The first club invited keeps this place; later ones are added to clubInvites alone.
  event.invitingClubId ??= club.id;
  event.clubInvites = { ...event.clubInvites, [club.id]: { by: me.id, at: now() } };
}

/** The cards of an event in the chats of clubs say what the event now says. */
export function updateCards({ world }: Ask, event: EventRow): void {
  const [title, startsAt] = [event.title ?? '', event.startDate ?? ''];
  for (const message of world.chats.rows.flatMap(({ messages }) => messages)) {
    const { ride } = message;
    // Cards that already agree are left alone, so polling clients are not sent messages that did
    // not change. The spread keeps the answers given on the card.
    if (ride?.eventId === event.id && (ride.title !== title || ride.startsAt !== startsAt))
      changeMessage(message, { ride: { ...ride, title, startsAt } });
  }
}

function candidatesOf(ask: Ask, event: EventRow): InviteCandidates {
  const { world, me } = ask;
  const host = ownerOf(world, event);
  // The host has no need of an invitation and is added as GOING, after the invites, so this wins
  // over any entry of their own.
  const answers = { ...event.invites, ...(host && { [host]: 'GOING' }) };
  const candidate = (id: number): InviteCandidate => {
    // A booking, any answer at all or a place on the staff counts as invited, so a rider who
    // declined is marked invited too.
    const booked = liveBookings(world, event).some(({ userId }) => userId === id);
    return {
      ...riderOf(world, id),
      ostraId: rowOf(world.accounts, id).ostraId,
      booked,
      invited: booked || Boolean(answers[id] ?? event.staff[id]),
      clubInvited: invitedClubsOf(world, event).find(({ members }) => members[id])?.name,
    };
  };
  const others = (ids: object) =>
    Object.keys(ids)
      .map(Number)
      .filter((id) => id !== me.id);
  const friends = friendsOf(world, me.id).map(({ userId }) => userId);
  // Counts shared rides with a friend. As a filter it drops those with zero; the rest are sorted
  // from most to fewest and cut to four.
  const together = (id: number) => friendOf(world, me.id, id, 0).ridesTogether ?? 0;
  // In the already list, the live battery level is worked out from the id and stays between 15 and
  // 94: id 5 gives 185 % 80 = 25, so 40.
  return {
    contacts: friends.map(candidate),
    frequent: friends
      .filter(together)
      .sort((a, b) => together(b) - together(a))
      .slice(0, FREQUENT)
      .map(candidate),
    teams: clubsOf(world, me.id).map((club) => {
      // The asker is left out of the members, and so out of the invitation totals. With five
      // others, of whom one is GOING, one DECLINED, one PENDING and two have no entry, answered is
      // 2 of 5.
      const members = others(club.members);
      const sent = event.clubInvites?.[club.id];
      return {
        id: club.id,
        name: club.name,
        logoUrl: club.logoUrl,
        members: members.map(candidate),
        canInviteClub: speaksFor(ask, club),
        clubInvited: isInvited(ask, event, club),
        invitedInfo: sent && {
          at: sent.at,
          by: personOf(world, sent.by).name,
          members: members.length,
          answered: members.filter((id) => (answers[id] ?? 'PENDING') !== 'PENDING').length,
        },
      };
    }),
    already: others(answers).map((id) => ({
      ...riderOf(world, id),
      status: answers[id],
      host: id === host,
      finished: attendanceOf(world, event, id)?.kind === 'rode',
      live: isOnTrack(world, event, id)
        ? { online: true, contactAgeSec: 3, battery: 15 + ((id * 37) % 80) }
        : null,
    })),
  };
}

export const invitations: Family = {
  'GET /events/:id/invite-candidates': (ask) => candidatesOf(ask, eventToShare(ask)),
  'POST /events/:id/invites'(ask) {
    const event = eventToShare(ask);
    const { id } = namedRider(ask);
    // Any existing entry blocks a new invitation, even a refusal, so an answer already given is
    // not reset to PENDING.
    if (event.invites[id] || event.staff[id]) throw new Refusal(400, 'Уже приглашён');
    event.invites[id] = 'PENDING';
    return { ok: true };
  },
  'DELETE /events/:id/invites/:userId'(ask) {
    delete eventFor(ask, ORGANIZERS).invites[Number(ask.params.userId)];
    return { ok: true };
  },
  'POST /events/:id/invites/batch'(ask) {
    const event = eventToShare(ask);
    // Unlike the single invitation, riders already invited or on the staff are skipped without an
    // error, and invitedCount tells how many were new. With no list in the body nobody is invited.
    const fresh = ask.world.accounts.filter(
      ({ id, ostraId }) => ask.body.ostraIds?.includes(ostraId) && !event.invites[id] && !event.staff[id],
    );
    for (const { id } of fresh) event.invites[id] = 'PENDING';
    return { invitedCount: fresh.length };
  },

  'POST /events/:id/clubs'(ask) {
    const [event, club] = [eventToShare(ask), ownClub(ask, ask.body.teamId)];
    if (!speaksFor(ask, club)) throw new Refusal(403, 'Пригласить клуб может админ сообщества');
    // Without this check a second card would land in the club's chat.
    if (isInvited(ask, event, club)) throw new Refusal(400, 'Клуб уже приглашён');
    inviteClub(ask, event, club);
    return { ok: true };
  },
  'DELETE /events/:id/clubs/:teamId'(ask) {
    const [event, club] = [eventToShare(ask), ownClub(ask, ask.params.teamId!)];
    if (!speaksFor(ask, club)) throw new Refusal(403, 'Отозвать приглашение может админ сообщества');
    if (!isInvited(ask, event, club)) throw new Refusal(400, 'Клуб не был приглашён');
    delete event.clubInvites?.[club.id];
    // The mark is cleared just when it names this club; if another club holds it, that one keeps
    // it.
    if (event.invitingClubId === club.id) delete event.invitingClubId;
    // The cards are marked deleted instead of being cut out, so polling clients are told to take
    // them away.
    for (const message of groupChat(ask.world.chats, 'team', club.id).messages)
      if (message.ride?.eventId === event.id) changeMessage(message, { deleted: true });
    return { ok: true };
  },
  'POST /events/:id/call-club'(ask) {
    const [event, club] = [eventToShare(ask), ownClub(ask, ask.body.teamId)];
    // Calling a club twice posts one card: the second call reports already as true and still gives
    // the chat to open.
    const already = isInvited(ask, event, club);
    if (!already) inviteClub(ask, event, club);
    return { already, chatId: groupChat(ask.world.chats, 'team', club.id).id };
  },
};
