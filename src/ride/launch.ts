import { type RideLaunchParams } from '@/core/dock/rideRequest';

import { type ConsentScope, type RecordingKind } from './state';

/** What opened the screen. Whoever opens it passes texts: a link can hold anything. */
export type RideLaunch = {
  eventId: string | null;
  type: string | null;
  classId: string | null;
  scope: ConsentScope | null;
  title: string | null;
  name: string | null;
  kind: RecordingKind;
  /** Of the race that the organiser's route is for. */
  day: number | null;
  /** The recording starts by itself. */
  autostart: boolean;
  /** The sheet that calls friends opens with the screen. */
  invite: boolean;
  /** A chooser that opens with the screen. */
  open: string | null;
  /** The id of a published track to follow. */
  communityTrack: string | null;
};

type Query = Record<string, string | string[] | undefined>;
type Given = RideLaunchParams | Query;

const oneOf = <T extends string>(allowed: readonly T[], text: string | null): T | null =>
  allowed.find((name) => name === text) ?? null;

/**
 * Of an address without a press behind it: it may show the ride, but neither starts one, nor names its event, nor makes
 * an organiser's track of it.
 */
export const unpressed = (query: Query): Query => ({
  ...query,
  autostart: undefined,
  title: undefined,
  name: undefined,
  target: undefined,
});

export function readLaunch(params: Given = {}): RideLaunch {
  const text = (name: string): string | null => {
    const given: unknown = params[name];
    const value = Array.isArray(given) ? given[0] : given;
    return value === null || value === undefined || value === '' ? null : String(value);
  };
  const day = text('day');
  return {
    eventId: text('eventId'),
    type: text('type'),
    classId: text('classId'),
    scope: oneOf(['RACE_SAFETY', 'FRIENDLY_PEERS'], text('scope')),
    title: text('title'),
    name: text('name'),
    kind: oneOf(['route', 'qualification'], text('target')) ?? 'ride',
    day: day !== null && Number.isFinite(Number(day)) ? Number(day) : null,
    autostart: text('autostart') !== null,
    invite: text('invite') === '1',
    open: text('open'),
    communityTrack: text('communityTrack'),
  };
}
