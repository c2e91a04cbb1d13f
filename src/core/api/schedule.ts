const STARTING_MS = 12_000;
const QUICK_FAILURE_MS = 2000;

/** The waits between the attempts at a request that gets no answer. Only what changes nothing may be asked again. */
export function waitsFor(method: string, path: string, sinceStartMs: number): number[] {
  if (method === 'GET') return sinceStartMs < STARTING_MS ? [500, 1000, 1500, 2500] : [400, 800];
  return path === '/auth/call/start' ? [400] : [];
}

/** The wait before the next attempt, or null when it was the last. Beyond the third one only quick failures go on. */
export function nextWait(waits: number[], attempt: number, tookMs: number): number | null {
  if (attempt > 2 && tookMs >= QUICK_FAILURE_MS) return null;
  return waits[attempt - 1] ?? null;
}
