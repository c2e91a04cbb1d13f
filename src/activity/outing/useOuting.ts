import { useCallback, useState } from 'react';

import { useLoad } from '@/core/load/load';

import { type OutingRecord, type OutingRef } from '../records';
import { loadOuting } from './loadOuting';

/** The outing's record, with what the rider has changed in it since it was loaded. */
export function useOuting(outing: OutingRef, day?: string) {
  const { data, error, loading, reload } = useLoad<OutingRecord>(
    JSON.stringify([outing, day]),
    async (show) => show(await loadOuting(outing, day)),
  );
  const [edit, setEdit] = useState<{ of?: OutingRecord; changes?: OutingRecord }>({});
  const change = useCallback(
    (changes: OutingRecord) =>
      setEdit((now) => ({ of: data, changes: { ...(now.of === data && now.changes), ...changes } })),
    [data],
  );
  return {
    record: data && edit.of === data ? { ...data, ...edit.changes } : data,
    loading: loading || (!data && !error),
    errorText: error ? (error as Error).message || 'Не удалось загрузить' : '',
    reload,
    change,
  };
}
