import { poll } from '@/core/load/polling';

import { flushQueue, loadCheckpoint, loadLog } from './loads';
import { type Scanner } from './state';
import { syncClock } from '../queue/queue';

/** What a scanner does by itself while it is in front, and how often. Returns the function that ends it. */
export function keepUp(scanner: Scanner): () => void {
  const rounds: [everyMs: number, work: () => Promise<unknown>][] = [
    // A start line that is not known as one takes its starts for passes, and a clock that is not set gives a wrong time.
    [
      10_000,
      async () => scanner.state.get().isConfirmed || Promise.all([loadCheckpoint(scanner), syncClock()]),
    ],
    [10_000, () => flushQueue(scanner)],
    [15_000, () => loadLog(scanner)],
    [60_000, () => scanner.riders.reload()],
  ];
  const ends = rounds.map(([everyMs, work]) => poll(work, () => everyMs));
  return () => ends.forEach((end) => end());
}
