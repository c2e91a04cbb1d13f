/*
 * Moves riders into, within and out of clubs: joining, inviting, leaving, changing roles and
 * handing over ownership. Requests and invitations are rows of one list, and a rider becomes a
 * member through admit, which also clears their row. Ownership passes by an offer that the chosen
 * member has to accept in time. Role changes and removals are checked against the member's present
 * role before anything is written.
 */
import { type TeamInbox } from '@/social/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type RequestRow } from '@server/world/clubLife';
import { type Club, type ClubRole } from '@server/world/clubs';
import { minutesAgo, now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { clubFor, clubOf, DONE, may, nextId, noted, ofClub, ROLES } from './clubAccess';

const TRANSFER_HOURS = 72;

/**
 * An offer counts for 72 * 60 = 4320 minutes. An older row may stay in the list, but it is neither
 * shown nor answerable, since both go through here.
 */
export const openTransfers = ({ clubLife }: World) =>
  clubLife.transfers.filter(({ createdAt }) => createdAt > minutesAgo(TRANSFER_HOURS * 60));

/** Between a rider and a club there is one at most. */
export const requestOf = ({ clubLife }: World, club: Club, userId: number): RequestRow | undefined =>
  ofClub(clubLife.requests, club).find((row) => row.userId === userId);

function forgetRequest(world: World, club: Club, userId: number) {
  remove(world.clubLife.requests, (row) => row.teamId === club.id && row.userId === userId);
}

/**
 * The rider's row goes first, so no request or invitation outlives the joining. The role becomes
 * MEMBER whatever it was, so callers must not pass someone who holds a higher one.
 */
function admit(ask: Ask, club: Club, userId: number) {
  forgetRequest(ask.world, club, userId);
  club.members[userId] = 'MEMBER';
  return noted(ask, club, 'member_join', personOf(ask.world, userId).name);
}

/** Files a request or an invitation. One that meets its opposite is an agreement: true. */
function file(ask: Ask, club: Club, userId: number, kind: RequestRow['kind']): boolean {
  const { world } = ask;
  const waiting = requestOf(world, club, userId);
  // If the club has invited rider 5 and rider 5 then asks to join, the kinds differ, so both sides
  // agree and 5 is admitted. A declined row agrees to nothing.
  const agreed = waiting && !waiting.declined && waiting.kind !== kind;
  // An open club takes a request at once, but its invitation still waits for the rider's answer.
  if (agreed || (kind === 'request' && club.visibility === 'open')) return admit(ask, club, userId).ok;
  // Clearing the old row before adding keeps one row for each rider and club, and drops an earlier
  // refusal.
  forgetRequest(world, club, userId);
  world.clubLife.requests.push({ id: nextId(world), teamId: club.id, userId, kind });
  return false;
}

/**
 * Offers made to the one who goes are dropped too; otherwise a former member could still accept
 * one and become OWNER.
 */
function dismiss({ world }: Ask, club: Club, userId: number) {
  delete club.members[userId];
  remove(world.clubLife.transfers, ({ teamId, to }) => teamId === club.id && to === userId);
}

/** The request of the path, for the side that has to answer it. */
function requestToAnswer(ask: Ask) {
  const waiting = ask.world.clubLife.requests.filter(({ declined }) => !declined);
  const request = rowOf(waiting, ask.params.id);
  // A request is answered by someone who may manage requests in that club, an invitation by the
  // invited rider alone.
  if (request.kind === 'request') return { request, club: clubFor(ask, 'manageRequests', request.teamId) };
  if (request.userId !== ask.me.id) throw new Refusal(403, 'Это приглашение не вам');
  return { request, club: clubOf(ask, request.teamId) };
}

/**
 * OWNER can be neither changed nor handed out this way, and ADMIN only by the owner, so an admin
 * can neither demote another admin nor appoint one. The PATCH route calls this for the present
 * role and again for the new one.
 */
function guardRole({ me }: Ask, club: Club, role: ClubRole) {
  if (role === 'OWNER' || (role === 'ADMIN' && club.members[me.id] !== 'OWNER')) {
    throw new Refusal(403, 'Эту роль вам менять нельзя');
  }
}

/** A member whom the one who asks may act upon. */
function memberBelow(ask: Ask, club: Club, userId: unknown) {
  const role = club.members[Number(userId)];
  if (!role) throw new Refusal(404, 'Участник не найден');
  guardRole(ask, club, role);
  return personOf(ask.world, Number(userId));
}

/** Takes the offer of the path away, for the member to whom it was made. */
function answeredTransfer(ask: Ask) {
  // The search covers open offers made to the asker, and the row is removed before the caller
  // acts, so an offer can be answered once.
  const mine = openTransfers(ask.world).filter(({ to }) => to === ask.me.id);
  const offer = rowOf(mine, ask.params.id);
  remove(ask.world.clubLife.transfers, (row) => row === offer);
  return { offer, club: clubOf(ask, offer.teamId) };
}

export const membership: Family = {
  'GET /teams/my/requests'(ask): TeamInbox {
    const { world, me } = ask;
    const waiting = world.clubLife.requests
      .filter(({ declined }) => !declined)
      .map((row) => ({ ...row, club: clubOf(ask, row.teamId) }));
    return {
      invites: waiting
        .filter(({ kind, userId }) => kind === 'invite' && userId === me.id)
        .map(({ id, teamId, club }) => ({ id, teamId, teamName: club.name, logoUrl: club.logoUrl })),
      requests: waiting
        .filter(({ kind, club }) => kind === 'request' && may(club, me.id, 'manageRequests'))
        .map(({ id, teamId, club, userId }) => {
          const { name, avatarUrl } = personOf(world, userId);
          return { id, teamId, teamName: club.name, userName: name, avatarUrl };
        }),
      transferOffers: openTransfers(world)
        .filter(({ to }) => to === me.id)
        .map(({ id, teamId, from }) => ({
          id,
          teamName: clubOf(ask, teamId).name,
          fromName: personOf(world, from).name,
        })),
    };
  },

  'POST /teams/:id/join'(ask) {
    const club = clubOf(ask);
    // True means a member by now, false that the request waits. A present member skips file(),
    // which could reset their role to MEMBER.
    return { joined: Boolean(club.members[ask.me.id]) || file(ask, club, ask.me.id, 'request') };
  },
  'POST /teams/:id/invite'(ask) {
    const club = clubFor(ask, 'manageRequests');
    const { id } = rowOf(ask.world.accounts, ask.body.userId);
    if (club.members[id]) throw new Refusal(400, 'Уже в составе');
    file(ask, club, id, 'invite');
    return DONE;
  },
  'POST /team-requests/:id/accept'(ask) {
    const { request, club } = requestToAnswer(ask);
    return admit(ask, club, request.userId);
  },
  'POST /team-requests/:id/decline'(ask) {
    // The row is kept with its reason: it leaves the inbox and cannot be answered again, but
    // requestOf still finds it until a new request or invitation replaces it.
    requestToAnswer(ask).request.declined = { reason: ask.body.reason };
    return DONE;
  },

  'POST /teams/:id/leave'(ask) {
    const club = clubFor(ask, 'member');
    if (club.members[ask.me.id] === 'OWNER') throw new Refusal(400, 'Сначала передайте права организатора');
    dismiss(ask, club, ask.me.id);
    return noted(ask, club, 'member_leave');
  },
  'PATCH /teams/:id/members/:userId'(ask) {
    const club = clubFor(ask, 'setRole');
    const { id, name } = memberBelow(ask, club, ask.params.userId);
    const role: ClubRole = ask.body.role;
    // Object.hasOwn keeps out inherited names such as toString, which a plain ROLES[role] lookup
    // would accept.
    if (!Object.hasOwn(ROLES, role)) throw new Refusal(400, 'Неизвестная роль');
    guardRole(ask, club, role);
    club.members[id] = role;
    return noted(ask, club, 'role_set', `${name}: ${ROLES[role].title}`);
  },
  'DELETE /teams/:id/members/:userId'(ask) {
    const club = clubFor(ask, 'kick');
    const { id, name } = memberBelow(ask, club, ask.params.userId);
    dismiss(ask, club, id);
    return noted(ask, club, 'member_kick', name);
  },

  'POST /teams/:id/transfer'(ask) {
    const { world, me } = ask;
    const club = clubFor(ask, 'owner');
    const { id, name } = memberBelow(ask, club, ask.body.userId);
    remove(world.clubLife.transfers, ({ teamId }) => teamId === club.id); // a new offer takes the old one's place
    world.clubLife.transfers.push({
      id: nextId(world),
      teamId: club.id,
      from: me.id,
      to: id,
      createdAt: now(),
    });
    return noted(ask, club, 'transfer_offer', name);
  },
  'POST /team-transfers/:id/accept'(ask) {
    const { offer, club } = answeredTransfer(ask);
    // Both roles change together, which keeps one owner: an offer from 1 to 4 makes 1 ADMIN and 4
    // OWNER.
    Object.assign(club.members, { [offer.from]: 'ADMIN', [offer.to]: 'OWNER' });
    return noted(ask, club, 'transfer_accept');
  },
  'POST /team-transfers/:id/decline': (ask) => noted(ask, answeredTransfer(ask).club, 'transfer_decline'),
};
