import { useEffect } from 'react';

import { useLoad } from './load';

/**
 * A `useLoad` that is repeated until its view is gone. Unlike `usePolling` it goes on while another screen lies above,
 * and while an earlier request still hangs.
 */
export function useSteadyLoad<T>(
  key: string,
  everyMs: number,
  load: (show: (data: T) => void) => Promise<unknown>,
) {
  const query = useLoad(key, load);
  const { reload } = query;
  useEffect(() => {
    const timer = setInterval(reload, everyMs);
    return () => clearInterval(timer);
  }, [reload, everyMs]);
  return query;
}
