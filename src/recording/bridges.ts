/*
 * Puts each call to an optional native module through one of two helpers, so callers get plain
 * values and need no checks of their own. Questions go through answer, which puts a fixed fallback
 * in place of a throw, null or undefined. Most commands to the uplink go through tell, which
 * returns nothing and hands a throw to swallow. The collector has no module of its own: its calls
 * go to the uplink module.
 */
import { swallow } from '@/core/swallow';
import { nativeModules } from '@/platform/native/nativeModules';
import { type CollectorStats, type NativeFix, type UplinkStats } from '@/platform/native/nativeModules.types';

import { type DeviceSnapshot } from './records';
import { type PositionReport } from './state';

// The app's own native modules, as the recorder may count on them: no call throws, and a module that is missing,
// incomplete or failing answers as one that can do nothing.

const { BackgroundGuard: guard, LiveUpdatesProbe: probe, LiveUplink: uplink } = nativeModules;

/**
 * Only null and undefined give way to the fallback; false, 0 and an empty list pass through as
 * real answers. The error itself is dropped.
 */
function answer<T>(call: () => T | null | undefined, otherwise: T): T {
  try {
    return call() ?? otherwise;
  } catch {
    return otherwise;
  }
}

function tell(call: () => void, name: string): void {
  try {
    call();
  } catch (error) {
    swallow(error, `liveUplink: ${name} (нативный)`);
  }
}

export const bgGuardAvailable = guard !== null;
/** The id for `bgEnd`, or -1. */
export const bgBegin = (name?: string): number => answer(() => guard?.begin(String(name || 'task')), -1);
/**
 * A failed bgBegin gave -1, which stops here, so callers may end whatever id they hold.
 */
export const bgEnd = (id: number): void => answer(() => (id >= 0 ? guard?.end(id) : undefined), undefined);
export const bgRemaining = (): number => answer(() => guard?.remaining(), -1);
export const bgActivityStart = (): boolean => answer(() => guard?.activityStart?.() === true, false);
export const bgActivityStop = (): void => answer(() => guard?.activityStop?.(), undefined);

/** Runs a work that must end even when the app leaves the screen meanwhile. */
export async function guarded<T>(name: string, work: () => Promise<T>): Promise<T> {
  // The work runs even when this gives -1. The await below matters: without it, the guard would
  // end while the work is still pending.
  const id = bgBegin(name);
  try {
    return await work();
  } finally {
    bgEnd(id);
  }
}

export const liveProbeAvailable = (): boolean => answer(() => probe?.isSupported?.() === true, false);
export const probeStart = (): boolean => answer(() => probe?.start?.() === true, false);
export const probeStop = (): void => answer(() => probe?.stop?.(), undefined);
export const probeDrain = (): NativeFix[] => answer(() => probe?.drain?.(), []);

/**
 * Support alone is not enough: configure and enqueue must exist too.
 */
export const uplinkAvailable = (): boolean =>
  answer(() => Boolean(uplink?.configure && uplink.enqueue) && uplink?.isSupported?.() === true, false);
export const uplinkConfigure = (to: { url: string; token: string; device?: DeviceSnapshot }): boolean =>
  answer(() => uplink?.configure?.(to.url, to.token, JSON.stringify(to.device ?? {})) === true, false);
export const uplinkSetDevice = (device: DeviceSnapshot): void =>
  tell(() => uplink?.setDevice?.(JSON.stringify(device)), 'setDevice');
/**
 * An empty list gives -1 without a native call, the same answer as a failure.
 */
export const uplinkEnqueue = (positions: PositionReport[]): number =>
  positions.length ? answer(() => uplink?.enqueue?.(JSON.stringify(positions)), -1) : -1;
export const uplinkHeartbeat = (position: { lat: number; lng: number; t: string }): void =>
  tell(() => uplink?.heartbeat?.(JSON.stringify(position)), 'heartbeat');
export const uplinkFlush = (): void => tell(() => uplink?.flush?.(), 'flush');
export const uplinkStats = (): UplinkStats | null => answer(() => uplink?.stats?.(), null);
export const uplinkStop = (final: boolean): void => tell(() => uplink?.stop?.(final), 'stop');

export const collectorStart = (): boolean => answer(() => uplink?.collectorStart?.() === true, false);
export const collectorStop = (): void => tell(() => uplink?.collectorStop?.(), 'collectorStop');
export const collectorDrain = (): NativeFix[] => answer(() => uplink?.drain?.(), []);
export const collectorStats = (): CollectorStats | null => answer(() => uplink?.collectorStats?.(), null);
