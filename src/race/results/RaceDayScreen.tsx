import { useLocalSearchParams } from 'expo-router';
import { type ReactNode, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { isTwoDay, tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { Screen } from '@/ui/screen';

import { dayOfQuery, DayTabs } from './DayTabs';

export type RaceDay = {
  eventId: string;
  day: number;
  twoDay: boolean;
  setDay: (day: number) => void;
  /** The race's: its riders read all its times in it. */
  zone: string;
};

/** The frame of a screen that shows one day of the race in its route: the race's name, and the choice of the day. */
export function RaceDayScreen({ title, children }: { title: string; children: (day: RaceDay) => ReactNode }) {
  const query = useLocalSearchParams<{ id: string | string[]; day?: string | string[] }>();
  const eventId = [query.id].flat()[0] ?? '';
  const [day, setDay] = useState(dayOfQuery(query.day));
  const event = useApi<EventRecord>(eventId ? apiPath`/events/${eventId}` : null, { onFocus: false }).data;
  const twoDay = Boolean(event && isTwoDay(event));
  return (
    <Screen title={title} subtitle={event?.title} fallback={apiPath`/event/${eventId}`}>
      {twoDay ? (
        <DayTabs day={day} onChange={setDay} style={{ marginHorizontal: 16, marginBottom: 10 }} />
      ) : null}
      {children({ eventId, day, twoDay, setDay, zone: tzOf(event) })}
    </Screen>
  );
}
