/** From this offset on, letting go starts a reply. */
export const ARMED_AT = 52;
const FARTHEST = 78;

/** Anything else is left to the list. */
export function isReplySwipe(dx: number, dy: number): boolean {
  'worklet';
  return dx < -10 && Math.abs(dx) > 1.8 * Math.abs(dy);
}

/** How far the row gives way to a pull: ever less, like a rubber band. */
export function replyOffset(pull: number): number {
  'worklet';
  return FARTHEST * (1 - Math.exp(-Math.max(0, pull) / 70));
}
