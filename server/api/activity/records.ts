import { type RideRecord, ridesOf } from '@server/world/rides';
import { dayAt } from '@server/world/time';

import { type Ask, rowOf } from '../ask';

/** Oldest first. */
export const ownRides = ({ world, me }: Ask): RideRecord[] => ridesOf(world, me.id);

/** The rider's own ride that the path names. */
export const rideOf = (ask: Ask, id = ask.params.id): RideRecord =>
  rowOf(ownRides(ask), id, 'Поездка не найдена');

/** The valley's calendar day on which it began. */
export const dayOfRide = ({ startedAt }: Pick<RideRecord, 'startedAt'>): string =>
  dayAt(Date.parse(startedAt));

/** The rider's rides that are bound to the event of the path; with `?day=YYYY-MM-DD`, those of that day. */
export function eventRides(ask: Ask): RideRecord[] {
  const day = ask.query.get('day');
  return ownRides(ask).filter((ride) => ride.eventId === ask.params.id && (!day || dayOfRide(ride) === day));
}
