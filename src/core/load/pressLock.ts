import { useState } from 'react';

import { createStore, useStore } from '../state/store';

const newTries = new Set<() => void>();

/** Told when an action begins: what was said of an earlier failure may no longer hold. Returns the function that ends it. */
export function onNewTry(listener: () => void): () => void {
  newTries.add(listener);
  return () => void newTries.delete(listener);
}
export const tellNewTry = (): void => newTries.forEach((listener) => listener());

/** One press, one action: while a work runs, a second press does nothing. */
export function pressLock() {
  const busy = createStore(false);
  return {
    busy,
    async run<T>(work: () => Promise<T> | T): Promise<T | undefined> {
      if (busy.get()) return undefined;
      busy.set(true);
      tellNewTry();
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
