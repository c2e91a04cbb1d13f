/*
 * Ties the ride's route sources and its guide to the life of the component; each effect returns
 * the function that ends it.
 */
import { useEffect } from 'react';

import { type Ride } from '../ride';
import { type RideContext } from '../state';
import { feedGuide, keepGuide } from './guidance';
import { showEventRoute, showLaunchTrack } from './sources';

type Around = { context: RideContext; live: boolean; unified: boolean };

/** The routes that come by themselves, and the guide along whichever is shown. */
export function useRoute(ride: Ride, { context, live, unified }: Around): void {
  // Taken apart so that a new context object with the same values does not start the event's
  // polling again.
  const { eventId, eventType, classId } = context;
  useEffect(() => keepGuide(ride, unified), [ride, unified]);
  useEffect(() => (live ? feedGuide(ride) : undefined), [ride, live]);
  useEffect(() => showEventRoute(ride, { eventId, eventType, classId }), [ride, eventId, eventType, classId]);
  useEffect(() => showLaunchTrack(ride), [ride]);
}
