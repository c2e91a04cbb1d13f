import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { onOwnerChange } from '@/core/api/token';
import { newestWins } from '@/core/load/newestWins';
import { keptTexts } from '@/core/state/kept';
import { keepingSame } from '@/core/state/same';
import { createStore } from '@/core/state/store';

import { type SosAlert, type SosCall } from './alert';

// The rider's open calls at an event. They outlive the button and the app: opened again without a network, it must not
// offer to call as if nobody had been called.

const NONE: readonly SosAlert[] = [];
const kept = keptTexts<readonly SosAlert[]>('sos');

/** Nobody still waits after such a time, and the phone may not have heard how it ended. */
const LONG_AGO_MS = 12 * 3_600_000;
const isRecent = ({ created_at }: SosAlert) => !(Date.now() - Date.parse(created_at ?? '') > LONG_AGO_MS);

function createCalls(path: string) {
  const alerts = createStore(NONE);
  const answers = newestWins();
  let file = kept(path);

  function show(now: readonly SosAlert[]): void {
    alerts.set(now);
    file.write(now.length ? now : null);
  }
  async function restore(): Promise<void> {
    const isNewest = answers.ticket();
    const left = await file.read();
    if (left && isNewest()) alerts.set(left.filter(isRecent));
  }
  void restore();

  return {
    alerts,
    async reload(): Promise<void> {
      const isNewest = answers.ticket();
      const reply = await api.get<{ alerts?: SosAlert[] } | null>(path).catch(() => null);
      if (reply && isNewest()) show(keepingSame(alerts.get(), reply.alerts ?? NONE));
    },
    /** The organiser has this one; his list may be out of reach. */
    add(call: SosCall): void {
      answers.forget();
      const number = call.type === 'OTHER' ? call.startNumber : undefined;
      const created_at = new Date().toISOString();
      show([{ id: path, type: call.type, status: 'ACTIVE', created_at, subject_start_number: number }]);
    },
    /** Another rider's phone by now: only what he has left here himself counts. */
    begin(): void {
      answers.forget();
      alerts.set(NONE);
      file = kept(path);
      void restore();
    },
  };
}

const events = new Map<string, ReturnType<typeof createCalls>>();
onOwnerChange(() => events.forEach((calls) => calls.begin()));

export function ownCalls(eventId: Id): ReturnType<typeof createCalls> {
  const path = apiPath`/events/${eventId}/sos/mine`;
  if (!events.has(path)) events.set(path, createCalls(path));
  return events.get(path)!;
}
