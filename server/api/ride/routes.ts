/*
 * Gives the ride screen lines to follow: an event's friendly route, the reference track of a race,
 * or one of the rider's earlier rides. A past ride is cut into pieces at its breaks, and the list
 * of rides is turned round after map has made a new array, so the stored order stays.
 */
import { splitByBrk } from '@/geo/track';
import { type EarlierRide } from '@/ride/route/loadLists';
import { checkpointsOf, routeOf } from '@server/world/course';

import { ownRides, rideOf } from '../activity/records';
import { type Family } from '../ask';
import { eventOf } from '../events/records';

/** What the ride screen can lead a rider along. */
export const routesToFollow: Family = {
  'GET /events/:id/route': (ask) => ({ points: eventOf(ask).friendlyRoute?.points ?? [] }),

  'GET /events/:id/reference-track'({ world, params, query }) {
    const classId = query.get('classId');
    const day = Number(query.get('day')) || 1;
    const points = routeOf(world.course, params.id!, day, classId)?.points;
    // Without points there is nothing to follow, so the answer is a plain "not enabled" and the
    // checkpoints are not looked up.
    if (!points?.length) return { enabled: false };
    const checkpoints = checkpointsOf(world.course, params.id!, day, classId).map(
      ({ id, type, name, order, lat, lng }) => ({ id, type, name, order, lat, lng }),
    );
    return { enabled: true, points, checkpoints };
  },

  'GET /rides': (ask) => ({
    rides: ownRides(ask)
      .map((ride): EarlierRide => ({
        id: ride.id,
        note: ride.note,
        started_at: ride.startedAt,
        distance_m: ride.distanceM,
        moving_time_s: ride.movingTimeS,
        duration_s: ride.durationS,
      }))
      .reverse(),
  }),
  'GET /rides/:id/route': (ask) => ({
    route: splitByBrk(rideOf(ask).points).pieces,
  }),
};
