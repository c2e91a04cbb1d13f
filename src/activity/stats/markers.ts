/*
 * Turns a ride's points, its two record places and the chart's pin into the list of map markers.
 * Start and finish come straight from the first and last point. The other three may be null and
 * drop out at the end, so the list holds two to five.
 */
import { type LatLng } from '@/geo/distance';
import { type MapMarker } from '@/maps/view/types';
import { type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { type ChartPin } from './profile';
import { type RideStats } from './rideStats';
import { ACCENT } from './scales';

const placeOf = ({ lat, lng }: LatLng) => ({ lat: Number(lat), lng: Number(lng) });

const mark = (id: string, at: LatLng, name: string, icon: IconName, classColor: string): MapMarker => ({
  id,
  name,
  icon,
  classColor,
  ...placeOf(at),
});

/**
 * The pulse is left out when null and also when 0.
 */
const pinName = ({ ele, d, hr }: ChartPin) =>
  `${Math.round(ele)} м · ${(d / 1000).toFixed(1)} км${hr ? ` · ♥ ${hr}` : ''}`;

export function buildMarkers(
  points: readonly LatLng[],
  { maxSpdPt: fastest, maxElePt: highest }: Pick<RideStats, 'maxSpdPt' | 'maxElePt'>,
  pin: ChartPin | null,
): MapMarker[] {
  // A single point would be start and finish at once, so there are no markers, not even the pin.
  if (points.length < 2) return [];
  return [
    { id: 'start', type: 'START', name: 'Старт', ...placeOf(points[0]!), order: 0 },
    { id: 'finish', type: 'FINISH', name: 'Финиш', ...placeOf(points.at(-1)!), order: 1 },
    fastest &&
      mark('maxspd', fastest, `Макс. скорость ${Math.round(fastest.kmh)} км/ч`, 'speedometer', C.red),
    highest && mark('maxele', highest, `Высшая точка ${Math.round(highest.ele)} м`, 'triangle', C.pur),
    pin && mark('chartpin', pin, pinName(pin), 'location', ACCENT),
  ].filter((marker) => marker !== null);
}
