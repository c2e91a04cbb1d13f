import { type RouteGuide } from '@/recording/guide/follow';

import { hasRoute, type RideRoute } from './route';

// The ride's view comes and goes while the recording runs. Here its route waits for the next one, with the guide's
// progress.

export type RideRouteHandover = RideRoute & { guide: RouteGuide | null };

let kept: RideRouteHandover | null = null;

export const getRideRoute = (): RideRouteHandover | null => kept;

export function saveRideRoute(handover: RideRouteHandover): void {
  kept = hasRoute(handover) ? handover : null;
}

export function clearRideRoute(): void {
  kept = null;
}
