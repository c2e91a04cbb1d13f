/*
 * Keeps the latest phone readings in one module variable and builds snapshots from them.
 * refreshDeviceState asks the platform and replaces the readings; devicePayload then combines
 * them, without waiting, with the counters, the hints and the live recording. Called alone,
 * devicePayload reports whatever was read last, while getDeviceSnapshot refreshes first. Screen
 * time counts only once startScreenClock has run.
 */
import { AppState } from 'react-native';

import { device } from '@/platform/device/device';
import { locationService } from '@/platform/location/location';

import { bgGuardAvailable, collectorStats } from './bridges';
import { type DeviceSnapshot } from './records';
import { type LiveState, rideNow, slot } from './state';

// How does the recording phone fare? Travels with live positions and tracks, for whoever looks into a lost one.

const MOVED_MS = 90_000;
const MINUTE = 60_000;

type DeviceState = Pick<DeviceSnapshot, 'app' | 'os' | 'bg' | 'svc' | 'batt' | 'low' | 'fgOnly'>;
let state: DeviceState = {};

/** Sums over the life of the process, never set back. `DeviceSnapshot` says what they count, each with a `tx` before it. */
export const counters = {
  try: 0,
  ok: 0,
  fail: 0,
  skip: 0,
  err: null as string | null,
  wake: 0,
  frc: 0,
  recv: 0,
};

/**
 * Stays without ks until somebody sets it, so the payload can leave the field out instead of
 * reporting 0.
 */
let hints: { ks?: unknown } = {};
export const setTelemetryHint = (given: { ks?: unknown }): void => {
  hints = { ...hints, ...given };
};

/**
 * Holds finished stretches only; the one still running is counted from screenOnSince, which is
 * null while the app is not active.
 */
let screenOnMs = 0;
let screenOnSince: number | null = null;
export function startScreenClock(): void {
  const note = (appState: string) => {
    if (screenOnSince !== null) screenOnMs += Date.now() - screenOnSince;
    screenOnSince = appState === 'active' ? Date.now() : null;
  };
  note(AppState.currentState);
  AppState.addEventListener('change', note);
}
/**
 * With 90,000 ms finished and 60,000 ms running, 2.5 minutes round to 3.
 */
export const screenOnMin = (): number =>
  Math.round((screenOnMs + (screenOnSince === null ? 0 : Date.now() - screenOnSince)) / MINUTE);

/** Each reading may fail alone: the others are worth having. */
const reading = <T>(ask: () => Promise<T>): Promise<T | undefined> =>
  Promise.resolve()
    .then(ask)
    .catch(() => undefined);

export async function refreshDeviceState(): Promise<void> {
  const [always, svc, batt, low] = await Promise.all([
    reading(() => locationService.always.granted()),
    reading(() => locationService.switchedOn()),
    reading(() => device.batteryLevel()),
    reading(() => device.lowPowerMode()),
  ]);
  // A failed battery reading keeps the last known level. The other readings have no such memory:
  // one that fails is missing from the new state.
  const level = batt ?? state.batt;
  state = {
    app: AppState.currentState ?? null,
    os: device.os,
    ...(always !== undefined && { bg: always ? 'always' : 'whenInUse' }),
    ...(svc !== undefined && { svc }),
    ...(level !== undefined && { batt: level }),
    ...(low !== undefined && { low }),
    ...(slot.live && { fgOnly: slot.live.foregroundOnly }),
  };
}

export const batteryNow = (): number | null => state.batt ?? null;
export const isLowPower = (): boolean => state.low === true;

/** The first reading of a recording's start: the next refresh may be half a minute away. */
export async function readFirstBattery(live: LiveState): Promise<void> {
  // A level of 0 counts as no reading here.
  const level = await reading(() => device.batteryLevel());
  if (!level) return;
  live.batt0 = level;
  state.batt ??= level;
}

const cut = (text: string, length: number) => text.slice(0, length);

/**
 * Counters such as wake, and the error, are left out while zero or null; txTry, txOk, txFail and
 * txSkip are sent even at 0. Screen minutes are those since the recording's own base, never below
 * 0.
 */
export function devicePayload(now = rideNow()): DeviceSnapshot {
  const { live } = slot;
  const { try: txTry, ok: txOk, fail: txFail, skip: txSkip, wake, frc, recv, err } = counters;
  return {
    ...state,
    txTry,
    txOk,
    txFail,
    txSkip,
    bgG: bgGuardAvailable,
    ...(wake && { txWake: wake }),
    ...(frc && { txFrc: frc }),
    ...(recv && { txRecv: recv }),
    ...(live?.uplink && { nat: 1 }),
    ...(live?.nativeCollector && { col: 1, ...collectorFields() }),
    ...(live?.nativeFallback && { colFb: cut(live.nativeFallback, 12) }),
    ...(err && { txErr: cut(err, 32) }),
    ...(live && { eng: live.liveSource ? 'live' : 'legacy' }),
    ...(live && { scr: Math.max(0, screenOnMin() - live.scrBaseMin) }),
    ...('ks' in hints && { ks: hints.ks ? 1 : 0 }),
    ...(live?.batt0 && { batt0: live.batt0 }),
    ...(live && movement(live, now)),
  };
}

/**
 * The list includes col, and these fields are spread after the payload's own col: 1, so a value
 * from the collector replaces it.
 */
const COLLECTOR_FIELDS = [
  'col',
  'colFix',
  'colErr',
  'colAge',
  'src',
  'colIdle',
  'colWd',
  'colWdWake',
  'wl',
  'ring',
] as const;

function collectorFields(): Partial<DeviceSnapshot> {
  const stats = collectorStats();
  const fields: Partial<DeviceSnapshot> = {};
  for (const name of COLLECTOR_FIELDS) {
    const value = stats?.[name];
    // Zero is kept, only null and undefined are skipped.
    if (value != null) fields[name] = typeof value === 'string' ? cut(value, 32) : value;
  }
  return fields;
}

function movement(live: LiveState, now: number): Pick<DeviceSnapshot, 'mv' | 'stopMin'> {
  // Standing for 100 s gives mv 0 and stopMin 2; a pause 10 s after the last movement gives
  // stopMin 1, because of the lower bound. Exactly 90 s unpaused still counts as moving.
  const standing = now - live.lastMovingTs;
  if (!live.paused && standing <= MOVED_MS) return { mv: 1 };
  return { mv: 0, stopMin: Math.max(1, Math.round(standing / MINUTE)) };
}

export async function getDeviceSnapshot(): Promise<DeviceSnapshot> {
  await refreshDeviceState();
  return devicePayload();
}
