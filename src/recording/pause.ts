import { haversineM } from '@/geo/distance';

import { type ActiveRecordingMeta, type FilteredFix, type PauseSource } from './records';
import { type LastFix, type LiveState, silenceMs, STANDING_MS } from './state';

// When does a recording pause, and when does it go on? `now` is the moment of the call, `fixTs` that of the fix.

/** An older fix says nothing about where the rider pauses. */
const ANCHOR_FIX_MS = 60_000;
const LEFT_M = 100;
const EXACT_ENOUGH_M = 30;
const MOVING_KMH = 10;
/** Fixes further apart than this are not one movement. */
const RUN_GAP_MS = 60_000;
const MOVING_MS = 30_000;

const isRecent = (ts: number, since: number) => ts >= since && ts - since <= RUN_GAP_MS;

/** Takes a gap without fixes out of the time in motion. It is no pause: the line and the distance go on. */
export function closeGap(live: LiveState, from: number, to: number): void {
  const silent = silenceMs(from, to);
  live.pausedMs += silent;
  live.silentMs += silent;
}

/** The same until this fix, by the fixes' own times, and with it a rest that nobody saw because they came late. */
export function closeRest(live: LiveState, fixTs: number): void {
  const silent = silenceMs(live.heardTs, fixTs);
  const rest = live.restTs === null ? silent : Math.max(0, fixTs - live.restTs);
  live.silentMs += silent;
  live.pausedMs += rest;
  if (live.restTs !== null) live.restTs += rest;
}

/**
 * Whether the rider has just been found standing. The first 90 s of it count as time in motion. Before its first point
 * nobody knows whether a ride stands, or its fixes are late.
 */
export function autoPause(live: LiveState, now: number): boolean {
  if (live.paused || !live.fullTrack.length || now - live.lastMovingTs <= STANDING_MS) return false;
  live.paused = true;
  live.pauseSource = 'auto';
  live.pauseStart = live.lastMovingTs + STANDING_MS;
  closeGap(live, live.lastFixTs, live.pauseStart);
  live.prevPt = null;
  live.pendingBrk = 'pause';
  return true;
}

/**
 * Whether the rider was still on the way when the fix was measured. By the phone's clock, a rider whose fixes come late
 * would have stood since the one before.
 */
export const rodeAt = ({ restTs }: LiveState, fixTs: number): boolean =>
  restTs !== null && fixTs <= restTs && restTs - fixTs <= STANDING_MS;

/** When a pause that the recorder has found itself ended, if this fix ends it: it lasted as long as the rest. */
export const restEnd = ({ restTs, pauseStart }: LiveState, fixTs: number): number | null =>
  restTs !== null && fixTs > restTs ? pauseStart + fixTs - restTs : null;

/** Takes back a pause that a screen's question has found while the fixes of the ride were on their way. */
export function undoAutoPause(live: LiveState): boolean {
  if (live.pauseSource !== 'auto') return false;
  live.paused = false;
  live.pauseSource = null;
  live.pauseStart = live.lastMovingTs;
  live.prevPt = live.fullTrack.at(-1) ?? null;
  live.pendingBrk = null;
  return true;
}

export function pause(live: LiveState, source: PauseSource, lastFix: LastFix | null, now: number): void {
  const isHere = source === 'manual' && lastFix !== null && now - lastFix.t < ANCHOR_FIX_MS;
  live.paused = true;
  live.pauseSource = source;
  live.pauseStart = now;
  closeGap(live, live.lastFixTs, now);
  live.pendingBrk = 'pause';
  live.pauseAnchor = isHere ? { lat: lastFix.lat, lng: lastFix.lng } : null;
  live.manualFar = null;
  live.manualResume = null;
}

/** Ends a pause, as of `at` when that is known. */
export function resume(live: LiveState, at: number | null | undefined, now: number): void {
  const end = Number.isFinite(at) ? Math.min(Math.max(at!, live.pauseStart), now) : now;
  live.pausedMs += Math.max(0, end - live.pauseStart);
  live.paused = false;
  live.pauseStart = end;
  live.pauseSource = null;
  live.pauseAnchor = null;
  live.manualFar = null;
  live.manualResume = null;
  live.prevPt = null;
  live.restTs = null;
  live.lastMovingTs = live.lastFixTs = live.heardTs = now;
}

/**
 * A rider who has paused by hand and forgotten it: the time since when he rides again, or null while he rests. Two
 * fixes away from the place of the pause show it, or half a minute of riding.
 */
export function ridesAgainSince(
  live: LiveState,
  point: FilteredFix,
  still: boolean,
  fixTs: number,
): number | null {
  if (!live.pauseAnchor) {
    live.pauseAnchor = { lat: point.lat, lng: point.lng };
  } else {
    const isExact = point.acc === null || point.acc <= EXACT_ENOUGH_M;
    const isFar = isExact && haversineM(live.pauseAnchor, point) > LEFT_M;
    if (isFar && live.manualFar && isRecent(fixTs, live.manualFar.ts)) return live.manualFar.ts;
    live.manualFar = isFar ? { ts: fixTs } : null;
  }

  if (still || point.speedKmh === null || point.speedKmh < MOVING_KMH) {
    live.manualResume = null;
    return null;
  }
  const run = live.manualResume;
  if (!run || !isRecent(fixTs, run.lastTs)) {
    live.manualResume = { since: fixTs, lastTs: fixTs };
    return null;
  }
  run.lastTs = fixTs;
  return fixTs - run.since >= MOVING_MS ? run.since : null;
}

/** Puts a recording that was cut off back into its pause. */
export function restorePause(live: LiveState, meta: ActiveRecordingMeta, now: number): void {
  if (meta.pendingBrk === 'pause' || meta.pendingBrk === 'lost') live.pendingBrk = meta.pendingBrk;
  if (!meta.paused) return;
  const anchor = meta.pauseAnchor;
  const start = meta.pauseStart ?? 0;
  live.paused = true;
  live.pauseSource = meta.pauseSource ?? 'manual';
  live.pauseStart = Number.isFinite(start) && start > 0 ? start : now;
  live.pendingBrk = 'pause';
  live.pauseAnchor = anchor && Number.isFinite(anchor.lat) && Number.isFinite(anchor.lng) ? anchor : null;
  live.prevPt = null;
}
