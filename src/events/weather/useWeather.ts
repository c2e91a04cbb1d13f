/*
 * Turns a list of places into their forecasts: a text signature of the points decides when to ask,
 * and one batch request goes out after the wait. Earlier forecasts stay until new ones arrive or
 * the list empties.
 */
import { useEffect, useState } from 'react';

import { whenIdle } from '@/core/load/idle';
import { useLatest } from '@/core/state/useLatest';

import { getForecastBatch, type WeatherByKey, type WeatherPoint } from './weather';

const DEFER_MS = 1800;
const NONE: WeatherByKey = {};

/** The forecasts of a list's places, by their keys. They are asked for when the list has come to rest. */
export function useWeather(
  points: readonly (WeatherPoint | null | undefined)[],
  { defer = true } = {},
): WeatherByKey {
  const [found, setFound] = useState(NONE);
  const latest = useLatest(points);
  // Strings compare by value, so a new array of equal points does not restart the wait.
  const signature = points.flatMap((p) => (p ? [p.key, p.lat, p.lng, p.date].join('|') : [])).join(';');
  if (!signature && found !== NONE) setFound(NONE);

  useEffect(() => {
    if (!signature) return;
    // Aborted on cleanup, so a late answer cannot overwrite a newer list's.
    const run = new AbortController();
    const ask = async () => {
      const days = await getForecastBatch(latest.current, { signal: run.signal });
      if (!run.signal.aborted) setFound(days);
    };
    const callOff = whenIdle(() => void ask(), defer ? DEFER_MS : 0);
    return () => {
      callOff();
      run.abort();
    };
  }, [signature, defer, latest]);

  return found;
}
