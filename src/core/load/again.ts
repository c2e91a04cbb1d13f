import { isOnline, onNetworkChange } from '@/platform/network/network';

import { outdateCache } from '../api/client';

const readers = new Set<() => void>();
let rounds = 0;
let stopWaiting: (() => void) | undefined;

/** How often whatever is shown has come into doubt: what was read in an earlier round may be old. */
export const readingRound = (): number => rounds;

/** Told when nobody knows any more whether what is shown still holds. Returns the function that ends it. */
export function onReadAgain(read: () => void): () => void {
  readers.add(read);
  return () => void readers.delete(read);
}

function tell(): void {
  rounds++;
  outdateCache('');
  for (const read of [...readers]) read();
}

/** After a write that may have arrived: whatever is shown is read again, and once more when a lost network returns. */
export function readAgain(): void {
  tell();
  void isOnline().then(
    (online) => {
      if (online) return;
      stopWaiting ??= onNetworkChange((isBack) => {
        if (!isBack) return;
        stopWaiting?.();
        stopWaiting = undefined;
        tell();
      });
    },
    () => {}, // a phone that does not know its network: the next return to the screen reads again
  );
}
