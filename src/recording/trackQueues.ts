import { documents } from '@/platform/storage/files';

import { type PendingTrack, type QueuedVehicleLog } from './records';
import { mendedChain, readWhole, removeStored, reported, writeWhole } from './storedFiles';

// Finished rides on their way to the server, one file a ride: those that wait, those that delivery gave up on, and the
// engine hours that follow their ride. Every change reads the file anew, so that none undoes another.
// What a screen may ask for never throws. What delivery must not mistake for "done" or "not there" does.
const PENDING = 'tracks/pending';
const FAILED = 'tracks/failed';
const VEHICLE_LOGS = 'tracks/vehlog';
const FOLDERS = [PENDING, FAILED, VEHICLE_LOGS];

const pathOf = (folder: string, id: string) => `${folder}/${id}.json`;

const idsIn = async (folder: string): Promise<string[]> =>
  (await documents.list(folder)).filter((name) => name.endsWith('.json')).map((name) => name.slice(0, -5));

const inOrder = mendedChain(async () => {
  for (const folder of FOLDERS) {
    for (const name of (await documents.list(folder)).filter((name) => name.endsWith('.json.tmp'))) {
      const path = `${folder}/${name.slice(0, -4)}`;
      // What was on its way to the failed ones still waits.
      const lost = folder !== FAILED && !(await readWhole(path)) && (await readWhole(`${path}.tmp`));
      if (lost) await documents.move(`${path}.tmp`, path);
      else await documents.remove(`${path}.tmp`);
    }
  }
  // In both queues: it was on its way from one to the other. Waiting can do no harm.
  const waiting = await idsIn(PENDING);
  for (const id of await idsIn(FAILED)) if (waiting.includes(id)) await removeStored(pathOf(FAILED, id));
});

async function readTrack(folder: string, id: string): Promise<PendingTrack | null> {
  const track = await readWhole<PendingTrack>(pathOf(folder, id));
  return track?.id && Array.isArray(track.points) ? track : null;
}

async function readVehicleLog(folder: string, id: string): Promise<QueuedVehicleLog | null> {
  const log = await readWhole<QueuedVehicleLog>(pathOf(folder, id));
  return log?.id && log.motoId ? log : null;
}

/** One unreadable file must not hide the others. */
async function readAll<T>(
  folder: string,
  read: (folder: string, id: string) => Promise<T | null>,
): Promise<T[]> {
  const found: T[] = [];
  const where = `trackStore: чтение ${folder}`;
  for (const id of await idsIn(folder).catch(reported(where, []))) {
    const one = await read(folder, id).catch(reported(where, null));
    if (one) found.push(one);
  }
  return found;
}

const put = (track: PendingTrack) =>
  writeWhole(pathOf(PENDING, track.id), {
    ...track,
    attempts: track.attempts ?? 0,
    queuedAt: Date.now(),
  });

/** Throws when the queue does not hold the track: whoever has it must keep it. */
export const enqueuePending = (track: PendingTrack): Promise<void> =>
  inOrder(() => put(track)).catch((error: Error) => {
    console.warn('[trackStore] enqueuePending', error?.message);
    throw error;
  });

export const pendingIds = (): Promise<string[]> => inOrder(() => idsIn(PENDING));
export const readPending = (id: string): Promise<PendingTrack | null> =>
  inOrder(() => readTrack(PENDING, id));
export const readFailed = (id: string): Promise<PendingTrack | null> => inOrder(() => readTrack(FAILED, id));
export const listPending = (): Promise<PendingTrack[]> => inOrder(() => readAll(PENDING, readTrack));
export const listFailed = (): Promise<PendingTrack[]> => inOrder(() => readAll(FAILED, readTrack));
export const listVehicleLogs = (): Promise<QueuedVehicleLog[]> =>
  inOrder(() => readAll(VEHICLE_LOGS, readVehicleLog));

/** Waiting, or given up on: either way the ride is finished. */
export const isQueued = (id: string): Promise<boolean> =>
  inOrder(async () => (await idsIn(PENDING)).includes(id) || (await idsIn(FAILED)).includes(id));

/** false when the track does not wait any more, or stays as it was. */
export const updatePending = (id: string, change: Partial<PendingTrack>): Promise<boolean> =>
  inOrder(async () => {
    const track = await readTrack(PENDING, id);
    if (track) await writeWhole(pathOf(PENDING, id), { ...track, ...change });
    return track !== null;
  }).catch(reported('trackStore: постановка в PENDING (трек не попадёт в доставку!)', false));

export const movePendingToFailed = (id: string, change: Partial<PendingTrack> = {}): Promise<void> =>
  inOrder(async () => {
    const track = await readTrack(PENDING, id);
    if (!track) return;
    await writeWhole(pathOf(FAILED, id), { ...track, ...change });
    await removeStored(pathOf(PENDING, id));
  }).catch(
    reported('trackStore: movePendingToFailed — запись FAILED (трек завис между очередями!)', undefined),
  );

/** The ride has arrived: it leaves the queue, and its engine hours are the next to go. */
export const completePending = (
  id: string,
  ride: Pick<QueuedVehicleLog, 'owner' | 'eventId' | 'rideId'>,
): Promise<void> =>
  inOrder(async () => {
    const log = (await readTrack(PENDING, id))?.vehicleLog;
    if (log?.motoId) await writeWhole(pathOf(VEHICLE_LOGS, id), { id, ...ride, ...log });
    await removeStored(pathOf(PENDING, id));
  });

/** false when the hours were not queued, and will not be: the caller may send them by itself. */
export const enqueueVehicleLog = (log: QueuedVehicleLog): Promise<boolean> =>
  inOrder(async () => {
    const path = pathOf(VEHICLE_LOGS, log.id);
    try {
      await writeWhole(path, log);
      return true;
    } catch (error) {
      await removeStored(path); // the next start would put a whole leftover into the queue
      throw error;
    }
  }).catch(reported('trackStore: постановка моточасов в очередь', false));

export const removeVehicleLog = (id: string): Promise<void> =>
  inOrder(() => removeStored(pathOf(VEHICLE_LOGS, id)));
export const removeFailed = (id: string): Promise<void> =>
  inOrder(() => removeStored(pathOf(FAILED, id))).catch(reported('trackStore: удаление трека', undefined));

async function putBack(track: PendingTrack): Promise<void> {
  await put({ ...track, attempts: 0, lastStatus: null, lastError: null });
  await removeStored(pathOf(FAILED, track.id));
}

/** false when there is no such track. */
export const requeueFailed = (id: string): Promise<boolean> =>
  inOrder(async () => {
    const track = await readTrack(FAILED, id);
    if (track) await putBack(track);
    return track !== null;
  });

/**
 * After a sign-in: tracks that were refused for want of one, and, once, those that never reached the server.
 * Answers how many were put back.
 */
export const requeueAuthFailed = (): Promise<number> =>
  inOrder(async () => {
    const waited = (await readAll(FAILED, readTrack)).filter(
      ({ lastStatus, requeued }) => lastStatus === 401 || (lastStatus == null && !requeued),
    );
    for (const track of waited) await putBack({ ...track, requeued: true });
    return waited.length;
  });
