import * as Screen from 'expo-screen-orientation';

import { type Orientation } from './orientation.types';

export const orientation: Orientation = {
  lockPortrait: () => Screen.lockAsync(Screen.OrientationLock.PORTRAIT_UP),
  unlock: () => Screen.unlockAsync(),
};
