export const DOUBLE_TAP_SCALE = 2.5;

export function pinchedScale(base: number, factor: number, most = 5): number {
  'worklet';
  return Math.min(most, Math.max(1, base * factor));
}

/** A pinch that ends just above 1 was meant to end at 1. */
export function isZoomed(scale: number): boolean {
  'worklet';
  return scale >= 1.05;
}

/** As far as a picture of that side may be moved before its edge comes into view. */
export function boundedOffset(offset: number, side: number, scale: number): number {
  'worklet';
  const most = (side * (scale - 1)) / 2;
  return Math.min(most, Math.max(-most, offset));
}
