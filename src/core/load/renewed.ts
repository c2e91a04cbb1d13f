import { useEffect } from 'react';

import { useLatest } from '../state/useLatest';
import { onZoneChange } from '../time/phoneZone';

/** So long, and without ids: the points of a track. No row shows the time of one, and a phone takes seconds to copy them. */
const isTrack = (list: unknown[]) => list.length > 1000 && !(list[0] as { id?: unknown } | null)?.id;

/** The same data in new records: whoever compares records draws them again. */
export function renewed<T>(data: T): T {
  if (Array.isArray(data)) return isTrack(data) ? data : (data.map(renewed) as T);
  if (typeof data !== 'object' || !data || Object.getPrototypeOf(data) !== Object.prototype) return data;
  return Object.fromEntries(Object.entries(data).map(([name, value]) => [name, renewed(value)])) as T;
}

/** In another time zone what is shown says other times, without a new answer. */
export function useRenewal(renew: () => void): void {
  const latest = useLatest(renew);
  useEffect(() => onZoneChange(() => latest.current()), [latest]);
}
