import { useEffect } from 'react';
import { AppState, DevSettings, Dimensions, PixelRatio } from 'react-native';

import { readAgain } from '@/core/load/again';
import { isAnythingUnsaved } from '@/core/state/unsaved';
import { followTimes, onNewTimes } from '@/core/time/phoneTimes';
import { uptimeMs } from '@/core/time/uptime';
import { updates } from '@/platform/device/updates';
import { readAppearance, SCHEME, schemeFor } from '@/ui/theme';
import { readUndoTime } from '@/ui/undoTime';

import { isAtWork } from './atWork';

// What has changed while the app was away takes effect by starting its code over. Never during a recording, while a
// marshal's scanner is open, or while something typed would be lost: the change waits until the first return after it.

const BURST_MS = 400;
const QUIET_AFTER_START_MS = 60_000;
const BETWEEN_CHECKS_MS = 600_000;

const fontScaleAtStart = PixelRatio.getFontScale();

export const getAppearance = readAppearance;

/** Starts the app's code over. False when it could not be started. */
export async function reload(): Promise<boolean> {
  try {
    await updates.restart();
    return true;
  } catch {
    return false;
  }
}

function onActive(work: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') work();
  });
  return () => subscription.remove();
}

const mustNotReload = () => isAtWork() || isAnythingUnsaved();

let reloading = false;

async function reloadIfFontScaleChanged(): Promise<void> {
  const scale = PixelRatio.getFontScale();
  if (reloading || !(scale > 0) || Math.abs(scale - fontScaleAtStart) < 0.01 || mustNotReload()) return;
  reloading = true;
  if (await reload()) return;
  reloading = false;
  try {
    DevSettings.reload();
  } catch {
    // The texts stay as they are until the next start.
  }
}

export function useFontScaleReload(): void {
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const schedule = () => {
      clearTimeout(timer);
      timer = setTimeout(() => void reloadIfFontScaleChanged(), BURST_MS);
    };
    const dimensions = Dimensions.addEventListener('change', schedule);
    const stop = onActive(schedule);
    return () => {
      clearTimeout(timer);
      dimensions.remove();
      stop();
    };
  }, []);
}

let checking = false;
let lastCheckAt = 0;

/** Downloads a newer update; it takes effect when the app's code next starts. */
async function checkAndFetch(): Promise<void> {
  const now = Date.now();
  if (checking || uptimeMs(now) < QUIET_AFTER_START_MS || now - lastCheckAt < BETWEEN_CHECKS_MS) return;
  if (isAtWork() || !updates.enabled) return;
  checking = true;
  lastCheckAt = now;
  try {
    if (await updates.isNewerAvailable()) await updates.download();
  } catch {
    // The next return asks again.
  } finally {
    checking = false;
  }
}

export const useUpdateOnResume = (): void => useEffect(() => onActive(() => void checkAndFetch()), []);

function applyPendingOnResume(): void {
  if (!mustNotReload() && schemeFor(readAppearance()) !== SCHEME) void reload();
}

export const useAppearanceOnResume = (): void => useEffect(() => onActive(applyPendingOnResume), []);

export const useUndoTimeOnResume = (): void =>
  useEffect(() => {
    void readUndoTime();
    return onActive(() => void readUndoTime());
  }, []);

/** On another day, or in another time zone, what is shown is drawn again in its place, and read again. */
export const useTimesOnResume = (): void =>
  useEffect(() => {
    const ends = [followTimes(), onNewTimes(readAgain)];
    return () => ends.forEach((end) => end());
  }, []);
