import { documents } from '@/platform/storage/files';

import { noteOf } from './queuedTrack';
import { type PendingTrack, type QueuedVehicleLog, type TrackNote, type VehicleLog } from './records';
import { mendedChain, readWhole, removeStored, reported, writeWhole } from './storedFiles';

// Finished rides on their way to the server, one file a ride: those that wait, those that delivery gave up on, and the
// engine hours that follow their ride. Every change reads the file anew, so that none undoes another.
// What a screen may ask for never throws. What delivery must not mistake for "done" or "not there" does.
const PENDING = 'tracks/pending';
const FAILED = 'tracks/failed';
const VEHICLE_LOGS = 'tracks/vehlog';
const FOLDERS = [PENDING, FAILED, VEHICLE_LOGS];

const pathOf = (folder: string, id: string) => `${folder}/${id}.json`;
/** Under a name that no queue takes for a track's. */
const noteOfPath = (folder: string, id: string) => `${folder}/${id}.note`;

const ending = (names: string[], end: string): string[] =>
  names.filter((name) => name.endsWith(end)).map((name) => name.slice(0, -end.length));
const idsIn = async (folder: string): Promise<string[]> => ending(await documents.list(folder), '.json');

const inOrder = mendedChain(async () => {
  const found = new Map<string, Set<string>>();
  for (const folder of FOLDERS) {
    const names = await documents.list(folder);
    const ids = new Set(ending(names, '.json'));
    found.set(folder, ids);
    for (const id of ending(names, '.json.tmp')) {
      const path = pathOf(folder, id);
      // What was on its way to the failed ones still waits.
      const lost = folder !== FAILED && !(await readWhole(path)) && (await readWhole(`${path}.tmp`));
      if (lost) await documents.move(`${path}.tmp`, path);
      else await documents.remove(`${path}.tmp`);
      if (lost) ids.add(id);
    }
    for (const id of [...ending(names, '.note'), ...ending(names, '.note.tmp')]) {
      if (!ids.has(id)) await removeStored(noteOfPath(folder, id));
    }
  }
  // In both queues: it was on its way from one to the other. Waiting can do no harm.
  for (const id of found.get(FAILED)!) if (found.get(PENDING)!.has(id)) await removeTrack(FAILED, id);
});

async function readWholeTrack(folder: string, id: string): Promise<PendingTrack | null> {
  const track = await readWhole<PendingTrack>(pathOf(folder, id));
  return track?.id && Array.isArray(track.points) ? track : null;
}

/** Made anew for a track that has none: an older version of the app has queued it, or the disk was full. */
async function readNote(folder: string, id: string): Promise<TrackNote | null> {
  // A move that the disk broke off may have left a note alone.
  if ((await documents.modifiedAt(pathOf(folder, id))) === null) return null;
  const note = await readWhole<TrackNote>(noteOfPath(folder, id));
  if (note?.id) return note;
  const track = await readWholeTrack(folder, id);
  if (!track) return null;
  const made = noteOf(track);
  await writeWhole(noteOfPath(folder, id), made).catch(() => {});
  return made;
}

async function readTrack(folder: string, id: string): Promise<PendingTrack | null> {
  const track = await readWholeTrack(folder, id);
  if (!track) {
    await removeStored(noteOfPath(folder, id)); // or a track that was damaged would seem to wait for ever
    return null;
  }
  const note = await readWhole<TrackNote>(noteOfPath(folder, id));
  if (!note?.id) return track;
  const { attempts, lastStatus, lastError, requeued, vehicleLog } = note;
  return { ...track, attempts, lastStatus, lastError, requeued, vehicleLog };
}

/** The note goes first: a track without one is still a track. */
async function removeTrack(folder: string, id: string): Promise<void> {
  await removeStored(noteOfPath(folder, id));
  await removeStored(pathOf(folder, id));
}

/** Whenever the app dies on the way, the track has its note: it may hold engine hours that the rider has typed. */
async function moveTrack(from: string, to: string, note: TrackNote): Promise<void> {
  const { id } = note;
  await writeWhole(noteOfPath(to, id), note);
  await documents.move(pathOf(from, id), pathOf(to, id));
  await removeStored(noteOfPath(from, id)).catch(() => {}); // the next start sweeps up what is left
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

/** Throws when the queue does not hold the track: whoever has it must keep it. */
export const enqueuePending = (given: PendingTrack): Promise<void> =>
  inOrder(async () => {
    const track = { ...given, attempts: given.attempts ?? 0, queuedAt: Date.now() };
    await writeWhole(pathOf(PENDING, track.id), track);
    const path = noteOfPath(PENDING, track.id);
    await writeWhole(path, noteOf(track)).catch(() => removeStored(path));
  }).catch((error: Error) => {
    console.warn('[trackStore] enqueuePending', error?.message);
    throw error;
  });

export const pendingIds = (): Promise<string[]> => inOrder(() => idsIn(PENDING));
export const readPending = (id: string): Promise<PendingTrack | null> =>
  inOrder(() => readTrack(PENDING, id));
export const readFailed = (id: string): Promise<PendingTrack | null> => inOrder(() => readTrack(FAILED, id));
export const listPending = (): Promise<PendingTrack[]> => inOrder(() => readAll(PENDING, readTrack));
export const listFailed = (): Promise<PendingTrack[]> => inOrder(() => readAll(FAILED, readTrack));
export const waitingNotes = (): Promise<TrackNote[]> => inOrder(() => readAll(PENDING, readNote));
export const failedNotes = (): Promise<TrackNote[]> => inOrder(() => readAll(FAILED, readNote));
export const listVehicleLogs = (): Promise<QueuedVehicleLog[]> =>
  inOrder(() => readAll(VEHICLE_LOGS, readVehicleLog));

/** Waiting, or given up on: either way the ride is finished. */
export const isQueued = (id: string): Promise<boolean> =>
  inOrder(async () => (await idsIn(PENDING)).includes(id) || (await idsIn(FAILED)).includes(id));

/** false when the track does not wait any more, or stays as it was. */
export const updatePending = (id: string, change: Partial<TrackNote>): Promise<boolean> =>
  inOrder(async () => {
    const note = await readNote(PENDING, id);
    if (note) await writeWhole(noteOfPath(PENDING, id), { ...note, ...change });
    return note !== null;
  }).catch(reported('trackStore: постановка в PENDING (трек не попадёт в доставку!)', false));

export const movePendingToFailed = (id: string, change: Partial<TrackNote> = {}): Promise<void> =>
  inOrder(async () => {
    const note = await readNote(PENDING, id);
    if (note) await moveTrack(PENDING, FAILED, { ...note, ...change });
  }).catch(
    reported('trackStore: movePendingToFailed — запись FAILED (трек завис между очередями!)', undefined),
  );

/** The ride has arrived: it leaves the queue, and its engine hours are the next to go. */
export const completePending = (
  id: string,
  ride: Pick<QueuedVehicleLog, 'owner' | 'eventId' | 'rideId'>,
  hours?: VehicleLog,
): Promise<void> =>
  inOrder(async () => {
    const log = (await readNote(PENDING, id))?.vehicleLog ?? hours;
    if (log?.motoId) await writeWhole(pathOf(VEHICLE_LOGS, id), { id, ...ride, ...log });
    await removeTrack(PENDING, id);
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
  inOrder(() => removeTrack(FAILED, id)).catch(reported('trackStore: удаление трека', undefined));

const putBack = (note: TrackNote): Promise<void> =>
  moveTrack(FAILED, PENDING, {
    ...note,
    attempts: 0,
    lastStatus: null,
    lastError: null,
    queuedAt: Date.now(),
  });

/** false when there is no such track. */
export const requeueFailed = (id: string): Promise<boolean> =>
  inOrder(async () => {
    const note = await readNote(FAILED, id);
    if (note) await putBack(note);
    return note !== null;
  });

/**
 * After a sign-in: tracks that were refused for want of one, and, once, those that never reached the server.
 * Answers how many were put back.
 */
export const requeueAuthFailed = (): Promise<number> =>
  inOrder(async () => {
    const waited = (await readAll(FAILED, readNote)).filter(
      ({ lastStatus, requeued }) => lastStatus === 401 || (lastStatus == null && !requeued),
    );
    for (const note of waited) await putBack({ ...note, requeued: true });
    return waited.length;
  });
