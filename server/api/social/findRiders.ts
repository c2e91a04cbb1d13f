/*
 * Finds other riders for the one who asks: by search text, by hashed phone contacts, as
 * suggestions, or among those who took part in the same event. Each search starts from the
 * accounts left after taking out the asker and blocked riders, narrows them by its own test, and
 * turns the rest into candidates with relation, mutual friends and shared club. A dismissed
 * suggestion is written to the world, and the suggestions route reads that list back.
 */
import { createHash } from 'node:crypto';

import { matches } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import {
  type CoRiders,
  type DiscoveryReply,
  type RiderCandidate,
  type SearchReply,
  type SuggestionsReply,
} from '@/social/friends/records';
import { type Account, personOf } from '@server/world/accounts';
import { clubsOf } from '@server/world/clubs';
import { areFriends, friendsOf, isBlocked } from '@server/world/friends';

import { type Ask, type Family, Refusal } from '../ask';
import { eventOf } from '../events/records';
import { takesPart } from '../people/records';
import { relationTo } from './friendship';

/** As agreed with the app. Its settings are not imported: they must not load before this server has an address. */
const CONTACT_HASH_PREFIX = 'ostra_contacts_v1_';

const others = ({ world, me }: Ask) =>
  world.accounts.filter(({ id }) => id !== me.id && !isBlocked(world, me.id, id));

function candidateOf(ask: Ask, { id, ostraId }: Account): RiderCandidate & { mutualCount: number } {
  const { world, me } = ask;
  return {
    ...personOf(world, id),
    ostraId,
    status: relationTo(ask, id),
    mutualCount: friendsOf(world, id).filter(({ userId }) => areFriends(world, me.id, userId)).length,
    sharedClub: clubsOf(world, id).find(({ members }) => members[me.id])?.name,
  };
}

/**
 * Mutual friends win over the club. With neither, the result is undefined and the suggestions
 * route drops that rider for want of a reason.
 */
const reasonFor = ({ mutualCount: n, sharedClub }: ReturnType<typeof candidateOf>) =>
  n > 0 ? `${n} ${plural(n, 'общий друг', 'общих друга', 'общих друзей')}` : sharedClub;

export const findRiders: Family = {
  'GET /users/search'(ask): SearchReply {
    const query = ask.query.get('q') ?? '';
    const isFound = ({ phone, name, bike, ostraId }: Account) =>
      phone === query || query.split(/\s+/).every((word) => matches(word, name, bike, ostraId));
    // The cut to 20 comes before candidateOf, so friends and clubs are looked up for 20 accounts
    // at most. They are the first in account order, not the closest matches.
    return {
      users: others(ask)
        .filter(isFound)
        .slice(0, 20)
        .map((rider) => candidateOf(ask, rider)),
    };
  },
  'POST /friends/discover': (ask): DiscoveryReply => ({
    contacts: others(ask).flatMap((rider) => {
      // The app has to hash the same prefix and phone text into the same hex form; a change on one
      // side alone finds nobody.
      const hash = createHash('sha256')
        .update(CONTACT_HASH_PREFIX + rider.phone)
        .digest('hex');
      return ask.body.hashes?.includes(hash) ? { ...candidateOf(ask, rider), hash } : [];
    }),
  }),
  'GET /friends/suggestions': (ask): SuggestionsReply => ({
    suggestions: others(ask)
      .filter(({ id }) => !ask.world.dismissedRiders.some(({ from, to }) => from === ask.me.id && to === id))
      .map((rider) => candidateOf(ask, rider))
      .sort((a, b) => b.mutualCount - a.mutualCount)
      .map((person) => ({ ...person, reasonText: reasonFor(person) }))
      .filter(({ status, reasonText }) => status !== 'friend' && reasonText),
  }),
  'POST /friends/suggestions/:id/dismiss'({ world, me, params }) {
    // Number() matters, as the suggestions filter compares with === against account ids. A
    // repeated dismissal adds an equal row, which changes nothing for that filter.
    world.dismissedRiders.push({ from: me.id, to: Number(params.id) });
    return { ok: true };
  },
  'GET /events/:id/co-riders'(ask): CoRiders {
    const event = eventOf(ask);
    if (!takesPart(ask.world, event, ask.me.id)) throw new Refusal(403, 'Вы не участвовали в этом событии');
    return {
      event: { title: event.title, startDate: event.startDate },
      riders: others(ask)
        .filter(({ id }) => takesPart(ask.world, event, id))
        .map((rider) => candidateOf(ask, rider)),
    };
  },
};
