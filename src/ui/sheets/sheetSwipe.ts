// Distances are pixels from the start of the drag, downwards positive; speeds are pixels per millisecond.

const PULL_UP = 0.06;
const STOPPED_MS = 80;

/** The sheet follows the finger down, and hardly gives way upwards. */
export const dragOffset = (dy: number): number => {
  'worklet';
  return dy > 0 ? dy : dy * PULL_UP;
};

/** The speed with which the finger lets the sheet go. A finger that had stopped before throws nothing. */
export const releaseSpeed = (speed: number, sinceMoveMs: number): number => {
  'worklet';
  if (sinceMoveMs > STOPPED_MS) return 0;
  return speed < 0 ? speed * PULL_UP : speed;
};

/** Whether a sheet that was let go leaves, or comes back to its place. */
export const leaves = (dy: number, speed: number): boolean => {
  'worklet';
  return dy > 100 || speed > 0.8;
};

/** The same for a handle that moves nothing while it is dragged. */
export const handleCloses = (dy: number, speed: number): boolean => {
  'worklet';
  return dy > 80 || speed > 0.7;
};

export type Claim = 'wait' | 'take' | 'leave';

/** Whom a drag belongs to: undecided yet, the sheet, or what lies in it. `ratio` is how much steeper than wide. */
export const claim = (dx: number, dy: number, least: number, ratio: number): Claim => {
  'worklet';
  if (dy > least && dy > ratio * Math.abs(dx)) return 'take';
  return Math.max(Math.abs(dx), Math.abs(dy)) > least ? 'leave' : 'wait';
};
