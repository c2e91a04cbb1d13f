import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { poll } from '@/core/load/polling';

import { pickTiming, type RaceResult, type RaceTiming } from './timer';

const EVERY_MS = 60_000;

/**
 * The organiser's times of this rider. A look at a dark phone does not lose them: in the forest nobody would send them
 * again.
 */
export function useRaceTiming(raceId: string | null, live: boolean): RaceTiming | null {
  const [known, setKnown] = useState<{ raceId: string; timing: RaceTiming | null } | null>(null);
  useEffect(() => {
    if (!raceId || !live) return;
    return poll(
      async (wanted) => {
        const path = apiPath`/events/${raceId}/race/my-timing`;
        const { results } = await api.get<{ results?: RaceResult[] }>(path);
        if (wanted()) setKnown({ raceId, timing: pickTiming(results, Date.now()) });
      },
      () => EVERY_MS,
    );
  }, [raceId, live]);
  return known?.raceId === raceId ? known.timing : null;
}
