/*
 * Manages the watches linked to a rider and reports whether one is sending live data. Handlers
 * that change or remove a device look it up among the asker's own, so the id of someone else's
 * device is not found there.
 */
import { type DeviceLinkCode } from '@/profile/watches/devices';
import { type WatchLiveStatus } from '@/ride/health/notes';

import { type Ask, type Family, remove, rowOf } from '../ask';

const mine = ({ world, me }: Ask) => world.devices.filter(({ ownerId }) => ownerId === me.id);

/** No watch ever comes with its code: those that are linked come from the seed. */
export const devices: Family = {
  'GET /devices': (ask) => ({ devices: mine(ask) }),
  'GET /devices/live'(ask): WatchLiveStatus {
    // The first device alone is looked at, even if the rider has several.
    const [watch] = mine(ask);
    // Null both for no device and for one that was never seen.
    const ageS = watch?.lastSeenAt ? Math.round((Date.now() - Date.parse(watch.lastSeenAt)) / 1000) : null;
    // Seen 179 seconds ago still counts as live, 180 no longer does; the pulse is given only while
    // it is live.
    const transmitting = ageS !== null && ageS < 180;
    return { hasDevice: Boolean(watch), transmitting, ageS, hr: transmitting ? 134 : null };
  },
  'POST /devices/link/start': (): DeviceLinkCode => ({
    code: String(100_000 + Math.floor(Math.random() * 900_000)),
    expiresInSec: 600,
  }),
  'POST /devices/register'({ world, me, body: { kind, label } }) {
    // One reading of the clock serves as id, creation time and the token's suffix, so the three
    // agree.
    const id = Date.now();
    world.devices.push({ id, ownerId: me.id, kind, label, createdAt: new Date(id).toISOString() });
    return { token: `watch-${id}` };
  },
  'PATCH /devices/:id'(ask) {
    rowOf(mine(ask), ask.params.id).personalRides = Boolean(ask.body.personalRides);
    return { ok: true };
  },
  'DELETE /devices/:id'(ask) {
    const device = rowOf(mine(ask), ask.params.id);
    remove(ask.world.devices, (row) => row === device);
    return { ok: true };
  },
};
