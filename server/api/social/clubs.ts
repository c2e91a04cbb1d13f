/*
 * Lists clubs, shows one in full, and lets its managers create, edit and delete it. Both lists are
 * built from catalogueRow, while teamRecord makes the full page with roles, rights and pending
 * matters as the caller sees them. Creating and editing share profileOf, which decides what a
 * request may set. Those writes and a new logo are noted in the journal, which is read back latest
 * first; deletion takes the journal away with everything else of the club.
 */
import { matches } from '@/core/text/names';
import { type CommunitySummary, type TeamsReply } from '@/people/records';
import { type CatalogueReply } from '@/social/catalogue/catalogue';
import { type TeamRecord } from '@/social/records';
import { personOf } from '@server/world/accounts';
import { type Club, memberIds } from '@server/world/clubs';
import { areFriends } from '@server/world/friends';
import { mediaUrl } from '@server/world/media';
import { at } from '@server/world/time';

import { type Ask, type Family, keepUpload, Refusal, remove } from '../ask';
import { ratingOf } from '../passport/rating';
import { communityOf, regionGroupOf } from '../people/records';
import { clubFor, clubOf, DONE, nextId, noted, ofClub, permsOf, ROLES } from './clubAccess';
import { openTransfers, requestOf } from './membership';

const friendsIn = ({ world, me }: Ask, club: Club) =>
  memberIds(club).filter((id) => areFriends(world, me.id, id));

function catalogueRow(ask: Ask, club: Club): CommunitySummary {
  const { world, me } = ask;
  const friends = friendsIn(ask, club);
  const waiting = requestOf(world, club, me.id);
  // The status from a waiting request is spread after communityOf, so it replaces the one given
  // there. A declined request adds nothing. Activity counts the club's posts of the last 30 days.
  return {
    ...communityOf(world, me.id, club),
    ...(waiting && !waiting.declined && { myStatus: waiting.kind === 'invite' ? 'invited' : 'requested' }),
    friends: { count: friends.length, sample: friends.slice(0, 3).map((id) => personOf(world, id)) },
    activity30: ofClub(world.clubLife.posts, club).filter(({ createdAt }) => createdAt > at(-30)).length,
  };
}

function teamRecord(ask: Ask, club: Club): TeamRecord {
  const { world, me } = ask;
  // The raw member map, barriers, hasRental and rideIds are taken out so that the spread below
  // does not send them. Members return further down as a list with names and titles.
  const { members, barriers, hasRental, rideIds, ...fields } = club;
  const myRole = members[me.id];
  // Only a request made by the user appears as myRequest; an invitation gives null there. When
  // declined, the details of the refusal are spread in beside the status.
  const request = requestOf(world, club, me.id);
  // A pending transfer is looked up for members only, so anyone else gets undefined.
  const [transfer] = myRole ? ofClub(openTransfers(world), club) : [];
  // The key order of ROLES is the order of the list: OWNER is 0, ADMIN 1 and MEMBER 5. Moving a
  // role there moves its holders on the page.
  const rank = (id: number) => Object.keys(ROLES).indexOf(members[id]!);
  return {
    ...fields,
    myRole,
    myRoleTitle: myRole && ROLES[myRole].title,
    perms: permsOf(club, me.id),
    memberCount: memberIds(club).length,
    friendsIn: friendsIn(ask, club).length,
    members: memberIds(club)
      .sort((a, b) => rank(a) - rank(b))
      .map((userId) => {
        const { name, avatarUrl } = personOf(world, userId);
        const role = members[userId]!;
        return {
          userId,
          name,
          avatarUrl,
          role,
          roleTitle: ROLES[role].title,
          rating: ratingOf(world, userId),
        };
      }),
    myRequest:
      request?.kind === 'request'
        ? { status: request.declined ? 'declined' : 'pending', ...request.declined }
        : null,
    pendingTransfer: transfer && {
      id: transfer.id,
      mine: transfer.to === me.id,
      toName: personOf(world, transfer.to).name,
    },
  };
}

/** Those fields of a club's profile that the request names. */
function profileOf({ body }: Ask): Partial<Club> {
  // Only an empty name is refused. A missing one passes, which lets an edit leave the name out.
  if (body.name === '') throw new Refusal(400, 'Укажите название');
  // This list is what keeps a request from setting fields such as id or members, since the result
  // is copied straight onto the club.
  const fields = ['name', 'city', 'region', 'description', 'label', 'visibility'];
  return Object.fromEntries(Object.entries(body).filter(([field]) => fields.includes(field)));
}

export const clubs: Family = {
  'GET /teams': (ask): CatalogueReply => ({
    teams: ask.world.clubs
      .filter(({ name, city, region }) => matches(ask.query.get('q') ?? '', name, city, region))
      .map((club) => catalogueRow(ask, club)),
    myRegionGroup: regionGroupOf(ask.me.city),
  }),
  'GET /teams/friends': (ask): TeamsReply => ({
    teams: ask.world.clubs
      .map((club) => catalogueRow(ask, club))
      .filter(({ mine, friends }) => !mine && friends?.count),
  }),
  'GET /teams/:id': (ask) => teamRecord(ask, clubOf(ask)),

  'POST /teams'(ask) {
    const { world, me, body } = ask;
    // The values here are defaults: profileOf is spread last, so whatever the request names wins.
    // The creator becomes the owner, which clubFor needs to let them manage the club afterwards.
    const club: Club = {
      id: nextId(world),
      name: '',
      label: body.template === 'base' ? 'клуб' : 'команда',
      city: '',
      logoUrl: null,
      visibility: 'request',
      members: { [me.id]: 'OWNER' },
      ...(body.template === 'crew' && { features: { merch: false, standings: false, analytics: false } }),
      ...profileOf(ask),
    };
    world.clubs.push(club);
    noted(ask, club, 'team_create');
    return { id: club.id, integrationRequested: body.template === 'base' };
  },
  'PATCH /teams/:id'(ask) {
    const club = clubFor(ask, 'editTeam');
    // Features are merged one by one, so switching one leaves the rest as they were. profileOf
    // runs before anything is assigned, so a refused name changes nothing.
    Object.assign(club, profileOf(ask), { features: { ...club.features, ...ask.body.features } });
    return noted(ask, club, 'team_edit');
  },
  async 'POST /teams/:id/logo'(ask) {
    const club = clubFor(ask, 'editTeam');
    // The right is checked before the upload is kept, so a caller without it leaves no file
    // behind.
    club.logoUrl = mediaUrl((await keepUpload(ask, 'logo')).path);
    noted(ask, club, 'logo_set');
    return { logoUrl: club.logoUrl };
  },
  'DELETE /teams/:id'(ask) {
    const club = clubFor(ask, 'owner');
    const { clubLife, chats } = ask.world;
    remove(ask.world.clubs, (one) => one === club);
    // Chats are tied to a club by subjectId, and the kind is checked too because other kinds of
    // chat may carry the same id.
    remove(chats.rows, ({ kind, subjectId }) => kind === 'team' && subjectId === club.id);
    const { requests, transfers, audit, posts, merch, orders } = clubLife;
    // Each of these lists holds rows of many clubs under teamId, so they are cleared row by row. A
    // new list with a teamId has to be added here, or its rows outlive the club.
    for (const rows of [requests, transfers, audit, posts, merch, orders]) {
      remove<{ teamId: string }>(rows, ({ teamId }) => teamId === club.id);
    }
    // The answer is given without noted, which would put a fresh row into the journal just
    // cleared.
    return DONE;
  },

  'GET /teams/:id/audit': (ask) => ({
    log: ofClub(ask.world.clubLife.audit, clubFor(ask, 'viewAudit'))
      .reverse()
      .map(({ actorId, ...entry }) => ({
        ...entry,
        actor: actorId ? personOf(ask.world, actorId).name : '',
      })),
  }),
};
