import { apiPath } from '@/core/api/apiPath';
import { api, dropCache, outdateCache } from '@/core/api/client';
import { goToTab } from '@/core/links/goBack';

// The steps of an event's life. Each console asks for them in its own words.

async function changed(request: Promise<unknown>): Promise<void> {
  await request;
  outdateCache('/events');
}

export const publishEvent = (id: string) => changed(api.post(apiPath`/events/${id}/publish`));
export const finishEvent = (id: string) => changed(api.post(apiPath`/events/${id}/finish`, {}));
export const cancelEvent = (id: string) =>
  changed(api.patch(apiPath`/events/${id}`, { status: 'CANCELLED' }));

/** Ends on the tabs: the screens below the console are those of the deleted event. */
export async function deleteEvent(id: string): Promise<void> {
  await changed(api.delete(apiPath`/events/${id}`));
  dropCache(apiPath`/events/${id}`);
  goToTab();
}
