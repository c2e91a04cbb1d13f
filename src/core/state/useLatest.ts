import { type RefObject, useLayoutEffect, useRef } from 'react';

/** What the newest drawing holds, for callbacks that keep their identity or run after a wait. */
export function useLatest<T>(value: T): Readonly<RefObject<T>> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
