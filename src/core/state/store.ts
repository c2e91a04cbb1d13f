import { useSyncExternalStore } from 'react';

import { holdsSame } from './same';

export type Store<T> = {
  get(): T;
  set(next: T | ((now: T) => T)): void;
  /** Returns the function that ends it. */
  subscribe(listener: () => void): () => void;
};

/** One value shared by a module and the views that show it. Setting it to the same, or to a record of the same, tells nobody. */
export function createStore<T>(initial: T): Store<T> {
  let value = initial;
  const listeners = new Set<() => void>();
  return {
    get: () => value,
    set(next) {
      const made = typeof next === 'function' ? (next as (now: T) => T)(value) : next;
      if (holdsSame(value, made)) return;
      value = made;
      for (const listener of [...listeners]) listener();
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

export const useStore = <T>(store: Store<T>): T =>
  useSyncExternalStore(store.subscribe, store.get, store.get);
