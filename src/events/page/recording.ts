import { router } from 'expo-router';
import { useState } from 'react';

import { type Id, sameId } from '@/core/api/record';
import { notePress } from '@/core/dock/rideRequest';
import { usePolling } from '@/core/load/polling';
import {
  getLiveEventId,
  getRecordingMeta,
  isLiveActive,
  isTransmitOff,
  isTransmitRevoked,
} from '@/recording';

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

/** What the phone records, as the page of an event takes it. Its people see the rider only while it is "seen". */
export type Running = 'nothing' | 'elsewhere' | 'unseen' | 'seen';

function runningFor(eventId: Id): Running {
  const recording = getRecordingMeta();
  if (!recording) return 'nothing';
  if (!sameId(recording.target.eventId, eventId)) return 'elsewhere';
  return getLiveEventId() && !isTransmitOff() && !isTransmitRevoked() ? 'seen' : 'unseen';
}

export function useRunning(eventId: Id): Running {
  const [running, setRunning] = useState(() => runningFor(eventId));
  usePolling('recorder', 3000, () => setRunning(runningFor(eventId)));
  return running;
}
