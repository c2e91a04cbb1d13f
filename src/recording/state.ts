import { serial } from '@/core/state/serial';
import { lookAnew } from '@/core/time/zoneOffset';
import { type LatLng } from '@/geo/distance';
import { type Fix } from '@/platform/location/location';

import { TrackPointFilter } from './gpsFilters';
import {
  type Break,
  type CutOff,
  type PauseSource,
  type RecordingProgress,
  type RecordingTarget,
  type TrackPoint,
} from './records';

/** One position on its way to the organiser. `speed` in m/s, `battery` in per cent. */
export type PositionReport = {
  lat: number;
  lng: number;
  t: string;
  speed: number | null;
  heading: number | null;
  acc: number | null;
  battery: number | null;
};

/** The last fix that was believed. `speed` in m/s, `t` is when it arrived. */
export type LastFix = LatLng & {
  acc: number | null;
  speed: number | null;
  heading: number | null;
  t: number;
};

/**
 * Everything known of the recording in progress. Times in ms since the epoch, by the satellites' clock (see clock.ts);
 * distances in metres, speeds in km/h.
 */
export type LiveState = {
  readonly id: string;
  /** The event that sees the rider live. Null for rides that are recorded for an event but not shown to it. */
  eventId: string | null;
  /** false once the rider has switched the live position off, or the server has refused it. */
  transmit: boolean;
  transmitRevoked: boolean;
  target: RecordingTarget;
  owner: string | null;
  startTs: number;
  /** The midnight after the start: a forgotten recording ends there. */
  dayEndTs: number;
  /** How far the phone's clock is ahead of the satellites'. null until the first fix tells. */
  aheadMs: number | null;
  /** Another difference, which may be a changed clock or only a late fix. */
  odd: { aheadMs: number; ts: number } | null;
  /** A first fix that may be a remembered place, and when it came by the phone's clock. */
  doubted: { fix: Fix; ts: number; at: number } | null;

  filter: TrackPointFilter;
  fullTrack: TrackPoint[];
  /** Kept points that are not on the disk yet. */
  storeBuf: TrackPoint[];
  lastStoreFlush: number;

  /** Where the next distance begins; null after a pause. */
  prevPt: TrackPoint | null;
  distM: number;
  /** Of it, what was ridden in gaps without fixes: their time does not count. */
  silentM: number;
  gainM: number;
  lossM: number;
  lastEle: number | null;
  eleRef: number | null;
  spdWin: number[];
  curKmh: number | null;
  maxKmh: number;
  lastAcc: number | null;
  /** When the last fix arrived; or when the last pause ended. */
  lastFixTs: number;
  /** The same by the fixes' own times: those that are delivered late, in a batch, leave no gap. */
  heardTs: number;
  lastMovingTs: number;
  /** By the fixes' own times: from here on a rider who still stands is at rest. null until one moves after a pause. */
  restTs: number | null;

  paused: boolean;
  pauseSource: PauseSource | null;
  /** Between pauses: the end of the last one. Nothing before it is left to count after a restart. */
  pauseStart: number;
  /** All time that was not in motion: the pauses, and the gaps without fixes. */
  pausedMs: number;
  /** The gaps' share of it, since the app has started. */
  silentMs: number;
  /** What the next kept point will carry. */
  pendingBrk: Break | null;
  /** Time of the last point before a restart, until the next one is kept. */
  lostCheckTs: number | null;
  pauseAnchor: LatLng | null;
  /** The first of two fixes that show that the rider has left the place of the pause. */
  manualFar: { ts: number } | null;
  /** The run of moving fixes that will end the pause. */
  manualResume: { since: number; lastTs: number } | null;

  /** Positions that wait to be sent. */
  buffer: PositionReport[];
  lastKept: (LatLng & { t: number }) | null;
  /** When the organiser last heard of the rider; 0 for not yet. */
  lastFlush: number;
  flushing: boolean;
  flushStartedAt: number;
  flushGen: number;
  flushCtl: AbortController | null;
  netFails: number;
  netRetryAt: number;
  /** The native uplink sends in the recorder's place. */
  uplink: boolean;

  /** No permission for the background: fixes come only while the app is in front. */
  foregroundOnly: boolean;
  /** The native live engine gives the fixes. */
  liveSource: boolean;
  nativeCollector: boolean;
  nativeArmedAt: number;
  nativeLastFixAt: number;
  /** Why the native collector was given up for this recording. */
  nativeFallback: string | null;
  feedRestored: boolean;

  /** The system has taken it up again after hours. Until the rider says that he still rides, it only keeps the fixes. */
  cut: CutOff | null;
  /** The track has been handed over: what the phone still delivers is too late for it. */
  ended: boolean;
  batt0: number | null;
  /** Minutes with the screen on before this recording. */
  scrBaseMin: number;
};

export type NewRecording = {
  id: string;
  eventId: string | null;
  transmit: boolean;
  target?: RecordingTarget | null;
  startTs?: number;
  owner?: string | null;
  foregroundOnly: boolean;
  scrBaseMin: number;
};

/** The midnight that ends the day, by the phone's own zone. */
export function dayEndOf(ts: number): number {
  const day = new Date(ts);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1).getTime();
}

/** Whether the ride's day is over. Over the border of a time zone it may have become longer since the start. */
export function isDayOver(live: LiveState, ts: number): boolean {
  if (ts < live.dayEndTs) return false;
  lookAnew();
  live.dayEndTs = Math.max(live.dayEndTs, dayEndOf(live.startTs));
  return ts >= live.dayEndTs;
}

export function buildLiveState(given: NewRecording, now: number): LiveState {
  const { id, eventId, transmit, target, startTs = now, owner = null, foregroundOnly, scrBaseMin } = given;
  return {
    id,
    eventId,
    transmit,
    transmitRevoked: false,
    target: target ?? { kind: eventId ? 'participant' : 'ride', eventId, transmit },
    owner,
    startTs,
    dayEndTs: dayEndOf(startTs),
    aheadMs: null,
    odd: null,
    doubted: null,
    filter: new TrackPointFilter(),
    fullTrack: [],
    storeBuf: [],
    lastStoreFlush: now,
    prevPt: null,
    distM: 0,
    silentM: 0,
    gainM: 0,
    lossM: 0,
    lastEle: null,
    eleRef: null,
    spdWin: [],
    curKmh: null,
    maxKmh: 0,
    lastAcc: null,
    lastFixTs: now,
    heardTs: now,
    lastMovingTs: now,
    restTs: null,
    paused: false,
    pauseSource: null,
    pauseStart: 0,
    pausedMs: 0,
    silentMs: 0,
    pendingBrk: null,
    lostCheckTs: null,
    pauseAnchor: null,
    manualFar: null,
    manualResume: null,
    buffer: [],
    lastKept: null,
    lastFlush: 0,
    flushing: false,
    flushStartedAt: 0,
    flushGen: 0,
    flushCtl: null,
    netFails: 0,
    netRetryAt: 0,
    uplink: false,
    foregroundOnly,
    liveSource: false,
    nativeCollector: false,
    nativeArmedAt: 0,
    nativeLastFixAt: 0,
    nativeFallback: null,
    feedRestored: false,
    cut: null,
    ended: false,
    batt0: null,
    scrBaseMin,
  };
}

/** What the stored recording must know to go on after a restart. */
export const progressOf = (live: LiveState): RecordingProgress => ({
  startTs: live.startTs,
  aheadMs: live.aheadMs,
  distM: live.distM,
  silentM: live.silentM,
  gainM: live.gainM,
  lossM: live.lossM,
  maxKmh: live.maxKmh,
  pausedMs: live.pausedMs,
  count: live.fullTrack.length,
  paused: live.paused,
  pauseStart: live.pauseStart,
  pauseSource: live.pauseSource,
  pendingBrk: live.pendingBrk,
  pauseAnchor: live.pauseAnchor,
});

/** So much of a stop, or of a gap without fixes, counts as time in motion. */
export const STANDING_MS = 90_000;

/** What does not count of a gap without fixes: the app was dead or asleep, and nobody knows of any riding. */
export const silenceMs = (from: number, to: number): number => Math.max(0, to - from - STANDING_MS);

/** The same of the gap that is still open. */
export const openSilenceMs = (live: LiveState, now: number): number =>
  live.paused ? 0 : silenceMs(live.lastFixTs, now);

/** Time in motion: a pause stops it, and so does a long gap. */
export const movingMs = (live: LiveState, now: number): number =>
  Math.max(
    0,
    (live.paused ? live.pauseStart : now) - live.startTs - live.pausedMs - openSilenceMs(live, now),
  );

/** The time in motion as of the last point, from that of a later moment: the beginning of the stop was counted. */
export const movingUntilLastPoint = (moving: number, sinceLastPointMs: number): number =>
  Math.max(0, moving - Math.min(Math.max(0, sinceLastPointMs), STANDING_MS));

export const transmits = (live: LiveState): boolean => live.eventId !== null && live.transmit;

/**
 * The one recording there can be, shared by the recorder's files. Whoever has waited for anything asks again whether
 * the slot still holds the recording that the work was for.
 */
export const slot: {
  readonly live: LiveState | null;
  /** Outlives the recording. */
  lastFix: LastFix | null;
  /** Fixes that the system delivered before the recording was back in memory. */
  early: Fix[];
  /** This start of the app knows whether a recording was cut off, or has begun one. */
  settled: boolean;
} = { live: null, lastFix: null, early: [], settled: false };

/** The satellites' time, as far as the phone's clock can tell it. */
export function clockNow({ aheadMs, odd }: LiveState): number {
  const known = aheadMs ?? 0;
  return Date.now() - Math.max(known, odd?.aheadMs ?? known);
}

/** The time by which the recording goes. It never runs back, whatever becomes of the phone's clock. */
export const rideNow = (live = slot.live): number =>
  live ? Math.max(clockNow(live), live.heardTs) : Date.now();

export const holds = (live: LiveState): boolean => slot.live === live;
/** Also false while its last positions go out: no fix, source or timer may be added to it then. */
export const isGoing = (live: LiveState): boolean => holds(live) && !live.ended;

/**
 * Whatever puts a recording into the slot (a start, a restart's recovery, the rider's "go on") waits for the one
 * before: each asks the rider or the disk first, and would otherwise overwrite what the other has begun.
 */
export const entering = serial();

const waiting: (() => void)[] = [];

export function fillSlot(live: LiveState | null): void {
  (slot as { live: LiveState | null }).live = live;
  slot.early = [];
  slot.settled = true;
  for (const tell of waiting.splice(0)) tell();
}

/** Resolves when the slot no longer holds the recording. */
export async function whenGone(live: LiveState): Promise<void> {
  while (holds(live)) await new Promise<void>((resolve) => waiting.push(resolve));
}
