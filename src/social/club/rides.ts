import { listOf } from '@/core/api/record';

import { instantOf } from '../dates';
import { type ClubRide, type RideAnswer } from './records';

/** A ride that has begun is still one to catch up with. */
const STILL_ON_MS = 6 * 3_600_000;

export const upcomingRides = (rides: readonly ClubRide[], now = Date.now()): ClubRide[] =>
  rides
    .filter(({ startDate }) => instantOf(startDate) >= now - STILL_ON_MS)
    .sort((a, b) => instantOf(a.startDate) - instantOf(b.startDate))
    .slice(0, 3);

/** The same answer again takes it back. */
export const statusAfter = ({ myRsvp }: ClubRide, tapped: RideAnswer) =>
  myRsvp === tapped ? 'PENDING' : tapped;

export function goingLine({ goingCount, goingNames }: ClubRide): string | null {
  if (!goingCount) return null;
  const names = listOf(goingNames).join(', ');
  return `Участвуют ${goingCount}${names && `: ${names}`}`;
}
