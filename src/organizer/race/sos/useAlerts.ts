import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { useSteadyLoad } from '@/core/load/steadyLoad';
import { vibrate } from '@/platform/device/vibrate';
import { type SosAlert } from '@/ride/sos/alert';

const POLL_MS = 10_000;

export const activeIn = (alerts: SosAlert[]): SosAlert[] =>
  alerts.filter(({ status }) => status === 'ACTIVE');

/** An event's calls for help. They are asked for also while another screen lies above: a new one must be felt. */
export function useAlerts(eventId: string) {
  const path = apiPath`/events/${eventId}/sos`;
  const [felt] = useState(() => new Set<string>());
  const { data, reload } = useSteadyLoad<{ alerts: SosAlert[]; at: number }>(path, POLL_MS, async (show) => {
    const alerts = listOf((await readFresh<Sent<{ alerts: SosAlert[] }>>(path)).alerts);
    // By id, not by count: one call may have been closed and another made since the last look.
    const fresh = activeIn(alerts).filter(({ id }) => !felt.has(String(id)));
    for (const { id } of fresh) felt.add(String(id));
    if (fresh.length > 0) vibrate([0, 400, 200, 400]);
    show({ alerts, at: Date.now() });
  });
  return { alerts: listOf(data?.alerts), at: data?.at ?? 0, load: reload };
}
