import { useMemo } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { newestWins } from '@/core/load/newestWins';
import { createStore, useStore } from '@/core/state/store';
import { type EventStaffTeam } from '@/events/records/people';

/** Stands for a team that could not be read, which is not a team of nobody. */
export const UNREAD_TEAM: EventStaffTeam = { admins: [], canManage: false };

function staffReader(eventId: string) {
  const team = createStore<EventStaffTeam | undefined>(undefined);
  const answers = newestWins();
  async function load(): Promise<void> {
    const counts = answers.ticket();
    try {
      const reply = await readFresh<EventStaffTeam>(apiPath`/events/${eventId}/admins`);
      if (counts()) team.set(reply);
    } catch {
      team.set((now) => now ?? UNREAD_TEAM);
    }
  }
  return { team, load };
}

/** `const [team, loadTeam] = useStaffTeam(id)`. The console calls the load with its own; it is stable and never rejects. */
export function useStaffTeam(eventId: string) {
  const { team, load } = useMemo(() => staffReader(eventId), [eventId]);
  return [useStore(team), load] as const;
}
