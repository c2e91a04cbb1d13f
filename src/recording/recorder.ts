import { getToken, ownerOf } from '@/core/api/token';
import { swallow } from '@/core/swallow';
import { newUuid } from '@/platform/device/uuid';
import { locationService } from '@/platform/location/location';
import { rideActivity } from '@/platform/native/rideActivity';

import { readFirstBattery, refreshDeviceState, screenOnMin } from './device';
import { flushStore } from './disk';
import { drainProbe, mendSources, moveToBackground, startEngine, stopSources } from './engines';
import { oweFarewells } from './farewells';
import { maybeAutoPause } from './intake';
import { flushLive, removeMyPosition, uplinkArm, uplinkDisarm } from './live';
import { clearActiveRecordingPing, pingActiveRecording, sendFarewells } from './ping';
import { type LiveStats, type RecordingTarget, type TrackPoint } from './records';
import {
  buildLiveState,
  entering,
  fillSlot,
  holds,
  isGoing,
  type LastFix,
  type LiveState,
  movingMs,
  openSilenceMs,
  rideNow,
  slot,
  transmits,
} from './state';
import { beginActive, clearActive } from './trackStore';
import { startBgFlushListener, startLiveWatchdog, stopBgFlushListener, stopLiveWatchdog } from './watchdog';

export { getDeviceSnapshot, setTelemetryHint } from './device';
export { BACKGROUND_LOCATION_TASK } from './engines';
export { pauseLiveTransmission, resumeLiveTransmission } from './intake';
export { type LastFix } from './state';
export { retargetLive, setLiveTransmit } from './transmit';

// The recording in progress: how it starts and stops, and what the screens may ask about it.

export const gpsStartError = (cause: unknown): Error =>
  Object.assign(
    new Error('Не удалось включить запись GPS. Откройте приложение и попробуйте ещё раз.', { cause }),
    { code: 'GPS_START_FAILED' },
  );

/** Whether the recording may go on with the phone in a pocket. Throws when it could record nothing at all. */
export async function askForLocation(): Promise<boolean> {
  if (!(await locationService.exact.ask().catch(() => false))) {
    const isApproximate = await locationService.inUse.granted().catch(() => false);
    throw new Error(isApproximate ? 'Нужна точная геолокация' : 'Нужен доступ к геолокации');
  }
  return locationService.always.ask().catch(() => false);
}

/** What every recording sets going once its fixes come. */
export function setGoing(live: LiveState): void {
  startBgFlushListener();
  if (transmits(live)) {
    startLiveWatchdog();
    refreshDeviceState().catch((error) => swallow(error, 'recorder: refresh'));
    uplinkArm().catch((error) => swallow(error, 'recorder: uplink'));
  }
  void pingActiveRecording();
  void sendFarewells(); // those that this recording makes void are forgotten
}

/** Everything on the phone that belongs to a recording. From here on no fix is taken. */
function shutDown(live: LiveState): void {
  rideActivity.end();
  stopLiveWatchdog();
  stopBgFlushListener();
  drainProbe();
  live.ended = true;
  void flushStore(live, true);
  stopSources(live);
  if (live.uplink) uplinkDisarm(live);
}

type StartOptions = { transmit?: boolean; target?: RecordingTarget | null };

let starting: Promise<void> | null = null;

/** Starts a recording. A second press while the first one asks for permissions gets the same recording. */
export function startLiveTransmission(eventId: string | null, options: StartOptions = {}): Promise<void> {
  starting ??= entering(() => start(eventId, options)).finally(() => (starting = null));
  return starting;
}

export const startTrackRecording = ({
  eventId = null,
  transmit = true,
  target = null,
}: StartOptions & { eventId?: string | null } = {}): Promise<void> =>
  startLiveTransmission(eventId, { transmit, target });

async function start(
  eventId: string | null,
  { transmit = true, target = null }: StartOptions,
): Promise<void> {
  const always = await askForLocation();
  const owner = ownerOf(await getToken().catch(() => null));

  const before = slot.live;
  if (before && !before.ended) {
    // The store queues its track when the new one begins.
    shutDown(before);
    void oweFarewells(before);
  }
  const live = buildLiveState(
    {
      id: newUuid(),
      eventId: eventId || null,
      transmit,
      target: target && { ...target, transmit },
      owner,
      foregroundOnly: !always,
      scrBaseMin: screenOnMin(),
    },
    Date.now(),
  );
  fillSlot(live);
  void readFirstBattery(live);
  const begun = beginActive({ id: live.id, target: live.target, startTs: live.startTs, owner });
  try {
    await startEngine(live);
  } catch (cause) {
    if (rollBack(live)) await begun.then(() => clearActive(live.id));
    void sendFarewells();
    throw gpsStartError(cause);
  }
  void begun.then(sendFarewells); // of the ride before, which the store has queued
  if (!isGoing(live)) return; // ended while its source was starting
  setGoing(live);
  rideActivity.start({ elapsedSec: 0 });
}

/** Undoes a start without fixes. false when the slot has moved on. */
export function rollBack(live: LiveState): boolean {
  if (!holds(live)) return false;
  live.ended = true;
  stopSources(live);
  fillSlot(null);
  return true;
}

let stopping: { live: LiveState; done: Promise<void> } | null = null;

/** Ends the recording and tells the server so. Its points stay on the disk. Never throws. */
export function stopLiveTransmission(): Promise<void> {
  const { live } = slot;
  if (!live) return stopping?.done ?? Promise.resolve();
  if (stopping?.live !== live) {
    stopping = { live, done: stop(live).catch((error) => swallow(error, 'recorder: stop')) };
  }
  return stopping.done;
}

async function stop(live: LiveState): Promise<void> {
  const { eventId } = live;
  const wasSeen = transmits(live);
  void oweFarewells(live); // the app may end while the last positions go out
  try {
    shutDown(live);
    // Positions that are on their way would arrive after the farewell, and bring the rider back: they are sent anew.
    if (live.buffer.length) await flushLive(live.flushing);
  } finally {
    if (holds(live)) fillSlot(null);
  }
  void clearActiveRecordingPing(live.owner);
  if (eventId && wasSeen) await removeMyPosition(eventId, live.owner);
}

/** Ends the recording and forgets its track. */
export async function discardRecording(): Promise<void> {
  const { live } = slot;
  const stopped = stopLiveTransmission();
  // Its last points are with the store by now. The farewell to the server may take long, and the app may end in it.
  if (live) await clearActive(live.id);
  await stopped;
}

/** Not one of which nobody knows whether it goes on. */
const known = (): LiveState | null => (slot.live?.cut ? null : slot.live);
/** Nor one that is over, and whose last positions still go out. */
const going = (): LiveState | null => (slot.live?.ended ? null : known());

export const isLiveActive = (): boolean => going() !== null;
export const getLiveEventId = (): string | null => slot.live?.eventId ?? null;
export const isLivePaused = (): boolean => slot.live?.paused === true;
export const isForegroundOnly = (): boolean => slot.live?.foregroundOnly === true;
export const isTransmitRevoked = (): boolean => slot.live?.transmitRevoked === true;
/** The rider has switched it off: unlike a refusal of the server, it can be switched on again. */
export const isTransmitOff = (): boolean =>
  Boolean(slot.live?.eventId && !slot.live.transmit && !slot.live.transmitRevoked);
/** Outlives the recording. null before the first fix. */
export const getLastFix = (): LastFix | null => slot.lastFix;
/** A copy of the points, from the one with this index on. */
export const getLiveTrack = (from = 0): TrackPoint[] => known()?.fullTrack.slice(from) ?? [];

export function getRecordingMeta(): { id: string; target: RecordingTarget; owner: string | null } | null {
  const live = going();
  return live && { id: live.id, target: live.target, owner: live.owner };
}

/** How long the organiser has not heard of the rider, in seconds. null when nobody is to hear. */
export function getLiveSendAgeSec(now = rideNow()): number | null {
  const { live } = slot;
  if (!live || !transmits(live)) return null;
  return Math.max(0, Math.round((now - (live.lastFlush || live.startTs)) / 1000));
}

export function getLiveStats(now = rideNow()): LiveStats | null {
  const live = known();
  if (!live) return null;
  if (!live.ended) maybeAutoPause(live, now);
  return {
    distM: live.distM,
    silentM: live.silentM,
    gainM: live.gainM,
    lossM: live.lossM,
    ele: live.lastEle,
    startTs: live.startTs,
    points: live.fullTrack.length,
    paused: live.paused,
    pauseSource: live.pauseSource,
    elapsedMs: movingMs(live, now),
    totalMs: Math.max(0, now - live.startTs),
    silentMs: live.silentMs + openSilenceMs(live, now),
    curKmh: live.curKmh,
    maxKmh: live.maxKmh,
    lastAcc: live.lastAcc,
  };
}

/** Starts again what the system has ended behind the app's back. For each return of the app to the front. */
export async function ensureLiveHealthy(): Promise<{ active: boolean; foregroundOnly: boolean }> {
  const { live } = slot;
  if (!live) return { active: false, foregroundOnly: false };
  const always = await locationService.always.granted().catch(() => false);
  const switchedOn = await locationService.switchedOn().catch(() => true);
  if (isGoing(live)) {
    live.foregroundOnly = !always;
    await mendSources(live, switchedOn);
  }
  if (isGoing(live) && !live.cut) setGoing(live);
  return { active: isLiveActive(), foregroundOnly: isForegroundOnly() };
}

/** Whether a recording that lived only while the app was in front has moved to the background. */
export const upgradeToBackground = async (): Promise<boolean> =>
  slot.live ? moveToBackground(slot.live) : false;
