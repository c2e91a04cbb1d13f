import { type Href } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { dropCache, outdateCache } from '@/core/api/client';
import { ApiError } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { write } from '@/core/api/write';
import { goToTab } from '@/core/links/goBack';
import { readAgainAfter } from '@/core/load/again';

import { type EventRecord } from './records/event';

// The steps of an event's life. Each console asks for them in its own words.

async function changed(request: Promise<unknown>): Promise<void> {
  await request;
  outdateCache('/events');
}

export const publishEvent = (id: string) => changed(write.post(apiPath`/events/${id}/publish`));
/**
 * Another organiser may have called the event off since its console was read, which is then read again. One that is
 * published already is none of these: the answer to an earlier press was lost.
 */
export async function publishDraft(id: string): Promise<void> {
  const { status } = await readFresh<EventRecord>(apiPath`/events/${id}`);
  if (status === 'DRAFT' || status === 'PUBLISHED') return publishEvent(id);
  const changed = new ApiError('Статус события уже изменился', 409);
  readAgainAfter(changed);
  throw changed;
}
export const finishEvent = (id: string) => changed(write.post(apiPath`/events/${id}/finish`, {}));
export const setEventStatus = (id: string, status: EventRecord['status']) =>
  changed(write.patch(apiPath`/events/${id}`, { status }));
export const cancelEvent = (id: string) => setEventStatus(id, 'CANCELLED');

/** Ends on the tabs: the screens below the console are those of the deleted event. */
export async function deleteEvent(id: string, tab?: Href): Promise<void> {
  await changed(write.delete(apiPath`/events/${id}`));
  dropCache(apiPath`/events/${id}`);
  goToTab(tab);
}
