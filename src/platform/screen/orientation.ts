/*
 * Locks and frees the turning of the phone's screen.
 */
import * as Screen from 'expo-screen-orientation';

import { type Orientation } from './orientation.types';

export const orientation: Orientation = {
  lockPortrait: () => Screen.lockAsync(Screen.OrientationLock.PORTRAIT_UP),
  async lockCurrent() {
    // Locks and orientations are separate enums with different numbers, so the orientation read
    // cannot be passed on as a lock.
    const { LANDSCAPE_LEFT, LANDSCAPE_RIGHT, PORTRAIT_UP } = Screen.OrientationLock;
    const now = await Screen.getOrientationAsync();
    if (now === Screen.Orientation.LANDSCAPE_LEFT) return Screen.lockAsync(LANDSCAPE_LEFT);
    // Upside down or unknown also ends upright.
    return Screen.lockAsync(now === Screen.Orientation.LANDSCAPE_RIGHT ? LANDSCAPE_RIGHT : PORTRAIT_UP);
  },
  unlock: () => Screen.unlockAsync(),
};
