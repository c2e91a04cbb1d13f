import { useEffect, useEffectEvent, useMemo } from 'react';

import { useLoad } from '@/core/load/load';
import { classColor } from '@/events/classes';
import { type EventRecord } from '@/events/records/event';
import { type EventClass } from '@/events/records/race';
import { type LatLng } from '@/geo/distance';
import { pointsText } from '@/geo/pointsText';
import { Swatch } from '@/race/course/FilterChip';
import { type DayRoutes, type RaceRoute } from '@/race/course/records';
import { IconButton } from '@/ui/controls/IconButton';
import { Pill } from '@/ui/Pill';
import { runAction } from '@/ui/sheets';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { usualLabel } from '../course';
import { MapWindow } from '../MapWindow';
import { Waiting } from '../parts';
import { inlinePoints, trackOf } from '../trackFiles';
import { classMarkers } from './classTracks';
import { useEventPack } from './eventPack';

export type OpenMap = { raceClass: EventClass; route: RaceRoute };

type RouteMapProps = {
  eventId: string;
  event?: EventRecord;
  routes: DayRoutes;
  open: OpenMap | null;
  onClose: () => void;
};

const NO_POINTS: LatLng[] = [];

/** A class's track with its checkpoints. Keep it mounted: a download goes on after it is closed. */
export function RouteMap({ eventId, event, routes, open, onClose }: RouteMapProps) {
  const inline = inlinePoints(open?.route);
  const fileUrl = (!inline.length && open?.route.gpxUrl) || null;
  const file = useLoad<LatLng[]>(fileUrl, (show) =>
    runAction(() => trackOf(open!.route).then(show), { phrase: 'загрузить трек' }),
  );
  const isFetching = fileUrl !== null && !file.data && file.loading;
  const points = inline.length ? inline : (file.data ?? NO_POINTS);
  const markers = useMemo(() => (open ? classMarkers(open.raceClass, routes) : []), [open, routes]);

  const pack = useEventPack(eventId);
  const opened = useEffectEvent(pack.look);
  useEffect(() => (open ? opened() : undefined), [open]);

  const code = open?.raceClass.name;
  return (
    <MapWindow
      visible={open !== null}
      onClose={onClose}
      eventId={eventId}
      title="Карта маршрута"
      subtitle={event?.title}
      right={
        <>
          {pack.pct === null ? (
            <IconButton
              icon={pack.isStored ? 'cloud-done' : 'cloud-download-outline'}
              color={pack.isStored ? HUE.green : C.text}
              label={pack.isStored ? 'Удалить офлайн-карту' : 'Скачать офлайн-карту'}
              onPress={() => pack.toggle(points)}
            />
          ) : (
            <Pill label={`${pack.pct}%`} color={C.acc} />
          )}
          <Pill label={usualLabel(code)} color={classColor(code)} outlined />
        </>
      }
      map={{ gpxPoints: points, checkpoints: markers }}
      cover={isFetching ? <Waiting label="Загружаем трек..." /> : undefined}
      bar={
        points.length > 0 && (
          <>
            <Pill icon="pulse" label={pointsText(points.length)} />
            <Pill icon="location" label={`${markers.length} КП`} style={{ marginRight: 'auto' }} />
            <Swatch color={C.acc} />
            <Txt kind="caption" color={C.mu}>
              Эталонный трек
            </Txt>
          </>
        )
      }
    />
  );
}
