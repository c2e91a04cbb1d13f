import { type DeviceSnapshot } from '@/recording/records';
import { type PositionReport } from '@/recording/state';

import { type Account } from './accounts';
import { type Family, Refusal } from './http';

/** Who records now, and where the riders of an event are. */
export const newLive = () => ({
  /** Whether phones that have the native live engine are told to use it. */
  liveSource: false,
  /** Account → what its phone said of the running recording. */
  recordings: new Map<number, Record<string, unknown>>(),
  /** Event → account → where the rider was last, and when the server heard it. */
  livePositions: new Map<string, Map<number, LiveRider>>(),
});

type LiveRider = {
  rider: Account;
  position: Partial<PositionReport> & { lat: number; lng: number; t: string };
  device: Partial<DeviceSnapshot>;
  heardAt: number;
};

const ONLINE_S = 120;

export const live: Family = {
  'POST /recordings/active': ({ world, me, body }) => {
    world.recordings.set(me.id, body);
    return { ok: true, liveSource: world.liveSource };
  },
  'DELETE /recordings/active': ({ world, me }) => ({ ok: world.recordings.delete(me.id) }),

  'POST /events/:id/live/positions': ({ world, me, params, body }) => {
    const position = (body.positions as LiveRider['position'][] | undefined)?.at(-1);
    if (!position) throw new Refusal(400, 'Нет ни одной позиции');
    const riders = world.livePositions.get(params.id!) ?? new Map<number, LiveRider>();
    world.livePositions.set(params.id!, riders);
    // A heartbeat knows less than the position before it.
    const known = body.heartbeat ? riders.get(me.id)?.position : null;
    riders.set(me.id, {
      rider: me,
      position: { ...known, ...position },
      device: body.device ?? {},
      heardAt: Date.now(),
    });
    return { ok: true };
  },
  'DELETE /events/:id/live/positions/me': ({ world, me, params }) => ({
    ok: world.livePositions.get(params.id!)?.delete(me.id) ?? false,
  }),
  'GET /events/:id/live/positions': ({ world, params }) => {
    const positions = [...(world.livePositions.get(params.id!)?.values() ?? [])].map(
      ({ rider, position, device, heardAt }) => {
        const age = Math.round((Date.now() - heardAt) / 1000);
        return {
          subject_id: rider.id,
          lat: position.lat,
          lng: position.lng,
          rider_name: rider.name,
          start_number: null,
          avatarUrl: null,
          online: age <= ONLINE_S,
          age_sec: age,
          mv: device.mv,
          speed: position.speed,
          stop_min: device.stopMin,
          app_state: device.app,
        };
      },
    );
    return { positions, count: positions.length, online: positions.filter(({ online }) => online).length };
  },
};
