import { useEffect, useMemo, useReducer } from 'react';

import { useLatest } from '../state/useLatest';
import { dayKey } from '../time/civilDay';
import { dayOfKey } from '../time/localDay';
import { onNewTimes } from '../time/phoneTimes';

/** So long, and without ids: the points of a track. No row shows the time of one, and a phone takes seconds to copy them. */
const isTrack = (list: unknown[]) => list.length > 1000 && !(list[0] as { id?: unknown } | null)?.id;

/** The same data in new records: whoever compares records draws them again. */
export function renewed<T>(data: T): T {
  if (Array.isArray(data)) return isTrack(data) ? data : (data.map(renewed) as T);
  if (typeof data !== 'object' || !data || Object.getPrototypeOf(data) !== Object.prototype) return data;
  return Object.fromEntries(Object.entries(data).map(([name, value]) => [name, renewed(value)])) as T;
}

/** On another day and in another time zone what is shown says other times, without a new answer. */
export function useRenewal(renew: () => void): void {
  const latest = useLatest(renew);
  useEffect(() => onNewTimes(() => latest.current()), [latest]);
}

/** For a view that writes times of data which neither `useApi` nor `useLoad` holds. */
export function useFreshTimes(): void {
  const [, drawAgain] = useReducer((times: number) => times + 1, 0);
  useRenewal(drawAgain);
}

/** The midnight of the present day: the same object until the next one has begun. */
export function useToday(): Date {
  useFreshTimes();
  const key = dayKey(new Date());
  return useMemo(() => dayOfKey(key), [key]);
}
