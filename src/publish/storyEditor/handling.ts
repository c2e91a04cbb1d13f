import { type Size } from '../crop/framing';
import { type Place, type Point } from './layers';

// What fingers do to a text or a sticker. It runs on the display thread.

/** A thumb never lands quite still. */
const TAP_POINTS = 4;
const LEAST_SCALE = 0.35;
const MOST_SCALE = 6;

export type Handling = Place & {
  /** The gestures that hold the layer. */
  pan: boolean;
  pinch: boolean;
  moved: boolean;
  panLast: Point;
  pinchLast: number;
  /** The finger, on the screen. */
  lastAbs: Point;
};

export const lyingAt = ({ x, y, scale }: Place): Handling => ({
  x,
  y,
  scale,
  pan: false,
  pinch: false,
  moved: false,
  panLast: { x: 0, y: 0 },
  pinchLast: 1,
  lastAbs: { x: 0, y: 0 },
});

export function isHeld({ pan, pinch }: Handling): boolean {
  'worklet';
  return pan || pinch;
}

export function dragged(was: Handling, translation: Point, finger: Point): Handling {
  'worklet';
  return {
    ...was,
    moved: was.moved || Math.abs(translation.x) + Math.abs(translation.y) > TAP_POINTS,
    x: was.x + translation.x - was.panLast.x,
    y: was.y + translation.y - was.panLast.y,
    panLast: translation,
    lastAbs: finger,
  };
}

/** Limited at every step, so that a pinch turned back at a limit acts at once. */
export function pinched(was: Handling, factor: number): Handling {
  'worklet';
  const scale = (was.scale * factor) / Math.max(0.01, was.pinchLast);
  return {
    ...was,
    moved: true,
    scale: Math.min(MOST_SCALE, Math.max(LEAST_SCALE, scale)),
    pinchLast: factor,
  };
}

/** What it meant, once the last finger has gone. */
export function outcomeOf({ moved, lastAbs }: Handling, window: Size): 'tap' | 'delete' | 'move' {
  if (!moved) return 'tap';
  return lastAbs.y > window.height - 130 && Math.abs(lastAbs.x - window.width / 2) < 80 ? 'delete' : 'move';
}
