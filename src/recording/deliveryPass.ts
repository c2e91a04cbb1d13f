import { type ApiError, outdateCache } from '@/core/api/client';
import { getOwnerId } from '@/core/api/token';
import { createStore } from '@/core/state/store';
import { swallow } from '@/core/swallow';
import { isOnline } from '@/platform/network/network';

import { guarded } from './bridges';
import { hasArrived, postTrack } from './postTrack';
import { type DeliveredTrack, type PendingTrack, type QueuedVehicleLog, type VehicleLog } from './records';
import {
  completePending,
  enqueuePending,
  enqueueVehicleLog,
  listVehicleLogs,
  movePendingToFailed,
  pendingIds,
  readPending,
  removeVehicleLog,
  updatePending,
} from './trackQueues';
import { clearActive } from './trackStore';
import { postVehicleHours } from './vehicleHours';

const HUNG_MS = 300_000;
const REFUSALS = 3;
const ATTEMPTS = 50;

/** The server will not take it, however often it is sent: no sign-in, no time and no patience will change that. */
export const isRefusal = (status: number | null | undefined): boolean =>
  status != null && status >= 400 && status < 500 && ![401, 408, 429].includes(status);

export const isOf = (owner: string | null | undefined, signedIn: string | null): boolean =>
  !owner || owner === signedIn;

/** Whose request is on its way: whoever else comes across it leaves it alone. */
export const sending = new Set<string>();

/** Finished rides for which the disk had no room. Until it has, or the server takes them, they live in memory. */
const unqueued = new Map<string, PendingTrack>();
const ROOM_MS = 15_000;
let roomTimer: ReturnType<typeof setInterval> | undefined;

/** The rider may make room at any moment, also without leaving the app. */
export function keepInMemory(track: PendingTrack): void {
  unqueued.set(track.id, track);
  roomTimer ??= setInterval(() => {
    if (unqueued.size) return void queueUnqueued().catch(() => {});
    clearInterval(roomTimer);
    roomTimer = undefined;
  }, ROOM_MS);
}

export const inMemory = (): PendingTrack[] => [...unqueued.values()];
/** Not on the disk, not on the server: the end of the app would be the end of this ride. */
export const isOnlyInMemory = (id: string): boolean => unqueued.has(id);

/** Rides that have arrived since the start of the app: the rider may still be typing their engine hours. */
const arrived = new Map<string, Pick<QueuedVehicleLog, 'owner' | 'eventId' | 'rideId'>>();

/** What the server has said of them, and of those that it does not want. */
const replies = new Map<string, DeliveredTrack>();
export const replyTo = (id: string): DeliveredTrack | null => replies.get(id) ?? null;

/** Counts how often a finished ride has moved on, to the disk or to the server: for the screens that show it. */
export const deliveries = createStore(0);
const movedOn = () => deliveries.set((count) => count + 1);

function answered(id: string, reply: DeliveredTrack): void {
  replies.set(id, reply);
  movedOn();
}

/** The server has the track: it leaves the queue, its engine hours follow. */
export async function complete(track: PendingTrack, reply: DeliveredTrack, signedIn: string | null) {
  const { id, kind = 'ride', eventId = null } = track;
  const rideId = kind === 'ride' ? (reply.id ?? id) : (reply.rideId ?? null);
  const ride = { owner: track.owner ?? signedIn, eventId, rideId };
  arrived.set(id, ride);
  const log = unqueued.get(id)?.vehicleLog;
  if (unqueued.delete(id)) await clearActive(id);
  await completePending(id, ride, log);
  outdateCache('/profile/activity');
  answered(id, reply);
}

/** The server does not want it: it stays on the phone, for its rider to decide. */
export async function giveUp({ id }: PendingTrack, reply: DeliveredTrack): Promise<void> {
  const lastError = `сервер не сохранил: ${reply.reason || 'not_saved'}`;
  await movePendingToFailed(id, { lastStatus: 200, lastError });
  answered(id, reply);
}

async function queueUnqueued(): Promise<void> {
  for (const [id, track] of unqueued) {
    await enqueuePending(track);
    unqueued.delete(id);
    if (track.vehicleLog) await updatePending(id, { vehicleLog: track.vehicleLog }); // it may have come meanwhile
    await clearActive(id);
    movedOn();
  }
}

/** false when the ride is unknown or was given up on, or the disk does not take the hours. */
export async function attachVehicleLog(trackId: string, log: VehicleLog): Promise<boolean> {
  if (!log?.motoId) return false;
  const held = unqueued.get(trackId);
  if (held) {
    held.vehicleLog = log;
    return true;
  }
  if (await updatePending(trackId, { vehicleLog: log })) return true;
  const ride = arrived.get(trackId);
  if (!ride || !(await enqueueVehicleLog({ id: trackId, ...ride, ...log }))) return false;
  arrived.delete(trackId);
  void trySyncPending();
  return true;
}

type Outcome = 'answered' | 'unanswered' | 'signedOut';

async function send(track: PendingTrack, signedIn: string): Promise<Outcome | undefined> {
  let reply: DeliveredTrack;
  try {
    reply = (await hasArrived(track)) ? {} : await postTrack(track, signedIn);
  } catch (cause) {
    const error = cause as ApiError;
    // Somebody else has signed in meanwhile: the track waits for its rider.
    if (error.status === undefined && (await getOwnerId()) !== signedIn) return undefined;
    return putOff(track, error);
  }
  await (reply.saved === false ? giveUp(track, reply) : complete(track, reply, signedIn));
  return 'answered';
}

async function putOff({ id, attempts: before = 0 }: PendingTrack, error: ApiError): Promise<Outcome> {
  const { status, message: lastError } = error;
  if (status === 401) {
    await updatePending(id, { lastStatus: 401, lastError });
    return 'signedOut';
  }
  // A week in the mountains says nothing against the track, however often the app is opened there.
  if (status === undefined && (error.foreignPage || !(await isOnline().catch(() => true))))
    return 'unanswered';
  const attempts = before + 1;
  const change = { attempts, lastStatus: status ?? null, lastError };
  if (attempts >= ATTEMPTS || (isRefusal(status) && attempts >= REFUSALS))
    await movePendingToFailed(id, change);
  else await updatePending(id, change);
  return status === undefined ? 'unanswered' : 'answered';
}

/** Does a work unless the same one is under way. */
async function once<T>(key: string, work: () => Promise<T>): Promise<T | undefined> {
  if (sending.has(key)) return undefined;
  sending.add(key);
  try {
    return await work();
  } finally {
    sending.delete(key);
  }
}

async function sendTracks(isOvertaken: () => boolean): Promise<void> {
  let unanswered = 0;
  const tried = new Set<string>();
  for (;;) {
    // Asked anew each time: what is queued while the pass runs goes along.
    const id = [...unqueued.keys(), ...(await pendingIds())].find((one) => !tried.has(one));
    if (!id) return;
    tried.add(id);
    const outcome = await once(id, async () => {
      const track = unqueued.get(id) ?? (await readPending(id));
      const signedIn = await getOwnerId(); // asked for each track: somebody else may have signed in meanwhile
      if (!track || !signedIn || !isOf(track.owner, signedIn) || isOvertaken()) return undefined;
      return send(track, signedIn);
    }).catch((error) => swallow(error, `trackDelivery: очередь отправки`));
    if (isOvertaken() || outcome === 'signedOut') return;
    if (outcome) unanswered = outcome === 'unanswered' ? unanswered + 1 : 0;
    if (unanswered === 2) return; // no network: the rest of the queue would fare no better
  }
}

async function sendVehicleLogs(asker: string, isOvertaken: () => boolean): Promise<void> {
  for (const log of await listVehicleLogs()) {
    const signedIn = (await getOwnerId()) ?? asker;
    if (isOvertaken()) return;
    if (!isOf(log.owner, signedIn)) continue;
    const { rideId = null, eventId = null } = log;
    const hours = 'deltaHours' in log ? { deltaHours: log.deltaHours } : { hours: log.hours };
    const outcome = await once(`hours ${log.id}`, () =>
      postVehicleHours(log.motoId, { rideId, eventId, ...hours }).then(
        () => 'taken',
        ({ status }: ApiError) => (isRefusal(status) ? 'refused' : 'unanswered'),
      ),
    );
    if (outcome === 'unanswered') return;
    if (outcome) await removeVehicleLog(log.id);
  }
}

let pass: { startedAt: number } | null = null;

/** Sends what waits, one after another. One pass at a time; one that has hung for five minutes is overtaken. */
export async function trySyncPending(): Promise<void> {
  if (pass && Math.abs(Date.now() - pass.startedAt) < HUNG_MS) return;
  const mine = { startedAt: Date.now() };
  pass = mine;
  const isOvertaken = () => pass !== mine;
  try {
    await guarded('pending-sync', async () => {
      await queueUnqueued().catch(() => {}); // still no room: the network may be back
      const signedIn = await getOwnerId();
      if (!signedIn) return;
      await sendTracks(isOvertaken);
      await sendVehicleLogs(signedIn, isOvertaken);
    });
  } catch (error) {
    swallow(error, 'trackDelivery: очередь отправки'); // the next trigger tries again
  } finally {
    if (!isOvertaken()) pass = null;
  }
}
