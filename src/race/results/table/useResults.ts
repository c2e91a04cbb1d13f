import { useCallback, useEffect, useMemo } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { useLastDefined } from '@/core/load/previous';
import { useApi } from '@/core/load/useApi';

import { type QualificationCheckpoint, type RaceCheckpoint, type RaceRoute } from '../../course/records';
import { type RaceResultRow } from '../records';
import { cpMapOf } from './timeline';

type Course = Sent<{
  globalCps: RaceCheckpoint[];
  routes: RaceRoute[];
  checkpoints: QualificationCheckpoint[];
}>;

type Results = Sent<{ results: RaceResultRow[] }>;

export const raceResults = (eventId: string, day: number) =>
  apiPath`/events/${eventId}/race/results?day=${day}`;
export const readResults = async (path: string) => listOf((await readFresh<Results>(path)).results);

const NONE: RaceResultRow[] = [];

/** The table's rows, and the checkpoints that their marks name. */
export function useResults(eventId: string, isRace: boolean, day: number) {
  const course = useApi<Course>(
    isRace
      ? apiPath`/events/${eventId}/routes?day=${day}`
      : apiPath`/events/${eventId}/qualification/checkpoints`,
    { onFocus: false, keepPrevious: true },
  );
  const path = isRace ? raceResults(eventId, day) : apiPath`/events/${eventId}/qualification/results`;
  const query = useApi<Results>(path, { onFocus: false });
  const readRows = useCallback(() => readResults(path), [path]);
  useEffect(() => {
    if (course.error) console.log('cps', (course.error as Error).message);
  }, [course.error]);

  // The rows of the day before stay while another day loads, but not once it has failed to. Nor does an earlier "none yet".
  const { data, error } = query;
  const last = useLastDefined(data && (Array.isArray(data.results) ? data.results : NONE));
  const rows = data?.results?.length || !error ? last : undefined;

  const cpMap = useMemo(() => {
    const { globalCps, routes, checkpoints } = course.data ?? {};
    return cpMapOf([
      ...listOf(globalCps),
      ...listOf(routes).flatMap((route) => listOf(route.checkpoints)),
      ...listOf(checkpoints).map((one) => ({ ...one, order: one.position })),
    ]);
  }, [course.data]);

  return { query: { ...query, data: rows }, cpMap, readRows };
}
