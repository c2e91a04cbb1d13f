import { apiPath } from '@/core/api/apiPath';
import { haversineM } from '@/geo/distance';
import { isOnline } from '@/platform/network/network';
import { API_URL } from '@/settings';

import {
  guarded,
  uplinkAvailable,
  uplinkConfigure,
  uplinkEnqueue,
  uplinkFlush,
  uplinkHeartbeat,
  uplinkSetDevice,
  uplinkStats,
  uplinkStop,
} from './bridges';
import { batteryNow, counters, devicePayload } from './device';
import { sayFarewell } from './farewells';
import { type FilteredFix } from './records';
import { ask, riderToken } from './requests';
import { holds, type LastFix, type LiveState, type PositionReport, rideNow, slot, transmits } from './state';
import { updateActiveMeta } from './trackStore';

// How does the organiser see the rider live? Positions wait in a buffer and go out in batches; a rider who stands is
// reported by a heartbeat. Where the native uplink exists it does the sending.

const KEEP = { everyMs: 8000, everyM: 25, standingMs: 60_000 };
const FLUSH = { everyMs: 12_000, positions: 20 };
const BATCH = 200;
/** After a long silence one fresh position goes first: the organiser sees the rider before the history. */
const HEARTBEAT_FIRST = { positions: 20, silentMs: 60_000 };
const REQUEST_MS = 20_000;
const HUNG_MS = 45_000;
const BACK_OFF_MS = [30_000, 60_000, 120_000, 300_000];

const livePath = (eventId: string) => apiPath`/events/${eventId}/live/positions`;
const isoTime = (ts: number) => new Date(ts).toISOString();

/** The last kept position alone: what a heartbeat says. */
const heartbeatOf = ({ lastKept }: LiveState) =>
  lastKept && { lat: lastKept.lat, lng: lastKept.lng, t: isoTime(lastKept.t) };

/** Takes a believed fix into the buffer when it says something new, and sends when it is time. */
export function feedLivePoint(live: LiveState, point: FilteredFix, fix: LastFix, now: number): void {
  const { lastKept } = live;
  if (lastKept && haversineM(lastKept, point) < KEEP.everyM) {
    const isStanding = live.paused || now - live.lastMovingTs > KEEP.standingMs;
    if (isStanding || now - lastKept.t < KEEP.everyMs) return;
  }
  live.lastKept = { lat: point.lat, lng: point.lng, t: now };
  const report: PositionReport = {
    lat: point.lat,
    lng: point.lng,
    t: isoTime(point.ts),
    speed: fix.speed,
    heading: fix.heading,
    acc: point.acc,
    battery: batteryNow(),
  };
  if (live.uplink) {
    // The native collector has positions of its own.
    if (live.nativeCollector) return;
    uplinkEnqueue([report]);
    uplinkHeartbeat(heartbeatOf(live)!);
    return;
  }
  live.buffer.push(report);
  if (now - live.lastFlush >= FLUSH.everyMs || live.buffer.length >= FLUSH.positions) void flushLive();
}

/** Forgets what waits, and ends the flush that is sending it. */
export function dropBuffer(live: LiveState): void {
  live.flushCtl?.abort();
  live.flushGen++;
  live.buffer = [];
  live.flushing = false;
  live.flushStartedAt = 0;
  live.flushCtl = null;
}

/**
 * Sends the buffer. One flush at a time: a forced one, or one that finds the running one hung, takes its place. Only
 * the newest may shorten the buffer.
 */
export async function flushLive(force = false): Promise<void> {
  const { live } = slot;
  if (live?.uplink) return uplinkFlush();
  if (!live?.buffer.length) return;
  const now = rideNow(live);
  if (live.flushing && !force && Math.abs(now - live.flushStartedAt) < HUNG_MS) {
    counters.skip++;
    return;
  }
  if (!force && now < live.netRetryAt) return;
  if (!transmits(live)) {
    live.buffer = [];
    live.lastFlush = now;
    return;
  }
  if (force) counters.frc++;
  live.flushCtl?.abort();
  const abort = new AbortController();
  const generation = ++live.flushGen;
  const isMine = () => holds(live) && live.flushGen === generation;
  live.flushCtl = abort;
  live.flushing = true;
  live.flushStartedAt = now;
  try {
    await guarded('live-flush', () => sendBuffer(live, now, abort, isMine));
  } finally {
    if (isMine()) {
      live.flushing = false;
      live.flushStartedAt = 0;
      live.flushCtl = null;
    }
  }
}

async function sendBuffer(live: LiveState, now: number, abort: AbortController, isMine: () => boolean) {
  const isSilent = live.lastFlush > 0 && now - live.lastFlush > HEARTBEAT_FIRST.silentMs;
  if (live.buffer.length > HEARTBEAT_FIRST.positions || isSilent) {
    await postPositions(live, [live.buffer.at(-1)!], { heartbeat: true, abort });
  }
  let anySent = false;
  while (isMine() && live.buffer.length) {
    const batch = live.buffer.slice(0, BATCH);
    const sent = await postPositions(live, batch, { abort });
    anySent ||= sent;
    if (!sent || !isMine()) break;
    live.buffer.splice(0, batch.length);
  }
  if (!isMine()) return;
  const online = anySent || (await isOnline().catch(() => true));
  if (!isMine()) return;
  live.netFails = online ? 0 : Math.min(live.netFails + 1, BACK_OFF_MS.length);
  live.netRetryAt = online ? 0 : rideNow(live) + BACK_OFF_MS[live.netFails - 1]!;
}

/** What a reply means, if the recording still transmits to the event that was asked. */
function heard(live: LiveState, eventId: string, reply: Response): boolean {
  const isCurrent = holds(live) && live.eventId === eventId;
  if (reply.ok && isCurrent) live.lastFlush = rideNow(live);
  if (reply.status === 403 && isCurrent) stopTransmitOnly(live);
  return reply.ok;
}

async function postPositions(
  live: LiveState,
  positions: PositionReport[],
  { heartbeat, abort }: { heartbeat?: true; abort: AbortController },
): Promise<boolean> {
  const { eventId } = live;
  const token = await riderToken(live);
  // Asked again after the wait: the rider may have switched the transmission off or changed the event.
  if (!eventId || !token || live.eventId !== eventId || !live.transmit) return false;
  counters.try++;
  try {
    const body = { heartbeat, positions, device: devicePayload() };
    const reply = await ask(
      'POST',
      livePath(eventId),
      { token, body, timeoutMs: REQUEST_MS, abort },
      (reply) => reply,
    );
    if (heard(live, eventId, reply)) {
      counters.ok++;
      return true;
    }
    counters.err = `http${reply.status}`;
  } catch (error) {
    counters.err = (error as Error).message || 'throw';
  }
  counters.fail++;
  return false;
}

/** Tells the organiser that the rider is where they were. */
export async function sendHeartbeat(): Promise<void> {
  const { live } = slot;
  if (live?.uplink) return uplinkFlush();
  const eventId = live?.eventId;
  if (!live || !eventId || !live.lastKept) return;
  const token = await riderToken(live);
  const position = heartbeatOf(live);
  if (!token || !position || !holds(live) || live.eventId !== eventId || !live.transmit) return;
  const body = { heartbeat: true, positions: [position], device: devicePayload() };
  await guarded('heartbeat', () =>
    ask('POST', livePath(eventId), { token, body, timeoutMs: REQUEST_MS }, (reply) =>
      heard(live, eventId, reply),
    ),
  ).catch(() => {}); // the next one is half a minute away
}

/** Takes the rider off the event's live map. Resolves when that is done, or could not be done yet. */
export const removeMyPosition = (eventId: string, rider: string | null): Promise<void> =>
  sayFarewell(eventId, {
    rider,
    path: `${livePath(eventId)}/me`,
    timeoutMs: REQUEST_MS,
    isBack: (live) => transmits(live) && live.eventId === eventId,
  });

/** Hands the sending to the native uplink, where there is one. */
export async function uplinkArm(): Promise<boolean> {
  const { live } = slot;
  const wanted = () => live !== null && holds(live) && transmits(live) && !live.transmitRevoked;
  if (!live || !wanted() || !uplinkAvailable()) return false;
  const token = await riderToken(live);
  if (!token || !wanted()) return false;
  const url = API_URL + livePath(live.eventId!);
  live.uplink = uplinkConfigure({ url, token, device: devicePayload() });
  if (!live.uplink) return false;
  const waiting = live.buffer;
  dropBuffer(live);
  if (!live.nativeCollector) uplinkEnqueue(waiting);
  const position = heartbeatOf(live);
  if (position) uplinkHeartbeat(position);
  return true;
}

export function uplinkDisarm(live: LiveState): void {
  live.uplink = false;
  uplinkStop(true);
}

/** Takes over what the uplink has done since the last time. */
export function uplinkSync(live: LiveState): void {
  uplinkSetDevice(devicePayload());
  const stats = uplinkStats();
  if (!stats) return;
  counters.try = stats.try ?? 0;
  counters.ok = stats.ok ?? 0;
  counters.fail = stats.fail ?? 0;
  if (stats.err) counters.err = stats.err.slice(0, 32);
  live.lastFlush = Math.max(live.lastFlush, (stats.lastOk ?? 0) - (live.aheadMs ?? 0));
  if (stats.revoked) stopTransmitOnly(live);
}

export function switchTransmit(live: LiveState, on: boolean): void {
  live.transmit = on;
  live.target = { ...live.target, transmit: on };
  void updateActiveMeta({ target: live.target });
  if (on) return;
  dropBuffer(live);
  if (live.uplink) uplinkDisarm(live);
  if (live.eventId) void removeMyPosition(live.eventId, live.owner);
}

/** The server refuses the rider's positions. The recording itself goes on. */
function stopTransmitOnly(live: LiveState): void {
  live.transmitRevoked = true;
  switchTransmit(live, false);
}
