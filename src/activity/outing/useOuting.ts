import { useLoad } from '@/core/load/load';

import { type OutingRecord, type OutingRef } from '../records';
import { loadOuting } from './loadOuting';

/** The outing's record, with what the rider has changed in it since it was loaded. */
export function useOuting(outing: OutingRef, day?: string) {
  const { data, error, loading, reload, setData } = useLoad<OutingRecord>(
    JSON.stringify([outing, day]),
    async (show) => show(await loadOuting(outing, day)),
  );
  return {
    record: data,
    loading: loading || (!data && !error),
    errorText: error ? (error as Error).message || 'Не удалось загрузить' : '',
    reload,
    change: (changes: OutingRecord) => setData((now) => ({ ...now, ...changes })),
  };
}
