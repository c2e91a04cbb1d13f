import { haversineM } from '@/geo/distance';
import { type Fix } from '@/platform/location/location';

import { moveTimes } from './clock';
import { autoPause, closeRest, restEnd, resume, ridesAgainSince, rodeAt, undoAutoPause } from './pause';
import { type Break, type FilteredFix, type RecordingProgress, type TrackPoint } from './records';
import { isDayOver, type LastFix, type LiveState, progressOf, silenceMs, STANDING_MS } from './state';

// What does a fix change in a recording? Plain functions: they change the state given to them and know no clock, no
// disk and no network.

const MOST_POINTS = 100_000;
const LOST_GAP_MS = 60_000;
/** Over a longer gap nobody knows the way that was ridden. */
const LONGEST_LOST_M = 10_000;
const CLIMB_STEP_M = 12;
const SPEEDS = 3;
const FLUSH_POINTS = 20;
const FLUSH_MS = 15_000;

const positive = (value: number | null | undefined) => (value != null && value >= 0 ? value : null);

/** What the recorder has to do after a fix. */
export type TakenFix = {
  point: FilteredFix;
  lastFix: LastFix;
  /** The rider was just found standing. */
  autoPaused: boolean;
  /** A pause has just ended: the figures to store, as they were before the next point. */
  resumed: { from: 'manual' | 'auto'; progress: RecordingProgress } | null;
  /** The place of the pause became known, and must be stored. */
  anchored: boolean;
};

/**
 * Takes a fix into the recording. "dayEnd": the recording is over, the fix no longer belongs to it. `clock` is the
 * moment by the phone's clock, which may have been set back.
 */
export function takeFix(live: LiveState, fix: Fix, clock: number): TakenFix | 'dayEnd' | 'refused' {
  const fixTs = typeof fix.timestamp === 'number' ? fix.timestamp : clock;
  // Both clocks must say so: either may be days off.
  if (isDayOver(live, Math.min(fixTs, clock))) return 'dayEnd';
  const before = live.filter.lastSeen ?? live.filter.lastKept;
  const filtered = live.filter.process(fix, clock);
  if (!filtered) return 'refused';
  const { pt: point, still } = filtered;
  // Some fixes carry the phone's own time: the filter takes one for older than the last only when that was set back.
  if (before && fixTs < before.ts) moveTimes(live, Math.min(0, fixTs - live.heardTs));
  const now = Math.max(clock, live.heardTs);

  live.lastAcc = point.acc;
  const lastFix: LastFix = {
    lat: point.lat,
    lng: point.lng,
    acc: point.acc,
    speed: positive(fix.coords.speed),
    heading: positive(fix.coords.heading),
    t: now,
  };
  // A fix means open sky, and often a network again.
  live.netRetryAt = 0;
  live.netFails = 0;

  // A fix that goes on from the last one is right, though the phone's clock was just set back.
  const madeAt = fixTs - live.heardTs <= LOST_GAP_MS ? fixTs : Math.min(fixTs, now);
  let resumed: TakenFix['resumed'] = null;
  const rode = rodeAt(live, madeAt);
  if (rode && undoAutoPause(live)) resumed = { from: 'auto', progress: progressOf(live) };
  const autoPaused = still && !rode && autoPause(live, now);
  if (!live.paused) closeRest(live, madeAt);
  live.heardTs = Math.max(live.heardTs, madeAt);
  live.lastFixTs = now;

  if (!still) {
    live.lastMovingTs = now;
    if (live.paused && live.pauseSource === 'auto') {
      // Found late, the pause began late, too: to last as long as the rest, it may end after this moment.
      const end = restEnd(live, madeAt) ?? now;
      resume(live, end, Math.max(end, now));
      live.pauseStart = live.heardTs = madeAt;
      live.lastFixTs = live.lastMovingTs = now;
      resumed = { from: 'auto', progress: progressOf(live) };
    }
  }
  let anchored = false;
  if (live.paused && live.pauseSource === 'manual') {
    const hadAnchor = live.pauseAnchor !== null;
    const since = ridesAgainSince(live, point, still, fixTs);
    anchored = !hadAnchor;
    if (since !== null) {
      resume(live, since, now);
      resumed = { from: 'manual', progress: progressOf(live) };
    }
  }
  if (!still && !live.paused) {
    live.restTs = madeAt + STANDING_MS;
    if (live.fullTrack.length < MOST_POINTS) keepPoint(live, point);
  }
  return { point, lastFix, autoPaused, resumed, anchored };
}

function keepPoint(live: LiveState, fix: FilteredFix): void {
  const point: TrackPoint = {
    lat: fix.lat,
    lng: fix.lng,
    t: new Date(fix.ts).toISOString(),
    ele: fix.alt === null ? null : Math.round(fix.alt * 10) / 10,
    rlat: fix.rlat,
    rlng: fix.rlng,
    acc: fix.acc,
    speedKmh: fix.speedKmh,
    heading: fix.heading,
  };
  const brk = breakBefore(live, fix.ts);
  if (brk) point.brk = brk;
  live.pendingBrk = null;
  live.lostCheckTs = null;

  if (live.prevPt && brk !== 'pause') {
    const hop = haversineM(live.prevPt, point);
    if (brk !== 'lost' || hop < LONGEST_LOST_M) {
      const since = Date.parse(live.prevPt.t);
      live.distM += hop;
      if (fix.ts > since) live.silentM += (hop * silenceMs(since, fix.ts)) / (fix.ts - since);
    }
  }
  if (point.ele !== null) climb(live, point.ele, point.acc);
  live.prevPt = point;
  live.lastEle = point.ele;
  live.fullTrack.push(point);
  live.storeBuf.push(point);

  if (point.speedKmh === null) return;
  live.spdWin.push(point.speedKmh);
  if (live.spdWin.length > SPEEDS) live.spdWin.shift();
  live.curKmh =
    live.spdWin.length === SPEEDS ? [...live.spdWin].sort((a, b) => a - b)[Math.floor(SPEEDS / 2)]! : null;
  live.maxKmh = Math.max(live.maxKmh, live.curKmh ?? 0);
}

function breakBefore(live: LiveState, ts: number): Break | null {
  if (!live.fullTrack.length) return null;
  if (live.pendingBrk) return live.pendingBrk;
  return live.lostCheckTs !== null && ts - live.lostCheckTs > LOST_GAP_MS ? 'lost' : null;
}

/** Small changes are the noise of the altitude: they count once they add up. */
const isStep = (change: number, acc: number | null) =>
  Math.abs(change) >= Math.max(CLIMB_STEP_M, 3 * (acc || 5));

/** The height from which the next climb or descent is measured, after these points. */
export function heightReference(points: readonly TrackPoint[]): number | null {
  let reference: number | null = null;
  for (const { ele, acc } of points) {
    if (ele != null && (reference === null || isStep(ele - reference, acc))) reference = ele;
  }
  return reference;
}

function climb(live: LiveState, ele: number, acc: number | null): void {
  live.eleRef ??= ele;
  const change = ele - live.eleRef;
  if (!isStep(change, acc)) return;
  if (change > 0) live.gainM += change;
  else live.lossM -= change;
  live.eleRef = ele;
}

/** Points go to the disk in batches: a write for each fix would cost the battery. */
export const isFlushDue = ({ storeBuf, lastStoreFlush }: LiveState, now: number): boolean =>
  storeBuf.length >= FLUSH_POINTS || (storeBuf.length > 0 && now - lastStoreFlush > FLUSH_MS);
