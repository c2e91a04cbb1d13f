/*
 * Works out which part of the earth to show: where a free map starts, the box around its content,
 * and the route together with the rider. Boxes run west, south, east, north, and null means that
 * there is nothing to frame.
 */
import { getBounds, union, widened, zoomForBounds } from '@/geo/bounds';
import { isOnEarth, isPlaced } from '@/geo/place';
import { type Box, type LngLat } from '@/platform/map/surface.types';

import { type OstraMapProps } from './types';

/**
 * Longitude first, as everywhere in LngLat.
 */
const MOSCOW: LngLat = [37.618423, 55.751244];

export type Content = {
  [name in 'checkpoints' | 'gpxPoints' | 'gpxTracks' | 'riders']: NonNullable<OstraMapProps[name]>;
};

/** The box of all that the map shows, the places of its catalogue apart. */
export const contentBox = ({ checkpoints, gpxPoints, gpxTracks, riders }: Content): Box | null =>
  getBounds(
    checkpoints.filter(isPlaced),
    gpxPoints,
    ...gpxTracks.map(({ points }) => points ?? []),
    riders.filter(isPlaced),
  );

/**
 * A valid region wins over the content; a zoom of 0 in it counts as missing and becomes 12.
 */
export function startFrame(region: OstraMapProps['initialRegion'], content: Box | null) {
  if (region && isOnEarth(region))
    return { center: [region.lng, region.lat] as LngLat, zoom: region.zoom || 12 };
  if (!content) return { center: MOSCOW, zoom: 9 };
  const [west, south, east, north] = content;
  return { center: [(west + east) / 2, (south + north) / 2] as LngLat, zoom: zoomForBounds(content) };
}

/** The route with the rider on it. */
export function overviewBox(
  { checkpoints, gpxPoints, gpxTracks }: Omit<Content, 'riders'>,
  rider: OstraMapProps['recenterTo'],
): Box | null {
  // Lines and markers with overviewSkip are left out, so that they do not widen the view.
  const box = getBounds(
    isPlaced(rider) ? [rider] : [],
    ...gpxTracks.filter((line) => !line.overviewSkip).map(({ points }) => points ?? []),
    checkpoints.filter((marker) => !marker.overviewSkip).filter(isPlaced),
    gpxPoints,
  );
  if (!box) return null;
  const [west, south, east, north] = box;
  // A route 0.1 degrees wide and 0.04 high gets a margin of 0.015. A single point has no extent,
  // and 0.002 keeps its box from being empty.
  return widened(box, Math.max((east - west) * 0.15, (north - south) * 0.15, 0.002));
}

/**
 * Without a placed point the very same box comes back, null included.
 */
export const withPoint = (box: Box | null, point: OstraMapProps['selectedPoint']): Box | null =>
  isPlaced(point) ? union([box, getBounds([point])]) : box;
