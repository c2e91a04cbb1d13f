import { haptic } from '@/platform/device/haptics';
import { playSound } from '@/platform/sound/sounds';

const INCOMING_EVERY_MS = 1000;
let lastIncoming = -Infinity;

/** A small confirmation. */
export const tap = (): void => haptic('light');

/** Something heavier has begun or is done: a long-press menu, a voice recording. */
export const press = (): void => haptic('heavy');

/** The rider has sent a message. */
export function sent(): void {
  haptic('medium');
  playSound('chat-out');
}

/** Messages from others have come. A burst of them is one cue. */
export function incoming(): void {
  const now = performance.now(); // not the clock of the phone, which can be set back
  if (now - lastIncoming < INCOMING_EVERY_MS) return;
  lastIncoming = now;
  haptic('success');
  playSound('chat-in');
}
