import { type Id, sameId } from '@/core/api/record';
import { startDay } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { type MapSpotBadge } from '@/maps/view/types';

import { type CentredSpot, hasCentre, totalWeight, weightOf } from '../framing';
import { placeOfEvent } from '../mapEvents';
import { type Spot, type SpotPlace } from '../records';
import { layerTypeOf } from './eventLayer';

/** From here on bases stand in place of their spots, and the cards follow the view. */
export const BASE_ZOOM = 8;
const APART_FROM_ZOOM = 6;
const MERGE_CELLS = 0.8;

export type Badge = MapSpotBadge & { group?: CentredSpot[]; eventId?: Id };
export type Base = SpotPlace & LatLng;

const meanOf = (spots: readonly CentredSpot[]): LatLng => ({
  lat: spots.reduce((sum, { center }) => sum + center.lat, 0) / spots.length,
  lng: spots.reduce((sum, { center }) => sum + center.lng, 0) / spots.length,
});

function firstNeighbours(means: readonly LatLng[], reach: number): [number, number] | null {
  for (const [i, a] of means.entries()) {
    for (let j = i + 1; j < means.length; j++) {
      const b = means[j]!;
      if (Math.abs(a.lat - b.lat) < reach && Math.abs(a.lng - b.lng) < reach) return [i, j];
    }
  }
  return null;
}

/** By the cells of a grid; then groups that lie close on both sides of a cell's edge are joined. */
function clusters(spots: readonly CentredSpot[], zoom: number): CentredSpot[][] {
  const cell = 100 / 2 ** zoom;
  const cells = new Map<string, CentredSpot[]>();
  for (const spot of spots) {
    const key = `${Math.round(spot.center.lat / cell)}:${Math.round(spot.center.lng / cell)}`;
    if (!cells.has(key)) cells.set(key, []);
    cells.get(key)!.push(spot);
  }
  const groups = [...cells.values()];
  for (;;) {
    const pair = firstNeighbours(groups.map(meanOf), MERGE_CELLS * cell);
    if (!pair) return groups;
    const [earlier, later] = pair;
    groups[earlier] = groups[earlier]!.concat(...groups.splice(later, 1));
  }
}

function clusterBadge(group: CentredSpot[], place: number): Badge {
  const { id, name } = group.reduce((best, spot) => (weightOf(spot) > weightOf(best) ? spot : best));
  return {
    id: `agg:${place}:${id}`,
    name: group.length > 1 ? `${name} +${group.length - 1}` : name,
    count: totalWeight(group) || group.length,
    ...meanOf(group),
    group,
    compact: true,
  };
}

export function spotBadges(spots: readonly Spot[], zoom: number, focusedId: Id | null): Badge[] {
  const shown = spots.filter(hasCentre).filter(({ id }) => !sameId(id, focusedId));
  if (zoom < APART_FROM_ZOOM) return clusters(shown, zoom).map(clusterBadge);
  const compact = zoom < BASE_ZOOM;
  return shown
    .filter(({ places }) => compact || !places?.some(isPlaced))
    .map((spot) => ({ id: spot.id, name: spot.name, count: weightOf(spot) || 1, ...spot.center, compact }));
}

/** Each once, though it may serve several spots. */
export function basesOf(spots: readonly Spot[]): Base[] {
  const bases = new Map<string, Base>();
  for (const place of spots.flatMap(({ places }) => places ?? [])) {
    if (isPlaced(place) && !bases.has(String(place.id))) bases.set(String(place.id), place);
  }
  return [...bases.values()];
}

/** Without what the catalogue adds in brackets. */
export const baseName = ({ name }: SpotPlace): string => name?.replace(/\([^]*/, '').trimEnd() || 'База';

export const baseBadge = (base: Base): Badge => ({
  kind: 'base',
  id: base.id,
  lat: base.lat,
  lng: base.lng,
  name: baseName(base),
});

export function eventBadge(event: EventRecord): Badge {
  const { icon, color } = layerTypeOf(event);
  return {
    kind: 'event',
    id: `ev:${event.id}`,
    eventId: event.id,
    name: event.title,
    date: startDay(event),
    icon,
    color,
    ...placeOfEvent(event),
  };
}
