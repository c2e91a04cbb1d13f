import { boxOfList } from '@/geo/bounds';
import { type OstraMapProps } from '@/maps/view/types';

import { centreOf, isZoomed, type ViewWindow, WHOLE_RIDE } from '../stats/axis';
import { type ChartPin, pointAtFrac } from '../stats/profile';
import { type TrackMode } from '../stats/scales';
import { type Analysis } from './analysis';

/** How the rider looks at a ride. The map, the profile and the score's kilometres all follow it. */
export type Look = {
  trackMode: TrackMode;
  view: ViewWindow;
  /** The kilometre that is chosen on the score card. */
  kmSel: number | null;
  focusBounds: OstraMapProps['focusBounds'];
  chartPin: ChartPin | null;
};

export const FIRST_LOOK: Look = {
  trackMode: null,
  view: WHOLE_RIDE,
  kmSel: null,
  focusBounds: null,
  chartPin: null,
};

const FIT_PADDING = { top: 90, bottom: 30, left: 40, right: 40 };

type Ride = Pick<Analysis, 'stats' | 'elevChart'>;

export const pointedAt = (look: Look, { stats, elevChart }: Ride, fraction: number): Look => ({
  ...look,
  chartPin: pointAtFrac(stats.elevPts, elevChart, fraction) ?? look.chartPin,
});

/** A zoomed window has the pin in its middle; on the whole ride the pin stays where it was. */
export function withView(look: Look, ride: Ride, view: ViewWindow): Look {
  const next = { ...look, view, kmSel: null };
  return isZoomed(view) ? pointedAt(next, ride, centreOf(view)) : next;
}

/** Shows that kilometre; the chosen one, chosen again, gives the whole ride back. */
export function selectKm(look: Look, ride: Ride, km: number, now: number): Look {
  const { length, points, d } = ride.stats.elevPts;
  const total = d[length - 1] ?? 0;
  if (!(total > 0)) return look;
  const fit = (shown: typeof points, name: string) => {
    const bounds = boxOfList(shown);
    return bounds ? { bounds, key: `${name}-${now}`, padding: FIT_PADDING } : look.focusBounds;
  };
  if (km === look.kmSel) return { ...withView(look, ride, WHOLE_RIDE), focusBounds: fit(points, 'all') };
  const [start, end] = [(km - 1) * 1000, km * 1000];
  const within = points.filter((_, i) => d[i]! >= start && d[i]! <= end);
  return {
    ...withView(look, ride, { from: Math.min(1, start / total), to: Math.min(1, end / total) }),
    kmSel: km,
    focusBounds: fit(within, `km${km}`),
  };
}
