import { isFlushDue } from './fixes';
import { type RecordingProgress } from './records';
import { type LiveState, progressOf, rideNow } from './state';
import { appendPoints, updateActiveMeta } from './trackStore';

/** Writes the points that are not on the disk yet: when it is time, or at once. Wait for it only to see it done. */
export function flushStore(live: LiveState, force = false, now = rideNow(live)): Promise<void> {
  if (!force && !isFlushDue(live, now)) return Promise.resolve();
  const points = live.storeBuf;
  live.storeBuf = [];
  live.lastStoreFlush = now;
  return appendPoints(points, progressOf(live));
}

/** A pause must outlive the app, also when no point comes after it. */
export const persistPauseState = (progress: RecordingProgress): void => void updateActiveMeta(progress);
