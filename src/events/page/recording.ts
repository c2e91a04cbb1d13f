import { router } from 'expo-router';
import { useState } from 'react';

import { type Id } from '@/core/api/record';
import { notePress } from '@/core/dock/rideRequest';
import { usePolling } from '@/core/load/polling';
import { isLiveActive } from '@/recording';

export type EventRecording = {
  eventId: Id;
  /** Who sees the rider: the organiser and the marshals, or everybody who rides along. */
  scope?: 'RACE_SAFETY' | 'FRIENDLY_PEERS';
  eventType?: string | null;
  title?: string | null;
  classId?: Id | null;
};

/** Opens the ride's own screen for an event. It starts recording, unless the phone already does. */
export function goRecord({
  eventId,
  scope = 'RACE_SAFETY',
  eventType,
  title,
  classId,
}: EventRecording): void {
  const query = Object.entries({
    eventId,
    scope,
    type: eventType,
    title,
    classId,
    autostart: !isLiveActive() && 1,
  })
    .flatMap(([name, value]) => (value ? `${name}=${encodeURIComponent(value)}` : []))
    .join('&');
  notePress();
  router.navigate(`/ride?${query}`);
}

/** Whether the phone records, whatever for. */
export function useIsRecording(): boolean {
  const [recording, setRecording] = useState(isLiveActive);
  usePolling('recorder', 3000, () => setRecording(isLiveActive()));
  return recording;
}
