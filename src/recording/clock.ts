import { type Fix } from '@/platform/location/location';

import { dayEndOf, type LiveState, STANDING_MS } from './state';

// Which clock does a recording go by? The satellites'. A phone whose battery was flat may be days behind, nothing puts
// it right in the woods, and when something does, it is in the middle of a ride.

/** Fixes are this late on any phone, and clocks this wrong. */
const WRONG_MS = 30_000;
/** A changed difference must stay the same for so long: fixes that come late, in a batch, are each differently late. */
const LASTS_MS = 5000;
/** Nobody waits so long for the first fix: the clock was changed meanwhile, or the recording was begun and forgotten. */
const LONGEST_WAIT_MS = 600_000;

/** The first fixes of a ride follow each other at least so closely. */
const APART_MS = 60_000;

const WEEKS_MS = 1024 * 7 * 24 * 3_600_000;
const OLDEST = Date.UTC(2020, 0);

/** The satellites count 1,024 weeks, and an old receiver begins anew after them. No fix is older than this app. */
export const dated = (fix: Fix): Fix =>
  typeof fix.timestamp === 'number' && fix.timestamp < OLDEST
    ? { ...fix, timestamp: fix.timestamp + WEEKS_MS }
    : fix;

/**
 * Android may begin with the last place that it remembers, from hours ago. A fix from before the recording, or from the
 * future, waits for the next one: when the time between the two has passed on the phone, too, it was new, and the
 * phone's clock is wrong.
 */
export function withoutRemembered(live: LiveState, fixes: readonly Fix[], phoneNow: number): readonly Fix[] {
  const ts = fixes[0]?.timestamp;
  if (typeof ts !== 'number' || live.aheadMs !== null || live.fullTrack.length) return fixes;
  const { doubted } = live;
  live.doubted = null;
  if (doubted) {
    const passed = ts - doubted.ts;
    const passedInAll = (fixes.at(-1)!.timestamp ?? ts) - doubted.ts;
    const isInStep = Math.abs(phoneNow - doubted.at - passedInAll) < WRONG_MS;
    if (passed > 0 && (passed < APART_MS || isInStep)) return [doubted.fix, ...fixes];
  }
  const canBe = ts >= live.startTs - WRONG_MS && ts <= phoneNow + WRONG_MS;
  if (fixes.length > 1 || canBe) return fixes;
  live.doubted = { fix: fixes[0]!, ts, at: phoneNow };
  return [];
}

/** When a ride began, by the satellites' clock: at its start, or with its first fix when that cannot be. */
export function startOf(startTs: number, firstTs: number): number {
  const waited = firstTs - startTs;
  return waited > -WRONG_MS && waited < LONGEST_WAIT_MS ? startTs : firstTs;
}

/** How far the phone's clock is ahead after a restart. It may have been put right while the app was dead. */
export function aheadSince(
  aheadMs: number | null | undefined,
  lastTs: number,
  phoneNow: number,
): number | null {
  const isAsBefore = aheadMs && Math.abs(phoneNow - aheadMs - lastTs) < Math.abs(phoneNow - lastTs);
  return isAsBefore ? aheadMs : null;
}

/** All that the recording has noted by a clock that has turned out to be wrong. */
export function moveTimes(live: LiveState, by: number): void {
  if (!by) return;
  for (const name of ['startTs', 'lastFixTs', 'heardTs', 'lastMovingTs'] as const) live[name] += by;
  if (live.pauseStart) live.pauseStart += by;
  if (live.restTs !== null) live.restTs += by;
  live.dayEndTs = dayEndOf(live.startTs);
}

/**
 * Holds the newest fix of a delivery against the phone's clock, before any of its fixes is taken. Answers whether what
 * the recording has noted until now was put right.
 */
export function compareClocks(live: LiveState, fixes: readonly Fix[], phoneNow: number): boolean {
  const first = fixes[0]?.timestamp;
  const newest = fixes.at(-1)?.timestamp;
  if (typeof first !== 'number' || typeof newest !== 'number') return false;
  const aheadMs = phoneNow - newest;
  if (live.aheadMs === null) {
    begin(live, first, newest, aheadMs);
  } else if (Math.abs(aheadMs - live.aheadMs) < WRONG_MS) {
    live.odd = null;
  } else if (!live.odd || Math.abs(aheadMs - live.odd.aheadMs) >= LASTS_MS) {
    live.odd = { aheadMs, ts: newest };
  } else if (newest - live.odd.ts >= LASTS_MS) {
    followJump(live, Math.abs(aheadMs) < WRONG_MS ? 0 : aheadMs, first);
    return true;
  }
  return false;
}

function begin(live: LiveState, firstTs: number, newestTs: number, aheadMs: number): void {
  const isNew = !live.fullTrack.length;
  // A late fix looks like a clock that is ahead. It is one when the fix is older than the recording.
  const isAhead = isNew && aheadMs > WRONG_MS && live.startTs - firstTs > WRONG_MS;
  live.aheadMs = aheadMs < -WRONG_MS || isAhead ? aheadMs : 0;
  if (!isNew) return;
  moveTimes(live, startOf(live.startTs - live.aheadMs, firstTs) - live.startTs);
  // Begun just before midnight, it is a ride of the new day. The first fix may carry the phone's own, wrong date.
  live.dayEndTs = dayEndOf(Math.max(live.startTs, newestTs));
}

/** The phone's clock was changed in mid-ride. What it has noted since then lies in the future, or nowhere. */
function followJump(live: LiveState, aheadMs: number, firstTs: number): void {
  const jump = aheadMs - live.aheadMs!;
  live.aheadMs = aheadMs;
  live.odd = null;
  // A ride that began by the phone's own time may have begun on another day. One that was forgotten still ends.
  if (firstTs + jump < live.dayEndTs) live.dayEndTs = Math.max(live.dayEndTs, dayEndOf(firstTs));
  if (live.pauseStart > firstTs + WRONG_MS) {
    live.pauseStart -= jump;
    // A pause that begins has counted the jump as a gap without fixes, one that ends as a part of the pause.
    const counted = live.paused ? Math.max(0, jump - STANDING_MS) : jump;
    live.pausedMs = Math.max(0, live.pausedMs - counted);
    if (live.paused) live.silentMs = Math.max(0, live.silentMs - counted);
  }
  const noted = ['lastFixTs', 'heardTs', 'lastMovingTs', 'lastStoreFlush', 'lastFlush'] as const;
  for (const name of noted) live[name] = Math.min(live[name], firstTs);
  if (live.lastKept) live.lastKept.t = Math.min(live.lastKept.t, firstTs);
}
