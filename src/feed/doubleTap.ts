const DOUBLE_TAP_MS = 280;

/** Called at every tap: true for the second of a pair. A third tap begins the next pair. */
export function doubleTaps(): () => boolean {
  let tappedAt = 0;
  return () => {
    const now = Date.now();
    const isSecond = now - tappedAt < DOUBLE_TAP_MS;
    tappedAt = isSecond ? 0 : now;
    return isSecond;
  };
}
