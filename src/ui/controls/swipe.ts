// Where a row slides under the finger, and where it comes to rest. Positions are the content's offset: 0 closed,
// −right when the actions at the right edge are uncovered, left when those at the left edge are.
// The rules run on the display thread too, hence the directives.

/** How wide the uncovered actions of each side are. */
export type Sides = { left: number; right: number };

/** Beyond its actions a row gives way by this much. */
const SLACK = 24;
const FLICK = 0.6; // pixels a millisecond
const FLICK_BACK = 0.3;

/** Whether the finger moves sideways, and does not scroll the list. */
export function isSideways(dx: number, dy: number): boolean {
  'worklet';
  return Math.abs(dx) > 10 && Math.abs(dx) > 1.6 * Math.abs(dy);
}

/** The row's offset while the finger, `dx` from where it went down, drags it. */
export function offsetOf(rest: number, dx: number, { left, right }: Sides): number {
  'worklet';
  const least = rest > 0 ? 0 : -(right + SLACK);
  const most = rest < 0 || left === 0 ? 0 : left + SLACK;
  return Math.min(most, Math.max(least, rest + dx));
}

/** Where the row comes to rest when the finger lifts at the speed `vx`. */
export function restAfter(rest: number, dx: number, vx: number, { left, right }: Sides): number {
  'worklet';
  if (rest < 0) return dx > SLACK || vx > FLICK_BACK ? 0 : -right;
  if (rest > 0) return dx < -SLACK || vx < -FLICK_BACK ? 0 : left;
  if (right && (dx < -right / 3 || (vx < -FLICK && dx < 0))) return -right;
  if (left && (dx > left / 2 || (vx > FLICK && dx > 0))) return left;
  return 0;
}
