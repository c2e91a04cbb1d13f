import { useLocalSearchParams } from 'expo-router';
import { type ReactNode, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { isTwoDay, tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { Loaded, Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';

import { dayOfQuery, DayTabs } from './DayTabs';

export type RaceDay = {
  eventId: string;
  day: number;
  twoDay: boolean;
  setDay: (day: number) => void;
  /** The race's: its riders read all its times in it. */
  zone: string;
};

/**
 * The frame of a screen that shows one day of the race in its route: the race's name, and the choice of the day. Without
 * the race nobody knows its zone, and every time would be wrong.
 */
export function RaceDayScreen({ title, children }: { title: string; children: (day: RaceDay) => ReactNode }) {
  const params = useLocalSearchParams<{ id: string | string[]; day?: string | string[] }>();
  const eventId = [params.id].flat()[0] ?? '';
  const [day, setDay] = useState(dayOfQuery(params.day));
  const query = useApi<EventRecord>(eventId ? apiPath`/events/${eventId}` : null, { onFocus: false });
  return (
    <Screen title={title} subtitle={query.data?.title} fallback={apiPath`/event/${eventId}`}>
      <Loaded query={query} placeholder={<Spinner size="large" style={{ flex: 1 }} />}>
        {(event) => {
          const twoDay = isTwoDay(event);
          return (
            <>
              {twoDay ? (
                <DayTabs day={day} onChange={setDay} style={{ marginHorizontal: 16, marginBottom: 10 }} />
              ) : null}
              {children({ eventId, day, twoDay, setDay, zone: tzOf(event) })}
            </>
          );
        }}
      </Loaded>
    </Screen>
  );
}
