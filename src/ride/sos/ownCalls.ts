import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { onOwnerChange } from '@/core/api/token';
import { newestWins } from '@/core/load/newestWins';
import { createStore } from '@/core/state/store';

import { type SosAlert, type SosCall } from './alert';

// The rider's open calls at an event. They outlive the button: opened again without a network, it must not offer to call
// as if nobody had been called.

const NONE: readonly SosAlert[] = [];

function createCalls(path: string) {
  const alerts = createStore(NONE);
  const answers = newestWins();
  return {
    alerts,
    async reload(): Promise<void> {
      const isNewest = answers.ticket();
      const reply = await api.get<{ alerts?: SosAlert[] } | null>(path).catch(() => null);
      if (reply && isNewest()) alerts.set(reply.alerts ?? NONE);
    },
    /** The organiser has this one; his list may be out of reach. */
    add(call: SosCall): void {
      answers.forget();
      const number = call.type === 'OTHER' ? call.startNumber : undefined;
      alerts.set([{ id: path, type: call.type, status: 'ACTIVE', subject_start_number: number }]);
    },
    clear(): void {
      answers.forget();
      alerts.set(NONE);
    },
  };
}

const events = new Map<string, ReturnType<typeof createCalls>>();
onOwnerChange(() => events.forEach((calls) => calls.clear()));

export function ownCalls(eventId: Id): ReturnType<typeof createCalls> {
  const path = apiPath`/events/${eventId}/sos/mine`;
  if (!events.has(path)) events.set(path, createCalls(path));
  return events.get(path)!;
}
