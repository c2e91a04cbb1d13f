import { useEffect, useSyncExternalStore } from 'react';

import { api } from '@/core/api/client';
import { type AppConfig, lastAppConfig, readAppConfig } from '@/core/session/appConfig';
import { appVersion } from '@/platform/device/appInfo';
import { nativeVersion } from '@/platform/device/nativeVersion';
import { updates } from '@/platform/device/updates';

import { firstVersion, versionBelow } from './versions';

// Whether the map has a button in the dock, and whether a ride runs inside the map tab. The installed app must be new
// enough, and the server must have switched it on.

const FIRST_VERSION = '2.7.0';
const FRESH_MS = 60_000;
const REUSE_MS = 1000;

/** Whether the first readable one of the versions is recent enough. */
export function isRuntimeReady(...versions: unknown[]): boolean {
  const version = firstVersion(versions);
  return version !== null && !versionBelow(version, FIRST_VERSION);
}

export const UNIFIED_RUNTIME = isRuntimeReady(updates.runtimeVersion, nativeVersion, appVersion);

type Flags = { unifiedMap: boolean; rideInMap: boolean };
const flagsOf = ({ unifiedMap, rideInMap }: AppConfig): Flags => ({
  unifiedMap: Boolean(unifiedMap),
  rideInMap: Boolean(rideInMap),
});

let flags: Flags | null = null;
const listeners = new Set<() => void>();

/** Until the first refresh has ended, the reply that somebody else has got decides, or the last of an earlier run. */
function known(): Flags | null {
  if (flags || !UNIFIED_RUNTIME) return flags;
  const config = api.peek<AppConfig | null>('/app-config') ?? lastAppConfig();
  if (typeof config?.unifiedMap === 'boolean') flags = flagsOf(config);
  return flags;
}

export const isUnifiedOn = (): boolean => known()?.unifiedMap === true;
export const isRideInMapOn = (): boolean => isUnifiedOn() && flags?.rideInMap === true;

let refreshing: Promise<boolean> | null = null;

/** Asks the server. Never rejects: without an answer everything stays as it was. */
export function refreshUnified(): Promise<boolean> {
  if (!UNIFIED_RUNTIME) return Promise.resolve(false);
  refreshing ??= refresh();
  return refreshing;
}

async function refresh(): Promise<boolean> {
  try {
    const config = await readAppConfig(FRESH_MS);
    if (config) flags = flagsOf(config);
    for (const listener of [...listeners]) listener();
  } catch {
    // Asked again when the tabs are next opened.
  }
  setTimeout(() => (refreshing = null), REUSE_MS);
  return isUnifiedOn();
}

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

export function useUnifiedMap(): boolean {
  useEffect(() => void refreshUnified(), []);
  return useSyncExternalStore(subscribe, isUnifiedOn, isUnifiedOn);
}
