import { apiPath } from '@/core/api/apiPath';
import { outdateCache } from '@/core/api/client';
import { write } from '@/core/api/write';
import { type EventRecord } from '@/events/records/event';

import { type Creation } from '../creation';
import { attachRegulation } from '../links/requests';
import { buildPayload, type RaceValues, removedPayment } from './form';

export async function createRace(creation: Creation, v: RaceValues, publish: boolean, force = false) {
  const event = await creation.create(buildPayload(v, false), { force: force || undefined });
  await attachRegulation(
    creation,
    event.id,
    v.pendingFile,
    'Файл можно приложить позже в разделе редактирования.',
  );
  if (publish) await creation.publish(event);
  return event;
}

/** False when the race is saved, but the two links of an announcement are not. */
export async function updateRace(stored: EventRecord, v: RaceValues): Promise<boolean> {
  const eventId = stored.id;
  await write.put(apiPath`/events/${eventId}`, { ...buildPayload(v, true), ...removedPayment(stored, v) });
  outdateCache('/events');
  if (!v.unverified) return true;
  const links = { externalRegUrl: v.externalRegUrl.trim() || null, mapUrl: v.mapUrl.trim() || null };
  return write.put(apiPath`/events/${eventId}/afisha`, links).then(
    () => true,
    () => false,
  );
}
