import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { listOf } from '@/core/api/record';
import { useLoad } from '@/core/load/load';
import { useFrontReading, useOnReturn } from '@/core/load/screenFocus';
import { type EventRecord } from '@/events/records/event';
import { type DayRoutes } from '@/race/course/records';
import { dayOfQuery } from '@/race/results/DayTabs';
import { Note } from '@/ui/Note';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';

import { sortedClasses } from '../course';
import { NotLoaded } from '../parts';
import { readEvent, readRoutes } from '../reading';
import { ClassCard } from './ClassCard';
import { type OpenMap, RouteMap } from './RouteMap';

const NO_ROUTES: DayRoutes = {};

/** The track that each class has to follow on one race day. */
export function TracksScreen() {
  const params = useLocalSearchParams<{ eventId: string; day?: string }>();
  const { eventId } = params;
  const day = dayOfQuery(params.day);
  const { data, error, loading, reload, reloadQuietly } = useLoad<[EventRecord, DayRoutes]>(
    `${eventId} ${day}`,
    (show) => Promise.all([readEvent(eventId), readRoutes(eventId, day)]).then(show),
  );
  useOnReturn(reload); // shows a track that was recorded meanwhile
  useFrontReading(reloadQuietly);
  useErrorToast(error);
  const [event, routes = NO_ROUTES] = data ?? [];
  const [open, setOpen] = useState<OpenMap | null>(null);

  return (
    <Screen title={`GPS ТРЕКИ${day === 2 ? ' — ДЕНЬ 2' : ''}`} subtitle={event?.title}>
      <ScreenScroll>
        <Note>
          Запишите трек в приложении или импортируйте из файла (GPX, FIT/Garmin, KML, TCX). Треки используются
          для проверки правильности прохождения маршрута участниками.
        </Note>
        {data ? null : <NotLoaded error={error} loading={loading} reload={reload} />}
        {sortedClasses(event?.classes).map((raceClass) => (
          <ClassCard
            key={raceClass.id}
            eventId={eventId}
            day={day}
            raceClass={raceClass}
            routes={routes}
            reload={reload}
            classes={listOf(event?.classes)}
            onShow={(route) => setOpen({ raceClass, route })}
          />
        ))}
      </ScreenScroll>
      <RouteMap eventId={eventId} event={event} routes={routes} open={open} onClose={() => setOpen(null)} />
    </Screen>
  );
}
