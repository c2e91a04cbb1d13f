export type PanelMode = 'full' | 'compact';

const FLING_TRAVEL = 55;
/** Points a millisecond. */
const FLING_SPEED = 0.6;

export function isVertical(dx: number, dy: number): boolean {
  'worklet';
  return Math.abs(dy) > 8 && Math.abs(dy) > Math.abs(dx);
}

/** Where the panel goes when it is let go; down is positive. */
export function afterDrag(mode: PanelMode, travel: number, speed: number): PanelMode | 'leave' {
  if (travel > FLING_TRAVEL || speed > FLING_SPEED) return mode === 'full' ? 'compact' : 'leave';
  return travel < -FLING_TRAVEL || speed < -FLING_SPEED ? 'full' : mode;
}
