import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { consoleOf } from '@/race/page/console';
import { dayOfQuery } from '@/race/results/DayTabs';
import { ResultsTable } from '@/race/results/ResultsTable';
import { Screen } from '@/ui/screen';

import { RejectedMarks } from './RejectedMarks';

/** The organiser's sheet of one day of a race. */
export function RaceResultsScreen() {
  const { id = '', day: asked } = useLocalSearchParams<{ id?: string; day?: string }>();
  const day = dayOfQuery(asked);
  const event = useApi<EventRecord>(id ? apiPath`/events/${id}` : null, { onFocus: false }).data;
  const [accepted, setAccepted] = useState(0);
  return (
    <Screen title={`РЕЗУЛЬТАТЫ ДНЯ ${day}`} subtitle={event?.title} fallback={consoleOf(id)}>
      {id ? (
        <RejectedMarks
          eventId={id}
          event={event}
          day={day}
          onAccepted={() => setAccepted((count) => count + 1)}
        />
      ) : null}
      <ResultsTable mode="race" eventId={id} day={day} generation={accepted} />
    </Screen>
  );
}
