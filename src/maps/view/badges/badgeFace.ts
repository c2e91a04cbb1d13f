import { isLoaded, loadAsync } from 'expo-font';

import { createStore, useStore } from '@/core/state/store';

const FACE = 'Oswald_600SemiBold';
const ready = createStore(isLoaded(FACE));
let asked = false;

/** For the first map, so that the badges find their face ready. */
export function loadBadgeFace(): void {
  if (asked) return;
  asked = true;
  loadAsync({ [FACE]: require('@expo-google-fonts/oswald/600SemiBold/Oswald_600SemiBold.ttf') }).then(
    () => ready.set(true),
    () => {}, // the phone's own face will do
  );
}

/** The narrow face of figures and initials on badges; a bold one of the phone until it has loaded. */
export const useBadgeFace = () =>
  useStore(ready) ? ({ fontFamily: FACE } as const) : ({ fontWeight: '800' } as const);
