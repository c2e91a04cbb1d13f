import { useEffect, useState } from 'react';

/**
 * The value, once it has stood still for a while. A search asks when the typing pauses:
 * `useApi(query ? apiPath\`/users/search?q=${query}\` : null, { keepPrevious: true })` with `query = useDelayed(text, 300)`.
 */
export function useDelayed<T>(value: T, ms: number): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}
