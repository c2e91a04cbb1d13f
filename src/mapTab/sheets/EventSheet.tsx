/*
 * Shows one event of the map: its coloured line, title, city and distance, with a button to its
 * page and one that builds a route. `placeOfEvent` supplies the point for both the distance and
 * the route.
 */
import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { type EventRecord } from '@/events/records/event';
import { eventMeta } from '@/events/vocabulary';
import { haversineM, type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { placeOfEvent } from '@/trails/mapEvents';
import { buildRoute } from '@/ui/buildRoute';
import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Tab } from '../tab';
import { eventLine, mapKm } from '../words';
import { Head } from './parts';

export function EventSheet({
  tab,
  event,
  position,
}: {
  tab: Tab;
  event: EventRecord;
  /**
   * Null while the rider's position is not known.
   */
  position: LatLng | null;
}) {
  const place = placeOfEvent(event);
  // No text is made without the rider's position or a placed event. `isPlaced` has to stand before
  // `haversineM`, which needs both coordinates.
  const distance = position && isPlaced(place) && `${mapKm(haversineM(position, place))} от вас`;
  return (
    <>
      <Column gap={4}>
        <Txt kind="bodySm" weight="700" color={readable(eventMeta(event.type).color)}>
          {eventLine(event)}
        </Txt>
        <Head title={event.title ?? ''} sub={dotted(event.city, distance)} />
      </Column>
      <Button label="Подробнее и участие" onPress={() => tab.leaveFor(apiPath`/event/${event.id}`)} />
      <Button
        look="plain"
        label="Построить маршрут"
        icon="navigate-outline"
        onPress={() => buildRoute(place.lat, place.lng)}
      />
    </>
  );
}
