import { splitByBrk } from '@/geo/track';
import { type EarlierRide } from '@/ride/route/loadLists';

import { ownRides, rideOf } from '../activity/records';
import { type Family } from '../ask';
import { eventOf } from '../events/records';

/** What the ride screen can lead a rider along. */
export const routesToFollow: Family = {
  'GET /events/:id/route': (ask) => ({ points: eventOf(ask).friendlyRoute?.points ?? [] }),

  'GET /events/:id/reference-track'({ world, params, query }) {
    const recorded = world.course.routes.findLast(
      ({ eventId, classes }) =>
        eventId === params.id && (!classes.length || classes.some(({ id }) => id === query.get('classId'))),
    );
    const course = recorded
      ? { points: recorded.gpxData.points, checkpoints: recorded.checkpoints }
      : world.course.marked.get(params.id!);
    return { enabled: Boolean(course), ...course };
  },

  'GET /rides': (ask) => ({
    rides: ownRides(ask)
      .map((ride): EarlierRide => ({
        ...{ id: ride.id, note: ride.note, started_at: ride.startedAt, distance_m: ride.distanceM },
        ...{ moving_time_s: ride.movingTimeS, duration_s: ride.durationS },
      }))
      .reverse(),
  }),
  'GET /rides/:id/route': (ask) => ({
    route: splitByBrk(rideOf(ask).points).pieces,
  }),
};
