import { useEffect, useSyncExternalStore } from 'react';

import { api } from '@/core/api/client';
import { type AppConfig } from '@/core/session/appConfig';
import { appVersion } from '@/platform/appInfo';
import { nativeVersion } from '@/platform/nativeVersion';
import { updates } from '@/platform/updates';

// Whether the map has a button in the dock, and whether a ride runs inside the map tab. The installed app must be new
// enough, and the server must have switched it on.

const FIRST_VERSION = '2.7.0';
const FRESH_MS = 60_000;
const REUSE_MS = 1000;

const asVersion = (text: unknown): string | null => {
  const version = typeof text === 'string' ? text.trim() : '';
  return /^\d+(\.\d+)*$/.test(version) ? version : null;
};

/** Whether the first readable one of the versions is recent enough. */
export function isRuntimeReady(...versions: unknown[]): boolean {
  const version = versions.map(asVersion).find((text) => text !== null);
  if (!version) return false;
  const parts = version.split('.').map(Number);
  const needed = FIRST_VERSION.split('.').map(Number);
  for (let i = 0; i < Math.max(parts.length, needed.length); i++) {
    const ahead = (parts[i] ?? 0) - (needed[i] ?? 0);
    if (ahead !== 0) return ahead > 0;
  }
  return true;
}

export const UNIFIED_RUNTIME = isRuntimeReady(updates.runtimeVersion, nativeVersion, appVersion);

type Flags = { unifiedMap: boolean; rideInMap: boolean };
const flagsOf = (config: AppConfig | null | undefined): Flags => ({
  unifiedMap: Boolean(config?.unifiedMap),
  rideInMap: Boolean(config?.rideInMap),
});

let flags: Flags | null = null;
const listeners = new Set<() => void>();

/** Until the first refresh has ended, the reply that somebody else has got decides. */
function known(): Flags | null {
  if (flags || !UNIFIED_RUNTIME) return flags;
  const config = api.peek<AppConfig | null>('/app-config');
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
    flags = flagsOf(await api.swr<AppConfig | null>('/app-config', FRESH_MS));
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
