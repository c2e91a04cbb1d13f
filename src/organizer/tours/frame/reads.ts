import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { type EventRecord } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';

/** Never from the cache: a form filled from an old copy would write it back. */
export const readEvent = (id: string) => readFresh<EventRecord>(apiPath`/events/${id}`);

/** The riders of a tour, as its guides see them. */
export const readCrew = async (id: string): Promise<Booking[]> =>
  listOf((await readFresh<Sent<{ participants: Booking[] }>>(apiPath`/events/${id}/crew`)).participants);

/** A failed read is not "nobody has signed up": the earlier rows stay, and without any it fails. */
export async function readBookings(id: string, before?: Booking[]): Promise<Booking[]> {
  try {
    const reply = await readFresh<Sent<{ registrations: Booking[] }>>(apiPath`/registrations/event/${id}`);
    return listOf(reply.registrations);
  } catch (error) {
    if (before) return before;
    throw error;
  }
}
