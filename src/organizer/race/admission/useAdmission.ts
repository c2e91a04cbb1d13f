import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { useLoad } from '@/core/load/load';
import { type EventRecord } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { useErrorToast } from '@/ui/screen/useErrorToast';

import { readEvent } from '../../timing/reading';

/** `event` is the last one that could be read: a paid event does not become free because a request has failed. */
type Admission = { entries: Booking[]; event?: EventRecord };

async function readAdmission(eventId: string, before: Admission | undefined): Promise<Admission> {
  const [list, event] = await Promise.all([
    readFresh<Sent<{ registrations: Booking[] }>>(apiPath`/registrations/event/${eventId}`),
    readEvent(eventId).catch(() => before?.event),
  ]);
  return { entries: listOf(list.registrations), event };
}

export function useAdmission(eventId: string) {
  const query = useLoad<Admission>(eventId, (show, before) => readAdmission(eventId, before).then(show));
  useErrorToast(query.error);
  const { entries, event } = query.data ?? {};
  return { query, entries, event, isFree: Boolean(event) && !event?.priceTiers?.length, load: query.reload };
}
