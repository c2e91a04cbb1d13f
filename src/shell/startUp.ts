import { orientation } from '@/platform/screen/orientation';
import { registerBackgroundLocationTask } from '@/recording';

import { initSentry } from './crashReporting';

/**
 * What must stand before anything is drawn. The system may load the app's code without a screen, to hand it positions
 * or a push: the tasks that take them are defined here.
 */
export function startUp(): void {
  initSentry();
  registerBackgroundLocationTask();
  orientation.lockPortrait().catch(() => {}); // the screen then turns with the phone
}
