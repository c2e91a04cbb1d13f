import { useCallback, useEffect, useState } from 'react';

import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { newReading } from '@/core/load/again';
import { newestWins } from '@/core/load/newestWins';
import { useReadAgain } from '@/core/load/screenFocus';
import { createStore, useStore } from '@/core/state/store';
import { type Penalty } from '@/race/course/records';
import { type RaceResultRow } from '@/race/results/records';

import { readPenalties } from './penalties';
import { qualificationPath } from './setup';

export const readResults = (eventId: string): Promise<RaceResultRow[]> =>
  readFresh<Sent<{ results: RaceResultRow[] }>>(`${qualificationPath(eventId)}/results`).then(({ results }) =>
    listOf(results),
  );

const newLists = () => ({
  answers: newestWins(),
  reading: newReading(),
  state: createStore({
    penalties: [] as Penalty[],
    results: [] as RaceResultRow[],
    /** What was typed on the cards and is not saved yet, by `missKey`. */
    typed: {} as Record<string, string>,
    loads: 0,
    /** Until a load has succeeded, empty lists say nothing. */
    isRead: false,
    error: null as unknown,
  }),
});

/** The penalties of a qualification, and the results that they belong to. `load` rejects. */
export function usePenalties(eventId: string) {
  const [{ answers, reading, state }] = useState(newLists);

  const read = useCallback(
    () =>
      reading.follow(async () => {
        const counts = answers.ticket();
        const penalties = await readPenalties(eventId);
        if (counts()) state.set((now) => ({ ...now, penalties }));
        const results = await readResults(eventId);
        if (counts()) state.set((now) => ({ ...now, results, isRead: true, error: null }));
      }),
    [eventId, answers, reading, state],
  );
  const load = useCallback(async () => {
    state.set((now) => ({ ...now, loads: now.loads + 1 }));
    try {
      await read();
    } catch (error) {
      state.set((now) => ({ ...now, error }));
      throw error;
    } finally {
      state.set((now) => ({ ...now, loads: now.loads - 1 }));
    }
  }, [read, state]);
  const loadQuietly = useCallback(() => load().catch(() => {}), [load]);
  useEffect(() => void loadQuietly(), [loadQuietly]);
  useReadAgain(reading, () => read().catch(() => {}));

  const { loads, ...lists } = useStore(state);
  const type = (key: string, text: string) =>
    state.set((now) => ({ ...now, typed: { ...now.typed, [key]: text } }));
  /** What was saved shows as the server has it, unless it was typed over meanwhile. */
  const forget = (saved: Record<string, string>) =>
    state.set((now) => ({
      ...now,
      typed: Object.fromEntries(Object.entries(now.typed).filter(([key, text]) => saved[key] !== text)),
    }));
  return { ...lists, loading: loads > 0, load, loadQuietly, type, forget };
}
