/*
 * Gives the rider's map settings as hooks that return a value and the function that changes it.
 * Each hook reads the stored value once, on mount, and from then on its own state leads: the
 * screen changes at once and the write follows. Two components with the same hook therefore do not
 * see each other's changes until they mount again. Course and layers are stored here, the voice by
 * the guide's module.
 */
import { useCallback, useState } from 'react';

import { newestWriter } from '@/core/state/serial';
import { haptic } from '@/platform/device/haptics';
import { secureStore } from '@/platform/storage/secureStore';
import { isVoiceOn, setVoiceOn } from '@/recording/guide/voice';
import { showToast } from '@/ui/sheets';

// How the rider likes his map, from ride to ride. What cannot be stored still holds for this one.

const MODE = 'ride_mapmode';
const LAYERS = 'ride_layers';

export type RideLayers = { tracks: boolean; bases: boolean };

/**
 * One writer for each key, made once for the module, so that remounted components share it.
 */
const storeMode = newestWriter((courseUp: boolean) => secureStore.write(MODE, courseUp ? 'course' : 'north'));
const storeLayers = newestWriter((layers: RideLayers) => secureStore.write(LAYERS, JSON.stringify(layers)));

function storedCourseUp(): boolean {
  try {
    // Only the exact word north turns course-up off; an unknown value counts as course-up, and so
    // does a failed read.
    return secureStore.readNow(MODE) !== 'north';
  } catch {
    return true;
  }
}

function storedLayers(): RideLayers {
  try {
    // A field missing from a stored record reads as false. The defaults below apply only when
    // reading or parsing throws.
    const { tracks, bases } = JSON.parse(secureStore.readNow(LAYERS) ?? '') as RideLayers;
    return { tracks: Boolean(tracks), bases: Boolean(bases) };
  } catch {
    return { tracks: true, bases: false };
  }
}

function confirm(text: string): void {
  haptic('selection');
  showToast({ text, tone: 'info' });
}

export function useCourseUp(): [courseUp: boolean, toggle: () => void] {
  const [courseUp, setCourseUp] = useState(storedCourseUp);
  const toggle = useCallback(() => {
    setCourseUp(!courseUp);
    storeMode(!courseUp).catch(() => {});
    // Tests the value from before the toggle, so the texts look swapped: course-up until now means
    // north from here on.
    confirm(courseUp ? 'Карта: север вверху' : 'Карта по ходу движения');
  }, [courseUp]);
  return [courseUp, toggle];
}

export function useVoice(): [on: boolean, toggle: () => void] {
  const [on, setOn] = useState(isVoiceOn);
  const toggle = useCallback(() => {
    setOn(!on);
    setVoiceOn(!on);
    confirm(on ? 'Голосовые подсказки выключены' : 'Голосовые подсказки включены');
  }, [on]);
  return [on, toggle];
}

export function useLayers(): [layers: RideLayers, save: (layers: RideLayers) => void] {
  const [layers, setLayers] = useState(storedLayers);
  // Takes the whole record and needs no old state, so it stays the same function and the memoised
  // sheet is not redrawn for it.
  const save = useCallback((next: RideLayers) => {
    setLayers(next);
    storeLayers(next).catch(() => {});
  }, []);
  return [layers, save];
}
