import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { type Id, listOf, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { newestWins } from '@/core/load/newestWins';
import { createStore } from '@/core/state/store';
import { swallow } from '@/core/swallow';
import { showToast } from '@/ui/sheets';

import { askFriendship, isAddable, relationAfter, withRelation } from './candidates';
import { lastRidden, readOwnEvents } from './ownEvents';
import {
  type BatchReply,
  type CoRiders,
  type Relation,
  type RiderCandidate,
  type SuggestionsReply,
} from './records';

const SUGGESTED = 8;

type Offers = { event: CoRiders['event']; riders: RiderCandidate[]; suggestions: RiderCandidate[] };

async function readCoRiders(eventId: Id | null): Promise<CoRiders | null> {
  const id = eventId ?? lastRidden(await readOwnEvents(), Date.now())?.id;
  return id == null ? null : api.get<CoRiders | null>(apiPath`/events/${id}/co-riders`);
}

/** Whom the rider might want for a friend: those of the last event, and the server's suggestions. */
export function createOffers() {
  const state = createStore<Offers>({ event: null, riders: [], suggestions: [] });
  const change = (part: Partial<Offers>) => state.set((now) => ({ ...now, ...part }));
  const answers = { riders: newestWins(), suggestions: newestWins() };
  const dismissed = new Set<string>();

  function mark(id: Id, status: Relation) {
    const { riders, suggestions } = state.get();
    change({ riders: withRelation(riders, id, status), suggestions: withRelation(suggestions, id, status) });
  }

  async function loadSuggestions() {
    const counts = answers.suggestions.ticket();
    const reply = await api.get<SuggestionsReply | null>('/friends/suggestions').catch(() => null);
    const wanted = listOf(reply?.suggestions).filter(({ id }) => !dismissed.has(String(id)));
    if (counts()) change({ suggestions: wanted.slice(0, SUGGESTED) });
  }

  async function loadRiders(eventId: Id | null) {
    const counts = answers.riders.ticket();
    const reply = await readCoRiders(eventId).catch(() => null);
    if (counts()) change({ event: reply?.event, riders: listOf(reply?.riders) });
  }

  return {
    state,
    /** A block that fails to load is simply not shown. */
    load: (eventId: Id | null) => Promise.all([loadSuggestions(), loadRiders(eventId)]),

    add: async ({ id, ostraId }: RiderCandidate) => mark(id, await askFriendship({ ostraId })),

    async addAll() {
      const asked = state.get().riders.filter(isAddable);
      const ostraIds = asked.flatMap(({ ostraId }) => ostraId || []);
      const reply = await write.post<BatchReply | null>('/friends/request/batch', { ostraIds });
      if (!reply) throw noConnection();
      for (const { id, ostraId } of asked) {
        const sent = listOf(reply.sent).find((entry) => sameId(entry.ostraId, ostraId));
        if (sent) mark(id, relationAfter(sent));
      }
      showToast(`Заявки отправлены: ${reply.sentCount ?? 0}`);
    },

    dismiss({ id }: RiderCandidate) {
      dismissed.add(String(id));
      change({ suggestions: state.get().suggestions.filter((person) => !sameId(person.id, id)) });
      write
        .post(apiPath`/friends/suggestions/${id}/dismiss`, {})
        .catch((error) => swallow(error, 'friends.dismiss'));
    },
  };
}
