/*
 * Builds the server paths for starts and passes. They also serve as keys: withStart recognises a
 * queued start by comparing its path with these, so equal arguments must give equal strings.
 */
import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { type TimingMode } from '@/race/results/records';

type Timed = { eventId: string; mode: TimingMode };

export const startPath = ({ eventId, mode }: Timed, registrationId: Id): string =>
  apiPath`/events/${eventId}/${mode}/results/${registrationId}/start`;

export const batchStartPath = ({ eventId, mode }: Timed): string =>
  apiPath`/events/${eventId}/${mode}/results/batch-start`;

export const passPath = ({ eventId, mode }: Timed, registrationId: Id, checkpointId: Id): string =>
  apiPath`/events/${eventId}/${mode}/results/${registrationId}/cp/${checkpointId}`;
