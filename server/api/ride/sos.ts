/*
 * Takes calls for help at an event and lets its staff acknowledge and resolve them. A call goes
 * from ACTIVE to ACKNOWLEDGED to RESOLVED, though it may be resolved directly, and resolved ones
 * stay stored but are no longer found.
 */
import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { eventOf } from '../events/records';

/**
 * An acknowledged call is still open, so it stays listed until resolved.
 */
const openCalls = ({ world, params }: Ask) =>
  world.sos.filter(({ eventId, status }) => eventId === params.id && status !== 'RESOLVED');

function forStaff(ask: Ask) {
  if (!eventOf(ask).staff[ask.me.id]) throw new Refusal(403, 'Сигналы видят организатор и маршалы');
  return openCalls(ask);
}

export const sos: Family = {
  'POST /events/:id/sos'(ask) {
    const { world, me } = ask;
    const { type, lat, lng, startNumber } = ask.body;
    const eventId = String(eventOf(ask).id);
    // For OTHER the person in need is found by start number; otherwise it is the reporter.
    const entry = world.events.registrations.find(
      (one) =>
        one.eventId === eventId &&
        (type === 'OTHER' ? one.startNumber === startNumber : one.userId === me.id),
    );
    // An unknown number leaves no subject, yet the call is still saved with the number as given.
    const subject = type === 'OTHER' ? world.accounts.find(({ id }) => id === entry?.userId) : me;
    const seen = subject && world.live.positions.get(eventId)?.get(subject.id)?.position;
    // The id comes from the length of the list, which holds as long as calls are never removed
    // from it.
    world.sos.push({
      id: world.sos.length + 1,
      eventId,
      type,
      status: 'ACTIVE',
      created_at: new Date().toISOString(),
      reporterId: me.id,
      reporter_name: me.name,
      reporter_phone: me.phone,
      lat,
      lng,
      subject_name: subject?.name,
      subject_phone: subject?.phone,
      subject_start_number: startNumber ?? entry?.startNumber,
      subject_lat: seen?.lat,
      subject_lng: seen?.lng,
    });
    return { ok: true };
  },
  'GET /events/:id/sos/mine': (ask) => ({
    alerts: openCalls(ask).filter(({ reporterId }) => reporterId === ask.me.id),
  }),

  'GET /events/:id/sos': (ask) => ({ alerts: forStaff(ask) }),
  'POST /events/:id/sos/:alertId/ack'(ask) {
    const call = rowOf(forStaff(ask), ask.params.alertId);
    Object.assign(call, { status: 'ACKNOWLEDGED', acknowledged_by_name: ask.me.name });
    return { ok: true };
  },
  'POST /events/:id/sos/:alertId/resolve'(ask) {
    rowOf(forStaff(ask), ask.params.alertId).status = 'RESOLVED';
    return { ok: true };
  },
};
