import { AppState } from 'react-native';

import { flush } from './queue';

/**
 * A marshal who has gone home may never open his scanner again. What it has left on the phone is sent whenever the app
 * comes to the front.
 */
export function sendLeftMarks(): void {
  void flush();
  AppState.addEventListener('change', (state) => {
    if (state === 'active') void flush();
  });
}
