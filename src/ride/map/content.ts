/*
 * Turns the area's trails and bases, the recording, the route and its checkpoints into the records
 * that the map view draws. The functions keep no state, so callers can memoise them by their
 * input. What cannot be drawn is dropped here: a line of fewer than two points, a checkpoint
 * without a place. Prefixes in the ids keep the kinds apart once they are merged into one list.
 */
import { listOf } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { type AreaLayer, type AreaTrail } from '@/maps/offline/areaLayer';
import { type MapLine, type MapMarker, type MapPoint } from '@/maps/view/types';
import { passedRanges, type RouteGuide } from '@/recording/guide/follow';
import { sliceRoute } from '@/recording/guide/route';
import { C, tone } from '@/ui/theme';

import { type RouteCheckpoint } from '../route/route';

// The lines and pins of the ride's map.

const WIDE = ['quad', 'atv', 'sxs', 'utv', 'buggy', 'jeep', '4x4', 'car'];
const EDGE = 'rgba(8,9,12,0.85)';
export const BASE = 'base_';

/**
 * Compares the whole word in lower case: Quad is wide, while a missing or unlisted type is thin.
 */
export const isWideTrail = (vehicleType: string | null | undefined): boolean =>
  WIDE.includes(vehicleType?.toLowerCase() ?? '');

/**
 * An array of lines wins even when empty, and the preview is then ignored. Pieces of lines are not
 * measured here, so a caller must expect short ones.
 */
export const piecesOf = ({ lines, preview }: AreaTrail): LatLng[][] =>
  Array.isArray(lines) ? lines.filter(Boolean) : preview && preview.length > 1 ? [preview] : [];

function linesOfTrail(area: AreaTrail): MapLine[] {
  const { id, title, difficulty, vehicleType, icon } = area;
  const pieces = piecesOf(area);
  const trail = isWideTrail(vehicleType) ? 'wide' : 'thin';
  const shared = { trailId: id, trail, title, difficulty, vehicleType, overviewSkip: true } as const;
  // n counts the pieces before short ones are dropped, so an id does not shift when a neighbour is
  // too short.
  const drawn: MapLine[] = pieces.flatMap((points, n) =>
    points.length > 1 ? [{ ...shared, id: `area_${id}_${n}`, points }] : [],
  );
  // Without a given icon place, the middle point of the first piece by index, not by distance:
  // index 2 of 5 points. A first piece of one point draws no line but still places the icon.
  const iconAt = icon ?? pieces[0]?.[pieces[0].length >> 1];
  return iconAt ? [...drawn, { ...shared, id: `area_${id}_ic`, points: [], iconAt }] : drawn;
}

export const areaLines = (area: AreaLayer | null): MapLine[] => listOf(area?.tracks).flatMap(linesOfTrail);

/** What the guide has seen ridden greys the route's dashes out. */
export const passedLines = (guide: RouteGuide | null): MapLine[] =>
  passedRanges(guide).map(([from, to], n) => ({
    id: `ref_done_${n}`,
    points: sliceRoute(guide!.route, from, to) as MapPoint[],
    color: 'rgba(98,103,112,0.95)',
    width: 4,
    onTop: true,
  }));

export function rideLines(recorded: readonly MapPoint[], route: readonly MapPoint[], passed: MapLine[]) {
  const lines: MapLine[] = [
    { id: 'recorded', points: recorded, color: tone('#ff6a2b', '#ba4d1e'), width: 4, casing: EDGE },
    // On the light map light dashes need a dark ground.
    { id: 'ref', points: route, color: 'rgba(242,239,233,0.85)', width: 3, dashed: true, casing: '#1a1d22' },
    ...passed,
  ];
  // A recording that has just begun, or a ride without a route, leaves its line out here.
  return lines.filter(({ points }) => points!.length > 1);
}

export const rideMarkers = (own: LatLng | null, checkpoints: readonly RouteCheckpoint[]): MapMarker[] => [
  ...(own ? [{ id: 'cur', type: 'POS', name: 'Вы здесь', lat: own.lat, lng: own.lng }] : []),
  ...checkpoints.filter(isPlaced).map(({ id, type, name, lat, lng }) => ({
    id: `cp_${id}`,
    type: type || 'CP',
    name: name || 'КП',
    lat,
    lng,
  })),
];

/**
 * RideMap finds a pressed base again by comparing BASE + id with the marker's id, so both places
 * must build it alike.
 */
export const baseMarkers = (area: AreaLayer | null): MapMarker[] =>
  listOf(area?.bases).map(({ id, name, lat, lng }) => ({
    id: BASE + id,
    type: 'EVENT',
    name,
    lat,
    lng,
    ...({ icon: 'home', classColor: C.gold, overviewSkip: true } as const),
  }));
