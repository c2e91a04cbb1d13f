import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { ListRow } from '@/ui/ListRow';

/** For whoever works at an event, and is sent on to his work wherever else it opens: he may ride there, too. */
export const EventPageRow = ({ eventId }: { eventId: string }) => (
  <ListRow
    icon="calendar-outline"
    title="Страница события"
    sub="Ваша запись, программа, результаты"
    onPress={() => router.navigate(apiPath`/event/${eventId}?stay=1`)}
  />
);
