import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { useSteadyLoad } from '@/core/load/steadyLoad';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { Note } from '@/ui/Note';
import { C } from '@/ui/theme';

/** Something of the race of the screen's address, asked for again and again until the screen closes. */
export function useMonitor<T>(pathOf: (eventId: string) => string, everyMs: number) {
  const { eventId } = useLocalSearchParams<{ eventId: string }>();
  const event = useApi<EventRecord>(apiPath`/events/${eventId}`, { onFocus: false }).data;
  const path = pathOf(eventId);
  const { data, error } = useSteadyLoad<T>(path, everyMs, (show) => readFresh<T>(path).then(show));
  return { eventId, event, data, error, isFirst: !data && !error };
}

/** Why the last poll brought nothing. What an earlier one brought stays below it. */
export const PollFailure = ({ error }: { error: unknown }) =>
  error ? (
    <View accessible role="alert" aria-live="polite" style={{ paddingHorizontal: 16, paddingBottom: 8 }}>
      <Note icon="warning" color={C.gold}>
        {(error as ApiError).message}
      </Note>
    </View>
  ) : null;
