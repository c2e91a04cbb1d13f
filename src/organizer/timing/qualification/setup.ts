import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { type MapMarker } from '@/maps/view/types';
import {
  type QualificationCheckpoint,
  type QualificationConfig,
  type QualificationTrack,
} from '@/race/course/records';

import {
  type Draft,
  placeOf,
  postedMarshals,
  readRecentMarshals,
  type RecentMarshal,
} from '../checkpoints/points';
import { type Course, PIN } from '../course';
import { readEvent, readIfAny, readQualificationPoints } from '../reading';

// What the organiser has set up for the qualification.

export type Setup = {
  title?: string | null;
  laps: number;
  track: QualificationTrack | null;
  checkpoints: QualificationCheckpoint[];
  recentMarshals: RecentMarshal[];
  /** How often the organiser had come back to the screen when this was asked for: only then a typed number gives way. */
  visit: number;
};

/** What each mode of the screen is given. */
export type ModeProps = {
  eventId: string;
  setup: Setup;
  /** Takes in the server's answer to a write. */
  change: (changed: (now: Setup) => Partial<Setup>) => void;
  reload: () => Promise<void>;
};

export type ConfigAnswer = Sent<{ config: QualificationConfig }>;

export const qualificationPath = (eventId: string): string => apiPath`/events/${eventId}/qualification`;

export async function loadSetup(eventId: string, visit: number): Promise<Setup> {
  const base = qualificationPath(eventId);
  const [{ title }, { config }, checkpoints, recent] = await Promise.all([
    readEvent(eventId),
    readIfAny<ConfigAnswer>(`${base}/config`),
    readQualificationPoints(eventId),
    readRecentMarshals(`${base}/recent-marshals`),
  ]);
  const posted = checkpoints.map((point) => ({ name: point.marshal_name, phone: point.marshal_phone }));
  return {
    title,
    laps: config?.laps || 1,
    track: config?.track ?? null,
    checkpoints,
    visit,
    recentMarshals: recent ?? postedMarshals(posted),
  };
}

export const qualificationCourse = (points: QualificationCheckpoint[]): Course<QualificationCheckpoint> => ({
  start: points.find(({ type }) => type === 'START'),
  cps: points.filter(({ type }) => type === 'CP').sort((a, b) => (a.position ?? 0) - (b.position ?? 0)),
  finish: points.find(({ type }) => type === 'FINISH'),
});

export const draftOf = ({ id, type, name, position, ...at }: QualificationCheckpoint): Draft => ({
  id,
  type,
  ...placeOf(at),
  extraName: name ?? '',
  place: position ?? 0,
});

/** Above all others, whatever gaps a deletion may have left. */
export const nextPosition = (cps: QualificationCheckpoint[]): number =>
  cps.reduce((next, { position }) => Math.max(next, (position ?? 0) + 1), 0);

/** A new start or finish takes the place of the old one. */
export function withPoint(points: QualificationCheckpoint[], saved: QualificationCheckpoint) {
  if (points.some(({ id }) => id === saved.id))
    return points.map((one) => (one.id === saved.id ? saved : one));
  return [...points.filter(({ type }) => type === 'CP' || type !== saved.type), saved];
}

export function qualificationMarkers(
  points: QualificationCheckpoint[],
  lookOf: (cp: QualificationCheckpoint, number: number) => Partial<MapMarker>,
): MapMarker[] {
  const { start, cps, finish } = qualificationCourse(points);
  return [
    start && { ...start, name: 'СТАРТ', classColor: PIN.green },
    ...cps.map((cp, i) => ({ ...cp, order: i + 1, ...lookOf(cp, i + 1) })),
    finish && { ...finish, name: 'ФИНИШ', classColor: PIN.green },
  ].filter((marker) => marker !== undefined);
}

export const gpxFileName = ({ filename }: QualificationTrack): string =>
  `${filename?.split('/').at(-1) || 'qualification'}.gpx`;
