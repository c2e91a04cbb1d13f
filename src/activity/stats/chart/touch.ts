import { centreOf, isZoomed, type ViewWindow } from '../axis';

// What fingers do to the profile. All of it runs on the display thread.

const MIN_SPAN = 0.04;
const REPORT_EVERY_MS = 100;
const TAP_TRAVEL = 6;
const DOUBLE_TAP_MS = 300;

export type Touch = ViewWindow & {
  /** Where the pin stands on the whole ride; below 0 there is none yet. */
  frac: number;
  /** The chart's width, in pixels. */
  w: number;
  panLast: number;
  pinchLast: number;
  pinching: boolean;
  /** What the fingers that are down have done so far. */
  mode: 'nothing' | 'window' | 'pin' | 'pinch';
  lastSent: number;
  lastTap: number;
};

/** What changes, and what the owner is to hear: the place pointed at, or that the window has come to rest. */
export type Step = { change: Partial<Touch>; point?: number; commit?: boolean };
type Finger = { x: number; translationX: number; translationY: number; numberOfPointers: number };

export const untouched = ({ from, to }: ViewWindow, frac = -1): Touch => ({
  from,
  to,
  frac,
  w: 1,
  panLast: 0,
  pinchLast: 1,
  pinching: false,
  mode: 'nothing',
  lastSent: 0,
  lastTap: 0,
});

function within(value: number, lowest: number, highest: number): number {
  'worklet';
  return Math.min(highest, Math.max(lowest, value));
}

function windowAt(start: number, span: number): ViewWindow {
  'worklet';
  const from = within(start, 0, 1 - span);
  return { from, to: from + span };
}

export function dragged(touch: Touch, finger: Finger, now: number): Step {
  'worklet';
  const panLast = finger.translationX;
  if (finger.numberOfPointers > 1 || touch.pinching) return { change: { panLast } };
  const width = Math.max(1, touch.w);
  const isDue = now - touch.lastSent >= REPORT_EVERY_MS;
  if (isZoomed(touch)) {
    const span = touch.to - touch.from;
    const moved = windowAt(touch.from - ((panLast - touch.panLast) / width) * span, span);
    const change: Step['change'] = { ...moved, panLast, mode: 'window' };
    return isDue ? { change: { ...change, lastSent: now }, point: centreOf(moved) } : { change };
  }
  const frac = within(finger.x / width, 0, 1);
  const change: Step['change'] = { frac, panLast, mode: 'pin' };
  return isDue || touch.mode !== 'pin' ? { change: { ...change, lastSent: now }, point: frac } : { change };
}

export function lifted(touch: Touch, finger: Finger, now: number): Step {
  'worklet';
  const change: Step['change'] = { mode: 'nothing' };
  if (touch.mode === 'window') return { change, commit: true };
  if (touch.mode === 'pin') return { change, point: touch.frac };
  // An even pinch leaves the middle of the two fingers where it was, and must not pass for a tap.
  const travel = Math.abs(finger.translationX) + Math.abs(finger.translationY);
  if (touch.mode === 'pinch' || travel > TAP_TRAVEL) return { change };
  if (now - touch.lastTap < DOUBLE_TAP_MS) return { change: { from: 0, to: 1, lastTap: now }, commit: true };
  const point = touch.from + (finger.x / Math.max(1, touch.w)) * (touch.to - touch.from);
  return { change: { lastTap: now }, point };
}

export function pinched(touch: Touch, scale: number): Step {
  'worklet';
  const ratio = scale / Math.max(0.01, touch.pinchLast);
  const span = within((touch.to - touch.from) / ratio, MIN_SPAN, 1);
  return { change: { ...windowAt(centreOf(touch) - span / 2, span), pinchLast: scale } };
}

/** The fraction of the ride under the pin; below 0 without a pin. */
export function pinnedAt(touch: Touch): number {
  'worklet';
  return isZoomed(touch) ? centreOf(touch) : touch.frac;
}

/** The pin's place across the chart, from 0 to 1. */
export function pinAcross(touch: Touch): number {
  'worklet';
  return isZoomed(touch) ? 0.5 : within(touch.frac, 0, 1);
}
