/*
 * Builds the common list of what a rider has ridden, on which counters, stats and regions rest.
 * Recorded rides are grouped by event and day, finished events without a recording are added with
 * no rides, and the whole is sorted by date. The helpers after it reduce that list to regions or
 * to distinct events.
 */
import { regionFromCoords } from '@/geo/regions/outlines';
import { findRegion } from '@/geo/regions/regions';
import { type World } from '@server/world';
import { type EventRow } from '@server/world/events';
import { type RideRecord, ridesOf } from '@server/world/rides';
import { dayAt } from '@server/world/time';

import { riddenBy } from '../people/records';

/** A personal ride, or a rider's part in an event: of an event of several days, in one of them. */
export type Outing = {
  date: string;
  day: string;
  title: string;
  type: string;
  event?: EventRow;
  /** None of an event that was ridden without a track. */
  rides: RideRecord[];
  km: number;
  seconds: number;
};

export const sum = <Row>(rows: readonly Row[], of: (row: Row) => number): number =>
  rows.reduce((total, row) => total + of(row), 0);

/**
 * Metres become kilometres with one decimal by rounding to hundreds first: 12,340 m gives 123,
 * then 12.3. The first ride supplies the title when there is no event.
 */
const outing = (date: string, rides: RideRecord[], event?: EventRow): Outing => ({
  date,
  day: dayAt(Date.parse(date)),
  rides,
  event,
  title: event?.title ?? rides[0]?.note ?? 'Поездка',
  type: event?.type ?? 'RIDE',
  km: Math.round(sum(rides, ({ distanceM }) => distanceM) / 100) / 10,
  seconds: sum(rides, ({ durationS }) => durationS),
});

/** Oldest first. */
export function outingsOf(world: World, userId: number): Outing[] {
  const rides = ridesOf(world, userId);
  const eventOf = ({ eventId }: RideRecord) => world.events.rows.find(({ id }) => id === eventId);
  const together = new Map<string, RideRecord[]>();
  for (const ride of rides) {
    // Two recordings of one event on the same day share a key and merge; the next day starts
    // another outing. A ride whose event is not found stands alone under its own id.
    const key = eventOf(ride) ? `${ride.eventId} ${dayAt(Date.parse(ride.startedAt))}` : ride.id;
    together.set(key, [...(together.get(key) ?? []), ride]);
  }
  // One recorded day is enough to keep an event out of here, so an event of several days never
  // appears both with and without a track.
  const untracked = riddenBy(world, userId).filter(({ id }) => !rides.some(({ eventId }) => eventId === id));
  return [
    ...[...together.values()].map((own) => outing(own[0]!.startedAt, own, eventOf(own[0]!))),
    ...untracked.map((event) => outing(event.startDate!, [], event)),
  ].sort((a, b) => Date.parse(a.date) - Date.parse(b.date));
}

export function regionOf({ rides, event }: Outing): string | null {
  // The first point of the first ride decides. Without one the region comes from the event's city,
  // and a personal ride without points has none.
  const start = rides[0]?.points[0];
  return start ? regionFromCoords(start.lat, start.lng) : (findRegion(event?.city ?? '')?.name ?? null);
}

/**
 * Far regions are merged into the same set, so a region both ridden and listed there counts once.
 */
export const regionsOf = ({ passports }: World, userId: number, outings: Outing[]): string[] => [
  ...new Set([...outings.flatMap((one) => regionOf(one) ?? []), ...(passports.farRegions[userId] ?? [])]),
];

/** Each event once, however many days it had. */
export const eventsOf = (outings: Outing[], type: string): EventRow[] => [
  ...new Set(outings.flatMap(({ event }) => (event?.type === type ? event : []))),
];
