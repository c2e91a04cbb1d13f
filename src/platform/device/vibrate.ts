import { Vibration } from 'react-native';

import { type Vibrate } from './vibrate.types';

export const vibrate: Vibrate = (pattern) => {
  try {
    Vibration.vibrate(typeof pattern === 'number' ? pattern : [...pattern]);
  } catch {
    // A phone without a motor stays still.
  }
};
