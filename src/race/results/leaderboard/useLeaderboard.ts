import { useEffect, useRef } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { usePolling } from '@/core/load/polling';
import { useApi } from '@/core/load/useApi';
import { sortClasses } from '@/events/classes';

import { type LeaderboardClass } from '../records';

export const LEADERBOARD_POLL_MS = 10_000;
const FRESH_MS = 2000;

/** The classes of a day in their order; null while nothing is known of it. A failed poll is silent. */
export function useLeaderboard(eventId: string, day: number, live: boolean, asOf?: unknown) {
  const path = apiPath`/events/${eventId}/race/leaderboard?day=${day}`;
  const { data, error, loading, reload, poll } = useApi<{ classes?: LeaderboardClass[] }>(path, {
    onFocus: false,
    asOf: live ? null : asOf, // the poll is enough
  });

  // The poll begins with a load of its own, which the day's first one has made needless.
  const loadBegan = useRef(0);
  useEffect(() => {
    loadBegan.current = Date.now();
  }, [path]);
  usePolling(live ? path : null, LEADERBOARD_POLL_MS, () => {
    if (Math.abs(Date.now() - loadBegan.current) <= FRESH_MS) return;
    loadBegan.current = Date.now();
    return poll();
  });

  const classes = data ? sortClasses(listOf(data.classes), 'class_name') : null;
  // An earlier "nothing yet" may have long been untrue.
  return { classes, hasFailed: !classes?.length && Boolean(error), loading, reload };
}
