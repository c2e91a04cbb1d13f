import { AppState } from 'react-native';

import { swallow } from '@/core/swallow';

import { autoStopDayEnd } from './dayEnd';
import { refreshDeviceState } from './device';
import { flushStore } from './disk';
import { flushLive, sendHeartbeat, uplinkSync } from './live';
import { holds, isDayOver, rideNow, slot, transmits } from './state';

// What happens to a recording while no fix moves it on: its rider rests, its day ends, its app leaves the screen.

const TICK_MS = 30_000;
/** A timer that runs may be this late. */
const LATE_MS = 3000;

const quietly = (work: Promise<unknown>) => void work.catch((error) => swallow(error, 'recorder: watchdog'));

let watchdog: ReturnType<typeof setInterval> | undefined;
let lastTick = 0;

export function startLiveWatchdog(): void {
  clearInterval(watchdog);
  lastTick = rideNow();
  watchdog = setInterval(() => quietly(liveTick()), TICK_MS);
}

export function stopLiveWatchdog(): void {
  clearInterval(watchdog);
  watchdog = undefined;
}

/**
 * The phone stops an app's timers while it is not in front, but still delivers its fixes. They do the watchdog's work
 * then, so that a rider who rests with the phone in a pocket is not taken for lost.
 */
export function tickWithFix(now: number): void {
  const isAsleep = watchdog !== undefined && now - lastTick > TICK_MS + LATE_MS;
  if (isAsleep) quietly(liveTick());
}

export async function liveTick(): Promise<void> {
  const { live } = slot;
  if (!live) return stopLiveWatchdog();
  const before = lastTick;
  const now = (lastTick = rideNow(live));
  // A clock that has jumped over midnight, and one that has slept through it, leave it to the next fix.
  const isAwake = now - before <= TICK_MS + LATE_MS;
  if (isAwake && before < live.dayEndTs && isDayOver(live, now)) return autoStopDayEnd();
  await refreshDeviceState();
  if (!holds(live)) return;
  if (live.uplink) return uplinkSync(live);
  if (!transmits(live)) return;
  if (live.buffer.length) await flushLive();
  if (holds(live) && !live.buffer.length && now - live.lastFlush > TICK_MS) await sendHeartbeat();
}

let leaving: { remove(): void } | null = null;

/** An app that leaves the screen may be killed at any moment: what it holds goes out first. */
export function startBgFlushListener(): void {
  leaving ??= AppState.addEventListener('change', (state) => {
    const { live } = slot;
    if (!live || (state !== 'background' && state !== 'inactive')) return;
    void flushStore(live, true);
    if (transmits(live) && live.buffer.length) quietly(flushLive());
  });
}

export function stopBgFlushListener(): void {
  leaving?.remove();
  leaving = null;
}
