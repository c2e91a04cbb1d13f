import { serial } from '@/core/state/serial';
import { backgroundTasks } from '@/platform/location/backgroundTasks';
import { type LocationTaskOptions } from '@/platform/location/backgroundTasks.types';
import { type Fix, locationService } from '@/platform/location/location';
import { type NativeFix } from '@/platform/native/nativeModules.types';
import { secureStore } from '@/platform/storage/secureStore';

import {
  collectorDrain,
  collectorStart,
  collectorStop,
  liveProbeAvailable,
  probeDrain,
  probeStart,
  probeStop,
  uplinkAvailable,
} from './bridges';
import { compareClocks, dated, withoutRemembered } from './clock';
import { counters } from './device';
import { flushStore, persistPauseState } from './disk';
import { recordFix } from './intake';
import { isGoing, type LiveState, progressOf, rideNow, slot, transmits } from './state';

// Where do the fixes come from? From the native live engine, where the server allows it. Otherwise from the system's
// background task, helped by the native collector; without the permission for it, from a watch while the app is in
// front.

export const BACKGROUND_LOCATION_TASK = 'OSTRA_BACKGROUND_LOCATION';

const FIX_MS = 3000;
const BESIDE_COLLECTOR_MS = 30_000;
const SILENT_MS = 180_000;
const DRAIN_MS = 1000;
const ALLOWED_KEY = 'live_source_ok';

/** Sources are changed one at a time, so that the end of one recording cannot switch off those of the next. */
const inOrder = serial();

let watch: (() => void) | null = null;
let drainTimer: ReturnType<typeof setInterval> | undefined;

/** Every delivery of every source comes in here, the oldest fix first. */
export function handleFixes(fixes: readonly Fix[], isNative = false): void {
  const { live } = slot;
  if (!live || live.ended) return;
  const phoneNow = Date.now();
  const taken = withoutRemembered(live, fixes.map(dated), phoneNow);
  if (compareClocks(live, taken, phoneNow)) {
    // A rider at rest gives no points with which the right figures would reach the disk.
    void flushStore(live, true);
    persistPauseState(progressOf(live));
  }
  for (const fix of taken) handleFix(live, fix, isNative);
}

function handleFix(live: LiveState, fix: Fix, isNative: boolean): void {
  if (live.nativeCollector && !isNative) {
    // The collector measures the same ride, and better: two sources would draw it twice.
    drainNative(live);
    const now = rideNow(live);
    const heard = Math.max(live.nativeArmedAt, live.nativeLastFixAt);
    if (live.nativeCollector && now - heard > SILENT_MS) giveUpCollector(live, 'silent');
    return;
  }
  recordFix(live, fix);
}

function takeNative(fixes: NativeFix[], isNative: boolean): boolean {
  const now = rideNow();
  const valid = fixes.filter(({ lat, lng }) => typeof lat === 'number' && typeof lng === 'number');
  const taken = valid.map(({ lat, lng, acc, ele, spd, hdg, t }) => ({
    coords: { latitude: lat, longitude: lng, accuracy: acc, altitude: ele, speed: spd, heading: hdg },
    timestamp: typeof t === 'number' ? t : now,
  }));
  handleFixes(taken, isNative);
  return taken.length > 0;
}

function drainNative(live: LiveState): void {
  if (live.nativeCollector && takeNative(collectorDrain(), true)) live.nativeLastFixAt = rideNow(live);
}

/** Takes over what the native sources have gathered. */
export function drainProbe(): void {
  const { live } = slot;
  if (!live) return;
  drainNative(live);
  if (live.liveSource) takeNative(probeDrain(), false);
}

function startProbeDrainTimer(): void {
  clearInterval(drainTimer);
  drainTimer = setInterval(drainProbe, DRAIN_MS);
}

function armCollector(live: LiveState): void {
  if (live.nativeCollector || live.nativeFallback !== null || !uplinkAvailable() || !collectorStart()) return;
  live.nativeCollector = true;
  live.nativeArmedAt = rideNow(live);
  live.nativeLastFixAt = 0;
  startProbeDrainTimer();
}

function disarmCollector(live: LiveState): void {
  if (!live.nativeCollector) return;
  live.nativeCollector = false;
  collectorStop();
  if (!live.liveSource) clearInterval(drainTimer);
}

/** For the rest of the recording: a collector that has fallen silent once is not trusted again. */
function giveUpCollector(live: LiveState, reason: string): void {
  live.nativeFallback = reason;
  disarmCollector(live);
  counters.err = `colFb:${reason}`.slice(0, 32);
  if (live.foregroundOnly) return;
  void inOrder(async () => {
    if (isGoing(live) && (await taskRuns())) await startTask(live);
  }).catch(() => {});
}

const taskRuns = () => backgroundTasks.locationRuns(BACKGROUND_LOCATION_TASK);

/** Also gives a running task the options that fit now. */
async function startTask(live: LiveState): Promise<void> {
  if (isGoing(live)) await backgroundTasks.startLocation(BACKGROUND_LOCATION_TASK, locationOptions(live));
}

function locationOptions(live: LiveState): LocationTaskOptions {
  armCollector(live);
  return {
    accuracy: live.nativeCollector ? 'balanced' : 'best',
    everyMs: live.nativeCollector ? BESIDE_COLLECTOR_MS : FIX_MS,
    notice: transmits(live)
      ? {
          title: 'Трансляция геопозиции',
          body: 'OSTRA.VELUND передаёт вашу позицию организатору',
          color: '#e8501a',
        }
      : { title: 'Запись поездки', body: 'OSTRA.VELUND записывает ваш трек', color: '#e8501a' },
  };
}

function endWatch(): void {
  watch?.();
  watch = null;
}

async function startWatch(live: LiveState): Promise<void> {
  endWatch();
  const end = await locationService.watch(FIX_MS, (fix) => handleFixes([fix]));
  if (isGoing(live)) watch = end;
  else end();
}

async function startLegacy(live: LiveState): Promise<void> {
  if (live.foregroundOnly) await startWatch(live);
  else if (!(await taskRuns())) await startTask(live);
}

function startProbe(live: LiveState): boolean {
  if (!isGoing(live) || !probeStart()) return false;
  live.liveSource = true;
  startProbeDrainTimer();
  return true;
}

/** Whether the server lets this phone use the live engine: its last answer, kept for the next start. */
export const rememberLiveSource = (allowed: boolean): Promise<void> =>
  secureStore.write(ALLOWED_KEY, allowed && liveProbeAvailable() ? '1' : '0').catch(() => {});
const isLiveSourceAllowed = async () => (await secureStore.read(ALLOWED_KEY).catch(() => null)) === '1';

/** Starts the best source that there is. Throws when none starts. */
export const startEngine = (live: LiveState): Promise<void> =>
  inOrder(async () => {
    const useProbe = !live.foregroundOnly && liveProbeAvailable() && (await isLiveSourceAllowed());
    if (!useProbe || !startProbe(live)) await startLegacy(live);
  });

/** Starts the source of a recording that is taken up again. Throws when it does not start. */
export const startLegacyEngine = (live: LiveState): Promise<void> => inOrder(() => startLegacy(live));

async function stopLegacy(): Promise<void> {
  endWatch();
  if (await taskRuns()) await backgroundTasks.stopLocation(BACKGROUND_LOCATION_TASK);
}

/** The system's task without a recording: left over from a start or a stop that was cut off. */
export const stopLeftoverTask = (): Promise<void> =>
  inOrder(async () => {
    if (!slot.live) await stopLegacy();
  }).catch(() => {});

/** Switches off everything that measures for a recording. Nobody need wait: the next one's sources start after it. */
export function stopSources(live: LiveState): void {
  if (live.liveSource) probeStop();
  live.liveSource = false;
  disarmCollector(live);
  clearInterval(drainTimer);
  void inOrder(stopLegacy).catch(() => {});
}

/**
 * Follows the server's choice while a recording runs. The old source ends when the new one has started: in the
 * background the system may refuse to start it.
 */
export const switchLiveSource = (live: LiveState, toLive: boolean): Promise<void> =>
  inOrder(async () => {
    if (!isGoing(live) || toLive === live.liveSource) return;
    if (toLive) {
      if (liveProbeAvailable() && startProbe(live)) await stopLegacy();
      return;
    }
    drainProbe();
    await startLegacy(live);
    probeStop();
    live.liveSource = false;
    if (!live.nativeCollector) clearInterval(drainTimer);
  }).catch(() => {});

/** Arms the collector again after a restart of the app: once for each recording. */
async function restore(live: LiveState): Promise<void> {
  if (live.foregroundOnly || live.nativeCollector || live.nativeFallback !== null || live.feedRestored)
    return;
  if (!uplinkAvailable()) return;
  live.feedRestored = true;
  await startTask(live);
}
export const restoreAndroidFeed = (live: LiveState): Promise<void> =>
  inOrder(() => restore(live)).catch(() => {});

/** Starts again what should run and does not. */
export const mendSources = (live: LiveState, switchedOn: boolean): Promise<void> =>
  inOrder(async () => {
    if (!isGoing(live)) return;
    if (live.liveSource) {
      probeStart();
      drainProbe();
    } else if (!live.foregroundOnly) {
      // Also a registered task: after a kill it has no foreground service, and begun with location off, no fixes.
      if (switchedOn) await startTask(live);
      endWatch();
    } else if (!watch && switchedOn) {
      await startWatch(live);
    }
  }).catch(() => {});

/** Moves a recording from the watch to the background task, once that is allowed. */
export const moveToBackground = (live: LiveState): Promise<boolean> =>
  inOrder(async () => {
    if (!isGoing(live) || !live.foregroundOnly) return false;
    if (!(await locationService.always.granted())) return false;
    if (!live.liveSource && !(await taskRuns())) await startTask(live);
    endWatch();
    live.foregroundOnly = false;
    return true;
  }).catch(() => false);
