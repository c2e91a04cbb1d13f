import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf } from '@/core/api/record';
import { rebased } from '@/core/state/rebased';
import { type LatLng } from '@/geo/distance';
import {
  type CheckpointType,
  type Marshal,
  type QualificationCheckpoint,
  type RaceCheckpoint,
} from '@/race/course/records';

// What the points of a race day and those of a qualification have in common.

export type CoursePoint = RaceCheckpoint | QualificationCheckpoint;
export type RecentMarshal = Marshal;
export type MarshalRequest = { phone: string } | { ostraId: string };

/** A point while it is edited. Only a new point of a qualification has no id yet. */
export type Draft = {
  id?: Id;
  type: CheckpointType;
  /** The `order` in a race, the `position` in a qualification. */
  place: number;
  extraName: string;
  lat?: number | null;
  lng?: number | null;
  /** Absent when it counts for all, also for those that the event gets later. */
  classIds?: string[];
  /** Nobody has chosen its classes yet: until then the server gives it those of its route. */
  isNew?: boolean;
};

/** A server may send text, and 0 for no place. */
export const placeOf = ({ lat, lng }: { lat?: unknown; lng?: unknown }) => ({
  lat: Number(lat) || null,
  lng: Number(lng) || null,
});

/** What was filled in since the sheet has opened, over what others have made of the point meanwhile. */
export function rebasedPoint(opened: Draft, filled: Draft, newest: Draft): Draft {
  // Together: my latitude with their longitude would be a third place.
  const joined = ({ lat, lng, ...rest }: Draft) => ({ ...rest, at: placeOf({ lat, lng }) });
  const { at, ...rest } = rebased(joined(opened), joined(filled), joined(newest));
  return { ...rest, ...at };
}

export function marshalOf(point: CoursePoint | undefined): Marshal | null {
  const { marshals, marshal_user_id, marshal_name, marshal_phone } = { ...point } as RaceCheckpoint &
    QualificationCheckpoint;
  if (marshal_user_id) return { name: marshal_name, phone: marshal_phone };
  return marshals?.length ? (marshals[0]?.marshal ?? {}) : null;
}

/** Each number once. */
export const postedMarshals = (marshals: (Marshal | null | undefined)[]): RecentMarshal[] =>
  marshals.flatMap((marshal, i) =>
    marshal?.phone && marshals.findIndex((one) => one?.phone === marshal.phone) === i ? [marshal] : [],
  );

/** null when the server does not tell: then those who stand on the course are offered. */
export const readRecentMarshals = (path: string): Promise<RecentMarshal[] | null> =>
  readFresh<{ marshals?: RecentMarshal[] }>(path).then(
    ({ marshals }) => listOf(marshals),
    () => null,
  );

export const buildCpName = (order: number, extra: string): string => `КП-${order} ${extra.trim()}`.trim();

export function extractExtraName(name: string | null | undefined, order: number | null | undefined): string {
  const prefix = `КП-${order} `;
  return name?.startsWith(prefix) ? name.slice(prefix.length) : '';
}

/** The number that a typed text begins with. A Russian keypad offers a comma for the point. */
export function readCoordinate(text: string): number | null {
  const degrees = parseFloat(text.replace(',', '.'));
  return Number.isFinite(degrees) ? degrees : null;
}

/** The nearest point of the track, the earliest of equals. Plain degrees are good enough for a tap. */
export function snapToTrack(tap: LatLng, points?: readonly LatLng[] | null): LatLng {
  let nearest = tap;
  let least = Infinity;
  for (const point of points ?? []) {
    const distance = (point.lat - tap.lat) ** 2 + (point.lng - tap.lng) ** 2;
    if (distance < least) [nearest, least] = [point, distance];
  }
  return nearest;
}
