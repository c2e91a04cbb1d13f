import { type FriendshipStatus } from '@/passport/records';
import { personOf } from '@server/world/accounts';
import { areFriends, type Friendship, friendsOf, isBlocked } from '@server/world/friends';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { namedRider } from '../people/records';

const mine = ({ world, me }: Ask): Friendship[] =>
  world.friendships.filter(({ from, to }) => from === me.id || to === me.id);

const sharedWith = (ask: Ask, userId: number) =>
  mine(ask).find(({ from, to }) => (from === ask.me.id ? to : from) === userId);

export const friendship: Family = {
  'GET /friends/status/:id'(ask): FriendshipStatus {
    const shared = sharedWith(ask, Number(ask.params.id));
    if (!shared) return { status: 'NONE' };
    const waiting = shared.from === ask.me.id ? 'OUTGOING' : 'INCOMING';
    return { status: shared.status === 'PENDING' ? waiting : shared.status, friendshipId: shared.id };
  },
  'GET /users/:id/mutual-friends'({ world, me, params }) {
    const mutual = friendsOf(world, Number(params.id)).filter(({ userId }) =>
      areFriends(world, me.id, userId),
    );
    return { count: mutual.length, mutual: mutual.map(({ userId }) => personOf(world, userId)) };
  },
  'POST /friends/request'(ask) {
    const { world, me } = ask;
    const { id: to } = namedRider(ask);
    if (to === me.id) throw new Refusal(400, 'Нельзя добавить в друзья себя');
    if (isBlocked(world, me.id, to)) throw new Refusal(403, 'Этому райдеру нельзя отправить заявку');
    const shared = sharedWith(ask, to);
    if (shared?.to === me.id) shared.status = 'ACCEPTED'; // the other had asked already
    const id = Math.max(0, ...world.friendships.map((row) => row.id)) + 1;
    if (!shared) world.friendships.push({ id, from: me.id, to, status: 'PENDING' });
    return { status: shared?.status ?? 'PENDING' };
  },
  'POST /friends/:id/accept'(ask) {
    const asked = mine(ask).filter(({ to }) => to === ask.me.id);
    rowOf(asked, ask.params.id, 'Заявка не найдена').status = 'ACCEPTED';
    return { ok: true };
  },
  'DELETE /friends/:id'(ask) {
    const ended = rowOf(mine(ask), ask.params.id);
    remove(ask.world.friendships, (row) => row === ended);
    return { ok: true };
  },
};
