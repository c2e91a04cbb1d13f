import { type EventBrief } from '@/events/records/event';

import { type RideContext } from './state';

// A recording knows its event by the id. What the screens have learnt of the event outlives them here: a race that is
// re-entered in the forest, where nobody can be asked, is still a race.

export type EventReply = { event?: EventBrief } & EventBrief;
/** The server answers with an event, or with one inside. */
export const eventOf = (reply: EventReply | null): EventBrief | null => reply?.event ?? reply;

export type KnownEvent = { type: string | null; title: string | null };

const known = new Map<string, KnownEvent>();

export function rememberEvent({ eventId, eventType, title }: RideContext): void {
  if (eventId) known.set(eventId, { type: eventType ?? known.get(eventId)?.type ?? null, title });
}

export const knownEvent = (eventId: string | null): KnownEvent | undefined =>
  eventId ? known.get(eventId) : undefined;
