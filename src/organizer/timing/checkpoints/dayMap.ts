import { listOf, sameId } from '@/core/api/record';
import { classColor } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { type LatLng } from '@/geo/distance';
import { type MapLine, type MapMarker } from '@/maps/view/types';
import { type RaceCheckpoint, type RaceRoute } from '@/race/course/records';
import { C } from '@/ui/theme';

import { type Course, PIN } from '../course';
import { readRoutes } from '../reading';
import { trackOf } from '../trackFiles';
import { marshalOf } from './points';

// What the map shows while a point of a race day is placed.

const MOST_DRAWN = 1000;
const SAME_PLACE_DEG = 0.000001;

function thinned(points: LatLng[]): LatLng[] {
  const step = Math.ceil(points.length / MOST_DRAWN);
  return step > 1 ? points.filter((_, i) => i % step === 0 || i === points.length - 1) : points;
}

const isRiddenBy = ({ classes }: RaceRoute, classIds: string[]) =>
  !classIds.length || !classes?.length || classes.some(({ id }) => classIds.includes(String(id)));

/** The routes of these classes, or all of them. Their lines are thinned; a tap snaps to any of their points. */
export async function loadGpxForMap(eventId: string, day: number, classIds: string[] = []) {
  const { routes } = await readRoutes(eventId, day);
  const lines: MapLine[] = [];
  const tracks: LatLng[][] = [];
  for (const route of listOf(routes).filter((one) => isRiddenBy(one, classIds))) {
    const points = await trackOf(route).catch(() => []); // a file out of reach is left off the map
    if (points.length) lines.push({ id: String(route.id), points: thinned(points), color: C.acc });
    tracks.push(points);
  }
  return { lines, snapPoints: tracks.flat() };
}

export const classesOf = ({ classIds }: RaceCheckpoint, classes: EventClass[]): EventClass[] =>
  classes.filter(({ id }) => listOf(classIds).some((one) => sameId(one, id)));

const coincide = (a?: RaceCheckpoint, b?: RaceCheckpoint) =>
  Boolean(a?.lat && b?.lat) &&
  Math.abs(a!.lat! - b!.lat!) < SAME_PLACE_DEG &&
  Math.abs(Number(a!.lng) - Number(b!.lng)) < SAME_PLACE_DEG;

export function markersOf(
  { start, cps, finish }: Course<RaceCheckpoint>,
  classes: EventClass[],
): MapMarker[] {
  const isLoop = coincide(start, finish);
  return [
    ...(start ? [{ ...start, name: isLoop ? 'СТАРТ/ФИНИШ' : 'СТАРТ' }] : []),
    ...(finish && !isLoop ? [{ ...finish, name: 'ФИНИШ' }] : []),
    ...cps.map((cp) => ({
      ...cp,
      classColor: classColor(classesOf(cp, classes)[0]?.name, PIN.blue),
      marshalName: marshalOf(cp)?.name,
    })),
  ];
}
