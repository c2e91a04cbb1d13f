import { useMemo, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { newestWins } from '@/core/load/newestWins';
import { createStore, useStore } from '@/core/state/store';
import { type EventStaffTeam } from '@/events/records/people';

import { type AddRequest } from './AddStaffSheet';

type State = { data?: EventStaffTeam; /** Only while there is no team to show. */ error?: unknown };

function staffReader(eventId: string) {
  const state = createStore<State>({});
  const answers = newestWins();
  async function reload(): Promise<void> {
    const counts = answers.ticket();
    try {
      const data = await readFresh<EventStaffTeam>(apiPath`/events/${eventId}/admins`);
      if (counts()) state.set({ data });
    } catch (error) {
      state.set((now) => (now.data ? now : { error }));
    }
  }
  return { state, reload };
}

/**
 * Who runs the event, and whom `Team`'s sheet adds now. The console calls `reload` with its own loads: it is stable and
 * never rejects.
 */
export function useStaffTeam(eventId: string) {
  const { state, reload } = useMemo(() => staffReader(eventId), [eventId]);
  const [adding, add] = useState<AddRequest | null>(null);
  return { ...useStore(state), reload, adding, add };
}

export type StaffTeam = ReturnType<typeof useStaffTeam>;
