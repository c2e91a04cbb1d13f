export type Scrim = {
  /** Three channels, as in the palette's `canvasRgb`: "11,12,15". */
  rgb?: string;
  /** Opacity at the opaque edge. */
  alpha?: number;
  /** The exponent of the fall-off: the larger, the sooner it clears. */
  curve?: number;
  /** The opaque edge: the start of the axis ("top", or left when it lies), or its end. */
  from?: 'top' | 'bottom';
  /** Clear at both ends and opaque in the middle. */
  symmetric?: boolean;
};

type Stops = { colors: [string, string, ...string[]]; locations: [number, number, ...number[]] };

/** A straight fade shows its edge; this one thins out. */
export function scrimStops({
  rgb = '0,0,0',
  alpha = 0.6,
  curve = 1.7,
  from = 'top',
  symmetric = false,
}: Scrim): Stops {
  const at = (opacity: number) => `rgba(${rgb},${opacity})`;
  if (symmetric) return { colors: [at(0), at(alpha), at(0)], locations: [0, 0.5, 1] };
  const thinned = (t: number) => at(Number((alpha * (1 - t) ** curve).toFixed(3)));
  const colors: Stops['colors'] = [at(alpha), thinned(0.25), thinned(0.5), thinned(0.75), at(0)];
  return {
    colors: from === 'top' ? colors : (colors.reverse() as Stops['colors']),
    locations: [0, 0.25, 0.5, 0.75, 1],
  };
}
