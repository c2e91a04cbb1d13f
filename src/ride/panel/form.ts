// Which form the panel has, and how a drag changes it. Distances are pixels from the start of the drag, downwards
// positive; speeds are pixels per millisecond.

export type PanelForm = 'full' | 'compact';

/** Of the column in landscape, which a notch or the system's buttons push away from the edge. */
export const columnWidth = (windowWidth: number, insetRight: number): number =>
  Math.round(Math.min(400, Math.max(300, windowWidth * 0.36))) + insetRight;

/** What the usual panel needs, with the pill above it and a strip of map between them. */
const ROOM = 520;
const ROW = 64;

/** On a small phone the usual panel would leave no map. `rows`: the guide's and the friends', which not every ride has. */
export const isTight = (height: number, rows: number): boolean => height < ROOM + rows * ROW;

/** A finger that shakes, or goes sideways, drags nothing. */
export const isDrag = (dx: number, dy: number): boolean => {
  'worklet';
  return Math.abs(dy) > 10 && Math.abs(dy) > Math.abs(dx);
};

/** The panel is heavier than the finger, the more so upwards, where there is nothing to see. */
export const dragOffset = (dy: number): number => {
  'worklet';
  return dy * (dy > 0 ? 0.55 : 0.22);
};

/** What a drag leaves behind. */
export function formAfter(form: PanelForm, dy: number, speed: number): PanelForm | 'left' {
  if (dy > 80 || speed > 0.8) return form === 'full' ? 'compact' : 'left';
  if (dy < -60 || speed < -0.6) return 'full';
  return form;
}
