import { onSignInLost } from '@/core/api/token';
import { clearAppBadge } from '@/core/push/badge';
import { leavePush } from '@/core/push/registration';
import { onSignedOut } from '@/core/session/session';
import { noteStart } from '@/core/time/uptime';
import { push } from '@/platform/notices/push';
import { colourEmoji } from '@/platform/screen/emoji';
import { orientation } from '@/platform/screen/orientation';
import { startRideEngine } from '@/recording';

import { initSentry } from './crashReporting';

/**
 * What must stand before anything is drawn. A module's top level runs at its first use, or never: whatever has to
 * happen at the start is called from here. The system may load the app's code without a screen, to hand it positions
 * or a push, and every such wake-up pays for all of this.
 */
export function startUp(): void {
  noteStart();
  initSentry();
  startRideEngine();
  push.showWhileInFront();
  colourEmoji();
  onSignedOut(() => clearAppBadge());
  onSignInLost(() => void leavePush());
  orientation.lockPortrait().catch(() => {}); // the screen then turns with the phone
}
