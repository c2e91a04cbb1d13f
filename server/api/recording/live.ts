/*
 * Keeps the last position each phone has sent from an event and gives them out with their age.
 * Positions sit in a map by event and then by rider, so a new one replaces the old. The list for
 * an event joins them with the racers known from the timing side.
 */
import { type LivePosition } from '@/maps/view/types';
import { type World } from '@server/world';
import { type LiveRider } from '@server/world/live';

import { type Family, Refusal } from '../ask';
import { notePasses, racersAt } from '../organizer/monitors';

const ONLINE_S = 120;

/** Where the phones at an event have last said they are. */
export const positionsAt = (world: World, eventId: string): LivePosition[] =>
  [...(world.live.positions.get(eventId)?.values() ?? [])].map(({ rider, position, device, heardAt }) => {
    // Counted from the moment the server heard the phone, not from a time in the position. At 120
    // seconds a rider is still online, at 121 no longer.
    const age = Math.round((Date.now() - heardAt) / 1000);
    return {
      subject_id: rider.id,
      lat: position.lat,
      lng: position.lng,
      rider_name: rider.name,
      start_number:
        world.events.registrations.find((row) => row.eventId === eventId && row.userId === rider.id)
          ?.startNumber ?? null,
      avatarUrl: rider.avatarUrl,
      online: age <= ONLINE_S,
      age_sec: age,
      mv: device.mv,
      speed: position.speed,
      stop_min: device.stopMin,
      app_state: device.app,
    };
  });

export const live: Family = {
  'POST /recordings/active': ({ world, me, body }) => {
    world.live.recordings.set(me.id, body);
    return { ok: true, liveSource: world.live.source };
  },
  'DELETE /recordings/active': ({ world, me }) => ({ ok: world.live.recordings.delete(me.id) }),

  'POST /events/:id/live/positions'(ask) {
    const { world, me, params, body } = ask;
    const positions: LiveRider['position'][] = body.positions ?? [];
    // The last of the batch stands for where the rider is now, so phones have to send positions
    // oldest first.
    const position = positions.at(-1);
    if (!position) throw new Refusal(400, 'Нет ни одной позиции');
    const riders = world.live.positions.get(params.id!) ?? new Map<number, LiveRider>();
    world.live.positions.set(params.id!, riders);
    // Has to come before the new position is stored, because it needs the previous one as the
    // start of the stretch just ridden.
    notePasses(ask, riders.get(me.id)?.position, positions);
    // A heartbeat knows less than the position before it.
    const known = body.heartbeat ? riders.get(me.id)?.position : null;
    // A heartbeat without a speed keeps the stored one, while an ordinary position replaces the
    // old one whole.
    riders.set(me.id, {
      rider: me,
      position: { ...known, ...position },
      device: body.device ?? {},
      heardAt: Date.now(),
    });
    return { ok: true };
  },
  'DELETE /events/:id/live/positions/me': ({ world, me, params }) => ({
    ok: world.live.positions.get(params.id!)?.delete(me.id) ?? false,
  }),
  'GET /events/:id/live/positions': ({ world, params }) => {
    const all = [...racersAt(world, params.id!), ...positionsAt(world, params.id!)];
    // One entry per subject, the later one winning, so a phone's position replaces the one from
    // racersAt.
    const positions = [...new Map(all.map((one) => [one.subject_id, one])).values()];
    return { positions, count: positions.length, online: positions.filter(({ online }) => online).length };
  },
};
