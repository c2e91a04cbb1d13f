import { AppState } from 'react-native';

import { onSignedIn } from '@/core/session/session';

import { flush } from './queue';

/**
 * A marshal who has gone home may never open his scanner again. What it has left on the phone is sent whenever the app
 * comes to the front, and when somebody signs in: an expired sign-in has kept it there.
 */
export function sendLeftMarks(): void {
  void flush();
  onSignedIn(flush);
  AppState.addEventListener('change', (state) => {
    if (state === 'active') void flush();
  });
}
