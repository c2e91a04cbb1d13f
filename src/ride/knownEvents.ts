import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { type EventBrief } from '@/events/records/event';
import { secureStore } from '@/platform/storage/secureStore';

import { type RideContext } from './state';

// A recording knows its event by the id. What the screens have learnt of the event outlives them here: a race that is
// re-entered in the forest, where nobody can be asked, is still a race. So it is when the system has ended the app.

export type EventReply = { event?: EventBrief } & EventBrief;
/** The server answers with an event, or with one inside. */
export const eventOf = (reply: EventReply | null): EventBrief | null => reply?.event ?? reply;

export type KnownEvent = { type: string | null; title: string | null };

const known = new Map<string, KnownEvent>();

const KEY = 'ride_event';
type Last = { id: string; type: string };
const write = newestWriter((text: string) => secureStore.write(KEY, text));
let last: Last | null | undefined;

function lastOfAll(): Last | null {
  try {
    if (last === undefined) last = JSON.parse(secureStore.readNow(KEY) ?? 'null') as Last | null;
  } catch {
    last = null;
  }
  return last;
}

export function knownEvent(eventId: string | null): KnownEvent | undefined {
  if (!eventId) return undefined;
  const kept = lastOfAll();
  return known.get(eventId) ?? (kept?.id === eventId ? { type: kept.type, title: null } : undefined);
}

export function rememberEvent({ eventId, eventType, title }: RideContext): void {
  if (!eventId) return;
  const type = eventType ?? knownEvent(eventId)?.type ?? null;
  known.set(eventId, { type, title });
  const kept = lastOfAll();
  if (!type || (kept?.id === eventId && kept.type === type)) return;
  last = { id: eventId, type };
  write(JSON.stringify(last)).catch((error) => swallow(error, 'ride event'));
}
