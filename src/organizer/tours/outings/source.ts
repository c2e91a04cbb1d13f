import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { type Sent } from '@/core/api/record';
import { routePoints } from '@/events/page/routePoints';
import { type EventRecord } from '@/events/records/event';
import { type FriendlyRoute } from '@/events/records/outing';

import { readEvent } from '../frame/reads';

export type OutingData = { event: EventRecord; route: FriendlyRoute | null };
export type RouteReply = Sent<{ route: FriendlyRoute }> | null;

/** Without an answer of its own the route is the event's. One without points is none. */
export async function readOuting(id: string): Promise<OutingData> {
  const [event, reply] = await Promise.all([
    readEvent(id),
    readFresh<RouteReply>(apiPath`/events/${id}/friendly-route`).catch(() => null),
  ]);
  const route = reply?.route ?? event.friendlyRoute;
  return { event, route: route && routePoints(route).length > 0 ? route : null };
}

export const isOver = ({ status }: EventRecord): boolean => status === 'CANCELLED' || status === 'FINISHED';
