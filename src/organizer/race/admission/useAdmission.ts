import { useCallback, useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { newestWins } from '@/core/load/load';
import { type EventRecord } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { showError } from '@/ui/sheets';

/** `event` is the last one that could be read: a paid event does not become free because a request has failed. */
type Held = { entries?: Booking[]; event?: EventRecord; error?: unknown };

export function useAdmission(eventId: string) {
  const [held, hold] = useState<Held>({});
  const [answers] = useState(newestWins);

  /** Never rejects. */
  const load = useCallback(async () => {
    const counts = answers.ticket();
    try {
      const [list, event] = await Promise.all([
        readFresh<Sent<{ registrations: Booking[] }>>(apiPath`/registrations/event/${eventId}`),
        api.get<EventRecord | null>(apiPath`/events/${eventId}`).catch(() => null),
      ]);
      if (counts()) hold((now) => ({ entries: listOf(list.registrations), event: event ?? now.event }));
    } catch (error) {
      if (!counts()) return;
      hold((now) => ({ ...now, error }));
      showError(error);
    }
  }, [eventId, answers]);

  useEffect(() => {
    void load();
    return answers.forget;
  }, [load, answers]);

  return { ...held, isFree: Boolean(held.event) && !held.event?.priceTiers?.length, load };
}
