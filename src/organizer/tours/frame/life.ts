import { apiPath } from '@/core/api/apiPath';
import { api, apiRequest, dropCache, outdateCache } from '@/core/api/client';
import { goToTab } from '@/core/links/goBack';

// The steps of an event's life. Each console asks for them in its own words.

async function changed(request: Promise<unknown>): Promise<void> {
  await request;
  outdateCache('/events');
}

/** The form is the one copy of its edits, and is refilled after a save: a public Wi-Fi's page with its 200 is no success. */
export const saveEvent = <Reply>(id: string, method: 'PUT' | 'PATCH', fields: object) =>
  apiRequest<Reply | null>(apiPath`/events/${id}`, { method, body: JSON.stringify(fields), ownAnswer: true });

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
