import { type Id, type Sent } from '@/core/api/record';

import { type RideSourceKind } from '../records';

export type EventCandidate = { id: Id } & Sent<{
  title: string;
  type: string;
  startDate: string;
  /** The ride's time coincides with the event's. */
  sameTime: boolean;
}>;

/** GET /rides/:id/bind-candidates: the events in which the rider takes part. */
export type BindCandidates = Sent<{ sameDay: EventCandidate[]; others: EventCandidate[] }>;

/** An entry of GET /events/:id/ride-candidates: a ride on one of the event's days. */
export type RideCandidate = { id: Id } & Sent<{
  note: string;
  startedAt: string;
  distanceM: number;
  source: RideSourceKind;
}>;

export type BindAnswer = Sent<{ boundAfterPublish: boolean }>;
