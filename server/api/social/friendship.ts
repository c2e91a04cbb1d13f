/*
 * Keeps the friendships, requests and blocks between riders. A pair shares one row, sent from one
 * side to the other, which starts as PENDING and turns ACCEPTED; the helpers read it from the
 * asker's side. Declining, unfriending and blocking remove that row, while blocks live in a list
 * of their own.
 */
import { type FriendshipStatus } from '@/passport/records';
import {
  type BatchReply,
  type BlockedReply,
  type FriendRequest,
  type OutgoingReply,
  type Relation,
  type RequestsReply,
} from '@/social/friends/records';
import { personOf } from '@server/world/accounts';
import { clubsOf } from '@server/world/clubs';
import { areFriends, type Block, type Friendship, friendsOf, isBlocked } from '@server/world/friends';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { namedRider } from '../people/records';

const mine = ({ world, me }: Ask): Friendship[] =>
  world.friendships.filter(({ from, to }) => from === me.id || to === me.id);

/**
 * Compares the end of the row that is not the asker: for a row from 3 to 7, rider 3 finds it by 7
 * and rider 7 by 3.
 */
const sharedWith = (ask: Ask, userId: number) =>
  mine(ask).find(({ from, to }) => (from === ask.me.id ? to : from) === userId);

const waiting = (ask: Ask, side: 'from' | 'to') =>
  mine(ask).filter((row) => row.status === 'PENDING' && row[side] === ask.me.id);

const ownBlocks = ({ world, me }: Ask) => world.blocks.filter(({ from }) => from === me.id);

/** The app lifts a block as it ends a friendship, so a block has an id of that kind. */
const blockId = ({ to }: Block) => `block-${to}`;

export function relationTo(ask: Ask, userId: number): Relation {
  const shared = sharedWith(ask, userId);
  if (!shared) return 'none';
  if (shared.status === 'ACCEPTED') return 'friend';
  return shared.from === ask.me.id ? 'outgoing' : 'incoming';
}

const requestOf = ({ world }: Ask, id: number, userId: number): FriendRequest => ({
  ...personOf(world, userId),
  id,
  user_id: userId,
  team: clubsOf(world, userId)[0]?.name,
});

/**
 * Sends a request or settles one already there. With no row yet, a PENDING one is added. A row
 * sent by the other side becomes ACCEPTED. The asker's own earlier row comes back with its status
 * unchanged, so asking twice adds nothing.
 */
function request(ask: Ask, to: number): Friendship['status'] {
  const { world, me } = ask;
  if (to === me.id) throw new Refusal(400, 'Нельзя добавить в друзья себя');
  if (isBlocked(world, me.id, to)) throw new Refusal(403, 'Этому райдеру нельзя отправить заявку');
  const shared = sharedWith(ask, to);
  if (shared?.to === me.id) shared.status = 'ACCEPTED'; // the other had asked already
  // The 0 covers an empty list, where Math.max() alone gives -Infinity. Ids 4 and 9 give 10.
  const id = Math.max(0, ...world.friendships.map((row) => row.id)) + 1;
  if (!shared) world.friendships.push({ id, from: me.id, to, status: 'PENDING' });
  return shared?.status ?? 'PENDING';
}

function end({ world }: Ask, ended: Friendship | undefined) {
  remove(world.friendships, (row) => row === ended);
  return { ok: true };
}

export const friendship: Family = {
  'GET /friends/status/:id'(ask): FriendshipStatus {
    const shared = sharedWith(ask, Number(ask.params.id));
    if (!shared) return { status: 'NONE' };
    const side = shared.from === ask.me.id ? 'OUTGOING' : 'INCOMING';
    return { status: shared.status === 'PENDING' ? side : shared.status, friendshipId: shared.id };
  },
  'GET /users/:id/mutual-friends'({ world, me, params }) {
    const mutual = friendsOf(world, Number(params.id)).filter(({ userId }) =>
      areFriends(world, me.id, userId),
    );
    return { count: mutual.length, mutual: mutual.map(({ userId }) => personOf(world, userId)) };
  },
  'GET /friends/requests'(ask): RequestsReply {
    const requests = waiting(ask, 'to').map((row) => requestOf(ask, row.id, row.from));
    return { requests, count: requests.length };
  },
  'GET /friends/outgoing': (ask): OutgoingReply => ({
    outgoing: waiting(ask, 'from').map((row) => requestOf(ask, row.id, row.to)),
  }),
  'GET /friends/blocked': (ask): BlockedReply => ({
    blocked: ownBlocks(ask).map((block) => ({
      ...personOf(ask.world, block.to),
      friendship_id: blockId(block),
    })),
  }),
  'POST /friends/request': (ask) => ({ status: request(ask, namedRider(ask).id) }),
  'POST /friends/request/batch'(ask): BatchReply {
    // Blocked riders are left out beforehand, because request() throws for them and would stop the
    // batch midway.
    const sent = ask.world.accounts
      .filter(
        ({ id, ostraId }) => ask.body.ostraIds?.includes(ostraId) && !isBlocked(ask.world, ask.me.id, id),
      )
      .map(({ id, ostraId }) => ({ ostraId, status: request(ask, id) }));
    return { sent, sentCount: sent.length };
  },
  'POST /friends/:id/accept'(ask) {
    // The search covers only rows addressed to the asker, so a sender cannot accept their own
    // request.
    rowOf(waiting(ask, 'to'), ask.params.id, 'Заявка не найдена').status = 'ACCEPTED';
    return { ok: true };
  },
  'POST /friends/:id/decline': (ask) =>
    end(ask, rowOf(waiting(ask, 'to'), ask.params.id, 'Заявка не найдена')),
  'POST /friends/:id/block'(ask) {
    // A second block adds no row. Whatever the pair shared, a friendship or a pending request in
    // either direction, is removed; with nothing shared, end() gets undefined and matches no row.
    const { id: to } = rowOf(ask.world.accounts, ask.params.id);
    if (!ownBlocks(ask).some((block) => block.to === to)) ask.world.blocks.push({ from: ask.me.id, to });
    return end(ask, sharedWith(ask, to));
  },
  'DELETE /friends/:id'(ask) {
    // An id such as block-7 lifts the asker's block on rider 7. Any other id is looked up among
    // the asker's own friendship rows, so a friendship between two others is out of reach.
    const lifted = ownBlocks(ask).find((block) => blockId(block) === ask.params.id);
    remove(ask.world.blocks, (block) => block === lifted);
    return lifted ? { ok: true } : end(ask, rowOf(mine(ask), ask.params.id));
  },
};
