import { useEffect } from 'react';
import { AppState } from 'react-native';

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
  const { poll } = query;
  useEffect(() => {
    const timer = setInterval(poll, everyMs);
    // In the background a phone's timers stand still.
    const returns = AppState.addEventListener('change', (state) => {
      if (state === 'active') void poll();
    });
    return () => {
      clearInterval(timer);
      returns.remove();
    };
  }, [poll, everyMs]);
  return query;
}
