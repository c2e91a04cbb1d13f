/*
 * Finds a route's points in either of the two shapes of its record.
 */
import { listOf } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';

import { type FriendlyRoute } from '../records/outing';

/**
 * An empty top-level list still wins over gpxData.
 */
export const routePoints = (route: FriendlyRoute | null | undefined): LatLng[] =>
  listOf(route?.points ?? route?.gpxData?.points);
