/*
 * Reads the rider's open calls when the screen mounts, when the app comes to the front, and every
 * 15 seconds while at least one is open. A failed read changes nothing.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id } from '@/core/api/record';

import { type SosAlert } from './alert';

const EVERY_MS = 15_000;

/** The rider's open calls at an event. Never from the cache: yesterday's would stand where the button is needed. */
export function useOwnAlerts(eventId: Id) {
  const [known, setKnown] = useState({ eventId, turn: 0, alerts: [] as SosAlert[] });
  const turns = useRef(0);
  const reload = useCallback(async () => {
    const turn = ++turns.current;
    const reply = await api
      .get<{ alerts?: SosAlert[] } | null>(apiPath`/events/${eventId}/sos/mine`)
      .catch(() => null);
    // Answers may overtake each other: once turn 2 is shown, a late turn 1 is dropped.
    if (reply) setKnown((now) => (turn > now.turn ? { eventId, turn, alerts: reply.alerts ?? [] } : now));
  }, [eventId]);

  useEffect(() => {
    void reload();
    const subscription = AppState.addEventListener('change', (state) => state === 'active' && void reload());
    return () => subscription.remove();
  }, [reload]);

  // After a change of event the old calls are hidden at once, before the new answer is in.
  const alerts = known.eventId === eventId ? known.alerts : [];
  const count = alerts.length;
  useEffect(() => {
    // Depends on the count, not the array, which is new with each answer and would restart the
    // timer.
    if (!count) return;
    const timer = setInterval(() => void reload(), EVERY_MS);
    return () => clearInterval(timer);
  }, [count, reload]);
  return { alerts, reload };
}
