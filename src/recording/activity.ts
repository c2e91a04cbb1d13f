import { rideActivity, type RideActivitySnapshot } from '@/platform/native/rideActivity';

import { type GuideUpdate } from './guide/follow';
import { getGuideLast } from './guide/voice';
import { type LiveState, movingMs, rideNow } from './state';

const EVERY_MS = 20_000;
/** A shorter ride has no average worth showing. */
const AVERAGE_AFTER_MS = 30_000;

export function activityOf(live: LiveState, guide: GuideUpdate | null, now: number): RideActivitySnapshot {
  const moving = movingMs(live, now);
  const distanceKm = live.distM / 1000;
  return {
    status: live.paused ? 'PAUSED' : 'RECORDING',
    distanceKm,
    avgSpeedKmh: moving > AVERAGE_AFTER_MS ? distanceKm / (moving / 3_600_000) : 0,
    elapsedSec: moving / 1000,
    ...(guide && {
      guidePhase: guide.phase,
      guideLeftM: guide.left,
      guideLineM: guide.dist,
      guidePct: guide.pct,
      guideLoop: Boolean(guide.isLoop),
    }),
  };
}

let last: { at: number; phase: string | null } = { at: 0, phase: null };

/** Often enough to be right at a glance, seldom enough to spare the battery; at once when the ride changes. */
export function updateActivity(live: LiveState, force = false, now = rideNow()): void {
  const guide = getGuideLast();
  const phase = guide?.phase ?? null;
  if (!force && phase === last.phase && now - last.at < EVERY_MS) return;
  last = { at: now, phase };
  rideActivity.update(activityOf(live, guide, now));
}

/** Shows a recording that goes on after a restart. */
export const showActivity = (live: LiveState): void =>
  void rideActivity.start(activityOf(live, getGuideLast(), rideNow()));
