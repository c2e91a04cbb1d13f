import { useState } from 'react';

import { createStore, useStore } from '../state/store';

/** One press, one action: while a work runs, a second press does nothing. */
export function pressLock() {
  const busy = createStore(false);
  return {
    busy,
    async run<T>(work: () => Promise<T> | T): Promise<T | undefined> {
      if (busy.get()) return undefined;
      busy.set(true);
      try {
        return await work();
      } finally {
        busy.set(false);
      }
    },
  };
}

/** `const [saving, save] = usePressLock();` … `onPress={() => save(sendForm)}` */
export function usePressLock() {
  const [lock] = useState(pressLock);
  return [useStore(lock.busy), lock.run] as const;
}
