import { swallow } from '@/core/swallow';
import { backgroundTasks } from '@/platform/location/backgroundTasks';
import { type Fix } from '@/platform/location/location';

import { guarded } from './bridges';
import { counters } from './device';
import { flushStore } from './disk';
import { BACKGROUND_LOCATION_TASK, drainProbe, handleFixes } from './engines';
import { flushLive, sendHeartbeat } from './live';
import { pingActiveRecording, sendFarewells } from './ping';
import { rehydrateActiveRecording } from './recovery';
import { slot, transmits, whenGone } from './state';

// What the system asks of the app by itself, also with the phone in a pocket and no screen.

export const PUSH_WAKE_TASK = 'OSTRA_PUSH_WAKE';

const EARLY_FIXES = 300;
const WAKE_TYPES: unknown[] = ['rec-wake', 'live-wake', 'diag-wake'];

async function takeLocations(fixes: Fix[], error: string | null): Promise<void> {
  if (error !== null) return console.warn('[GPS BG]', error);
  if (slot.live) return handleFixes(fixes);
  slot.early = [...slot.early, ...fixes].slice(-EARLY_FIXES);
  if (slot.settled) return;
  // The system has killed the app and started it again for this fix, without a screen that would look for the
  // recording. The task stays open as long as the recording runs: when the last one ends, Android ends the app.
  await rehydrateActiveRecording().catch((e) => swallow(e, 'recorder: recovery'));
  if (slot.live) await whenGone(slot.live);
}

/** The server asks a phone of which it has not heard for a while to send what it holds. */
export async function wake(error: string | null): Promise<void> {
  const { live } = slot;
  if (error !== null) return;
  if (!live) return sendFarewells();
  counters.wake++;
  await guarded('push-wake', async () => {
    drainProbe();
    const works = [flushStore(live, true), pingActiveRecording()];
    if (transmits(live)) works.push(live.buffer.length ? flushLive(true) : sendHeartbeat());
    await Promise.allSettled(works);
  });
}

/** Once, while the app's code loads and before any screen: the system may call a task at once. */
export function registerBackgroundLocationTask(): void {
  backgroundTasks.defineLocation(BACKGROUND_LOCATION_TASK, takeLocations);
  backgroundTasks.definePush(PUSH_WAKE_TASK, wake);
  backgroundTasks.onPushType((type) => {
    if (slot.live && WAKE_TYPES.includes(type)) counters.recv++;
  });
}
