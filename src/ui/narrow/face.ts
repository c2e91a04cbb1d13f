import { isLoaded, loadAsync } from 'expo-font';

import { createStore, useStore } from '@/core/state/store';

const FACE = 'Oswald-SemiBold';
const ready = createStore(isLoaded(FACE));
let asked = false;

/** For whoever first needs it: a map asks before its badges are drawn. */
export function loadNarrowFace(): void {
  if (asked) return;
  asked = true;
  loadAsync({ [FACE]: require('./Oswald-SemiBold.ttf') }).then(
    () => ready.set(true),
    () => {}, // the phone's own face will do
  );
}

/** The narrow face of badges, headlines and large figures; a bold one of the phone until it has loaded. */
export const useNarrowFace = () =>
  useStore(ready) ? ({ fontFamily: FACE } as const) : ({ fontWeight: '800' } as const);
