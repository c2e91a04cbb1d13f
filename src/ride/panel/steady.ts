import { useEffect, useState } from 'react';

type Acts = Record<string, (...args: never[]) => void>;

function createSteady<T extends Acts>(acts: T) {
  let latest = acts;
  const names: (keyof T)[] = Object.keys(acts);
  const steady = names.map((name) => [name, (...args: never[]) => latest[name]!(...args)]);
  return {
    steady: Object.fromEntries(steady) as T,
    renew(next: T) {
      latest = next;
    },
  };
}

/**
 * The same functions for as long as the view lives, whatever its parent passes. The figures change every second: what
 * gets only these does not have to be drawn again with them.
 */
export function useSteady<T extends Acts>(acts: T): T {
  const [own] = useState(() => createSteady(acts));
  useEffect(() => own.renew(acts));
  return own.steady;
}
