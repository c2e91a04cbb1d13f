import { poll } from '@/core/load/polling';

import { checkClock, isClockSure } from '../queue/clock';
import { flushQueue, loadCheckpoint, loadLines, loadLog } from './loads';
import { type Scanner } from './state';

/** What a scanner does by itself while it is in front, and how often. Returns the function that ends it. */
export function keepUp(scanner: Scanner): () => void {
  const ends = [
    poll(checkClock, () => (isClockSure() ? 60_000 : 10_000)),
    // A start line that is not known as one takes its starts for passes.
    poll(
      () => scanner.state.get().isConfirmed || loadCheckpoint(scanner),
      () => 10_000,
    ),
    poll(
      () => flushQueue(scanner),
      () => 10_000,
    ),
    poll(
      () => loadLog(scanner),
      () => 15_000,
    ),
    // The organiser may replace the start list until the last line has gone.
    poll(
      () => loadLines(scanner),
      () => 30_000,
    ),
    poll(
      () => scanner.riders.reload(),
      () => 60_000,
    ),
  ];
  return () => ends.forEach((end) => end());
}
