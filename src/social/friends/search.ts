import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, listOf } from '@/core/api/record';
import { createStore } from '@/core/state/store';
import { fullPhone, isPhoneLike, typedOstraId } from '@/core/text/phone';

import { withRelation } from './candidates';
import { type Relation, type RiderCandidate, type SearchReply } from './records';

const PAUSE_MS = 300;

export type Query = {
  query: string;
  isPhone: boolean;
  /** In its "+" form, once it is complete. */
  number: string | null;
  /** What the server is asked for, if anything. */
  term: string | null;
};

export function queryOf(text: string): Query {
  const isPhone = isPhoneLike(text);
  const query = isPhone ? text.trim() : typedOstraId(text);
  const number = isPhone ? fullPhone(query) : null;
  return { query, isPhone, number, term: isPhone ? number : query.length >= 2 ? query : null };
}

/** The search among all riders. The last results stay on the screen until those of the newest text have come. */
export function createSearch() {
  const state = createStore({ text: '', results: [] as RiderCandidate[], searching: false });
  let generation = 0;
  let pause: ReturnType<typeof setTimeout> | undefined;

  function stop() {
    generation++;
    clearTimeout(pause);
  }

  async function ask(term: string) {
    const mine = generation;
    const reply = await api.get<SearchReply | null>(apiPath`/users/search?q=${term}`).catch(() => null);
    if (mine === generation)
      state.set((now) => ({ ...now, results: listOf(reply?.users), searching: false }));
  }

  return {
    state,
    stop,
    type(text: string) {
      const { query, term } = queryOf(text);
      if (query === queryOf(state.get().text).query) return state.set((now) => ({ ...now, text }));
      stop();
      state.set(({ results }) => ({ text, results: term ? results : [], searching: Boolean(term) }));
      if (term) pause = setTimeout(() => void ask(term), PAUSE_MS);
    },
    mark: (id: Id, status: Relation) =>
      state.set((now) => ({ ...now, results: withRelation(now.results, id, status) })),
  };
}
