import { useCallback, useEffect, useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { listOf, type Sent } from '@/core/api/record';
import { newestWins } from '@/core/load/load';
import { vibrate } from '@/platform/device/vibrate';
import { type SosAlert } from '@/ride/sos/alert';

const POLL_MS = 10_000;

export const activeIn = (alerts: SosAlert[]): SosAlert[] =>
  alerts.filter(({ status }) => status === 'ACTIVE');

/** An event's calls for help. They are asked for also while another screen lies above: a new one must be felt. */
export function useAlerts(eventId: string) {
  const [read, setRead] = useState<{ alerts: SosAlert[]; at: number }>({ alerts: [], at: 0 });
  const [answers] = useState(newestWins);
  const known = useRef(new Set<string>());

  const load = useCallback(async () => {
    const counts = answers.ticket();
    const reply = await api
      .get<Sent<{ alerts: SosAlert[] }> | null>(apiPath`/events/${eventId}/sos`)
      .catch(() => null);
    if (!reply || !counts()) return;
    const alerts = listOf(reply.alerts);
    // By id, not by count: one call may have been closed and another made since the last look.
    const active = activeIn(alerts).map(({ id }) => String(id));
    if (active.some((id) => !known.current.has(id))) vibrate([0, 400, 200, 400]);
    known.current = new Set(active);
    setRead({ alerts, at: Date.now() });
  }, [eventId, answers]);

  useEffect(() => {
    void load();
    const timer = setInterval(() => void load(), POLL_MS);
    return () => {
      clearInterval(timer);
      answers.forget();
    };
  }, [load, answers]);

  return { ...read, load };
}
