/** A screen that never comes to rest does not hold the work back for longer. */
const AT_MOST_MS = 2000;

/** Runs the work once touches and transitions have left room for it, and `thenMs` later. Returns what calls it off. */
export function whenIdle(work: () => void, thenMs = 0): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => void (timer = setTimeout(work, thenMs));
  // Not every browser tells when it is idle.
  const idle =
    typeof requestIdleCallback === 'function' ? requestIdleCallback(wait, { timeout: AT_MOST_MS }) : wait();
  return () => {
    if (idle !== undefined) cancelIdleCallback(idle);
    clearTimeout(timer);
  };
}
