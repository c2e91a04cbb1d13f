import { listOf, sameId } from '@/core/api/record';
import { classColor, classLabel } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { isPlaced } from '@/geo/place';
import { type MapMarker } from '@/maps/view/types';
import { type DayRoutes, type RaceRoute } from '@/race/course/records';
import { C } from '@/ui/theme';

import { courseOf, PIN, routeOfClass, usualLabel } from '../course';
import { inlinePoints } from '../trackFiles';

const MOST_OFFERED = 4;

export const hasTrack = (route: RaceRoute | undefined): boolean =>
  inlinePoints(route).length > 0 || Boolean(route?.gpxUrl);

export const trackName = ({ name }: EventClass, day: number): string =>
  `Трек ${usualLabel(name)} (День ${day})`;

/** The classes whose track this one may take over, in the event's own order. */
export const lendersOf = (taker: EventClass, classes: EventClass[], { routes }: DayRoutes) =>
  classes
    .map((raceClass) => ({ raceClass, route: routeOfClass(routes, raceClass.id)! }))
    .filter(({ raceClass, route }) => raceClass.id !== taker.id && hasTrack(route))
    .slice(0, MOST_OFFERED);

/** What goes when the track of a class is deleted: it may be the track of others as well. */
export function lossWith(route: RaceRoute, { id }: EventClass, { routes }: DayRoutes): string {
  const others = listOf(route.classes).filter((one) => !sameId(one.id, id));
  const names = others.map(({ name }) => `«${classLabel(name)}»`).join(', ');
  return [
    names && `По нему ${others.length > 1 ? 'едут и классы' : 'едет и класс'} ${names}.`,
    listOf(routes).length === 1 &&
      listOf(route.checkpoints).length > 0 &&
      'Это последний трек дня: с ним из редактора уйдут и все КП.',
    'Это действие нельзя отменить',
  ]
    .filter(Boolean)
    .join(' ');
}

/** The points that the class has to pass, as far as they are placed. */
export function classMarkers({ id, name }: EventClass, routes: DayRoutes): MapMarker[] {
  const { start, cps, finish } = courseOf(routes);
  const passed = cps.filter(
    ({ isGlobal, classIds }) =>
      isGlobal || !classIds?.length || listOf(classIds).some((one) => sameId(one, id)),
  );
  return [
    start && { ...start, name: 'СТАРТ', classColor: PIN.green },
    ...passed.map((cp) => ({ ...cp, classColor: classColor(name, PIN.blue) })),
    finish && { ...finish, name: 'ФИНИШ', classColor: C.acc },
  ].filter(isPlaced);
}
