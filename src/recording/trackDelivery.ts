import { AppState } from 'react-native';

import { type ApiError } from '@/core/api/client';
import { getOwnerId } from '@/core/api/token';
import { onSignedIn } from '@/core/session/session';
import { serial } from '@/core/state/serial';
import { holdUnsaved } from '@/core/state/unsaved';
import { swallow } from '@/core/swallow';
import { gpxOf } from '@/geo/gpx';
import { newUuid } from '@/platform/device/uuid';
import { onNetworkChange } from '@/platform/network/network';

import { guarded } from './bridges';
import {
  complete,
  giveUp,
  inMemory,
  isOf,
  isOnlyInMemory,
  isRefusal,
  keepInMemory,
  sending,
  trySyncPending,
} from './deliveryPass';
import { oweFarewells } from './farewells';
import { postTrack } from './postTrack';
import { byStart, failReason, noteOf, PERSONAL, trackTitle } from './queuedTrack';
import { recorder } from './recorderLink';
import {
  type ActiveRecordingMeta,
  type DeviceSnapshot,
  type FinishResult,
  type PendingTrack,
  type PendingTracksOverview,
  type TrackNote,
} from './records';
import { tracksFromDisk } from './ridesOnDisk';
import { rideNow, slot } from './state';
import { reported } from './storedFiles';
import {
  enqueuePending,
  failedNotes,
  isQueued,
  movePendingToFailed,
  readFailed,
  readPending,
  removeFailed,
  requeueAuthFailed,
  requeueFailed,
  waitingNotes,
} from './trackQueues';
import { clearActive, endActive, readActive } from './trackStore';

export { attachVehicleLog, deliveries, isOnlyInMemory, replyTo, trySyncPending } from './deliveryPass';
export { failReason } from './queuedTrack';
export { connectRecorder, type Recorder } from './recorderLink';

const deviceNow = (where: string): Promise<DeviceSnapshot | null> =>
  recorder()
    .getDeviceSnapshot()
    .catch((error) => {
      swallow(error, `trackDelivery: ${where}`);
      return null;
    });

// ——— The end of a ride ———

/** What the caller knows better than the recorder. */
export type FinishDetails = Pick<PendingTrack, 'note' | 'endedAt' | 'movingTimeS'>;

type Finish = { id: string | null; result: Promise<FinishResult> };
let finish: Finish | null = null;

/** Nobody stands before dead buttons for longer once the ride is safe: the sending goes on without him. */
const PATIENCE_MS = 4900;

/** The ride whose finish runs now: from the rider's press to the server's answer. */
export const finishingId = (): string | null => finish?.id ?? null;

/**
 * Ends the running recording and sends it, or queues it. Calls for one ride share one finish. Throws when the ride
 * could be neither sent nor queued: it is tried again then with all that waits.
 */
export function finishActiveRecording(extra: FinishDetails = {}): Promise<FinishResult> {
  const id = recorder().getRecordingMeta()?.id ?? null;
  if (finish && (id === null || id === finish.id)) return finish.result;
  const result = new Promise<FinishResult>((resolve, reject) => {
    finishRide(id, extra, resolve)
      .finally(() => {
        if (finish?.result === result) finish = null;
      })
      .then(resolve, reject);
  });
  finish = { id, result };
  return result;
}

type Tell = (result: FinishResult) => void;

async function finishRide(id: string | null, extra: FinishDetails, tell: Tell): Promise<FinishResult> {
  const device = await deviceNow('снимок устройства');
  const signedIn = await getOwnerId();
  await recorder()
    .drainNativeSources()
    .catch((error) => swallow(error, 'trackDelivery: последние точки'));
  const meta = recorder().getRecordingMeta();
  if (id !== (meta?.id ?? null)) return { ok: true, empty: true }; // deleted while we waited

  // Nothing is waited for between the copy and the stop: no fix can come in between and be missing.
  const points = recorder().getLiveTrack();
  const stats = recorder().getLiveStats();
  const now = rideNow();
  const stopped = recorder().stopLiveTransmission();
  if (points.length < 2) {
    await stopped;
    const isQueued = await queueFromDisk(device);
    if (id) await clearActive(id);
    return isQueued ? { queued: true, fromDisk: true } : { ok: true, empty: true };
  }
  const track: PendingTrack = {
    ...(meta?.target ?? PERSONAL),
    id: id ?? newUuid(),
    owner: meta?.owner ?? signedIn,
    points,
    startedAt: new Date(stats?.startTs ?? now - 1000).toISOString(),
    endedAt: new Date(now).toISOString(),
    ...(stats && { movingTimeS: Math.round(stats.elapsedMs / 1000) }),
    device,
    ...extra,
  };
  return guarded('track-finish', () => deliver(track, stopped, tell));
}

/**
 * Queued first of all: without a network, stopping and sending take up to a minute, and the app may die in it. The
 * recording leaves the disk only when the queue holds the ride, or the server does.
 */
async function deliver(track: PendingTrack, stopped: Promise<void>, tell: Tell): Promise<FinishResult> {
  const { id } = track;
  let isTold = false;
  sending.add(id);
  try {
    await endActive(id);
    let notQueued: unknown;
    await enqueuePending(track).catch((error) => {
      notQueued = error;
      keepInMemory(track);
      swallow(error, 'trackStore: постановка в PENDING (трек не попадёт в доставку!)');
    });
    if (!notQueued) {
      await clearActive(id);
      if (isOf(track.owner, await getOwnerId())) {
        setTimeout(() => {
          isTold = true;
          tell({ queued: true, id });
        }, PATIENCE_MS);
      }
    }
    await stopped;
    const signedIn = await getOwnerId(); // now: somebody else may have signed in while the last positions went out
    if (!isOf(track.owner, signedIn)) {
      if (notQueued) throw notQueued;
      return signedIn ? { queued: true, foreignOwner: true } : { queued: true, id };
    }
    const res = await postTrack(track, signedIn).catch((error: ApiError) => {
      if (isOnlyInMemory(id)) throw error;
      return null;
    });
    if (!res) return { queued: true, id };
    // Whoever was told that it waits may be gone: too short, it must not vanish without a word. A track that stays in
    // the queue is sent again, and the server knows it by then.
    const end = isTold && res.saved === false ? giveUp(track, res) : complete(track, res, signedIn);
    await end.catch((error) => swallow(error, 'trackDelivery: очередь отправки'));
    void trySyncPending();
    return { ok: true, res };
  } finally {
    sending.delete(id);
  }
}

// ——— A recording that was cut off ———

const inOrder = serial();

/** The app's end has kept its rider on the live map. */
const leave = (meta: ActiveRecordingMeta): Promise<void> =>
  oweFarewells(meta).then(() => recorder().sendFarewells());

/** false when there was nothing to save. Throws when the recording cannot be read or queued: it stays on the disk. */
const queueFromDisk = (device: DeviceSnapshot | null): Promise<boolean> =>
  inOrder(async () => {
    const stored = await readActive();
    if (!stored || isInUse(stored.meta.id)) return false;
    if (stored.unread && stored.points.length < 2) throw new Error('Не удалось прочитать запись');
    void leave(stored.meta);
    if (stored.points.length >= 2) {
      const told = { signedIn: await getOwnerId(), device, now: Date.now() };
      const tracks = tracksFromDisk(stored, told);
      if (tracks.length > 1 && !stored.ended) await endActive(stored.meta.id); // not to go on once one is queued
      for (const track of tracks) await enqueuePending(track);
    }
    await clearActive(stored.meta.id);
    if (stored.points.length < 2) return false;
    void trySyncPending();
    return true;
  });

/** The rider may have begun the next ride before answering what to do with the last one. */
const isInUse = (id: string) =>
  id === recorder().getRecordingMeta()?.id || sending.has(id) || isOnlyInMemory(id);

/** One that the system has taken up by itself goes on only when the rider says so. */
function stopKeeping(): void {
  if (slot.live?.cut) void recorder().stopLiveTransmission(); // its last points are with the store at once
}

/** true when the recording on the disk was queued. */
export async function saveOrphanRecording(): Promise<boolean> {
  try {
    stopKeeping();
    return await queueFromDisk(await deviceNow('снимок устройства (сирота)'));
  } catch (error) {
    swallow(error, 'trackDelivery: прерванная запись');
    return false;
  }
}

export async function discardOrphanRecording(): Promise<void> {
  try {
    stopKeeping();
    const stored = await readActive();
    if (!stored || isInUse(stored.meta.id)) return;
    void leave(stored.meta);
    await clearActive(stored.meta.id);
  } catch (error) {
    swallow(error, 'trackDelivery: удаление прерванной записи');
  }
}

// ——— When to send ———

const tryTo = async (where: string, work: () => unknown): Promise<void> => {
  try {
    await work();
  } catch (error) {
    swallow(error, `trackDelivery: ${where}`);
  }
};

export async function onAuthChanged(): Promise<void> {
  await tryTo('старт — чужая активная запись', async () => {
    const owner = recorder().getRecordingMeta()?.owner;
    const signedIn = await getOwnerId();
    if (signedIn && !isOf(owner, signedIn)) await finishActiveRecording();
  });
  void recorder().sendFarewells();
  await tryTo('requeueAuthFailed', requeueAuthFailed);
  await tryTo('trySyncPending (старт)', trySyncPending);
}

function sendAll(): void {
  void trySyncPending();
  void recorder().sendFarewells();
}

let isListening = false;

/** Sends what waits, now and whenever the app comes to the front, the network returns or somebody signs in. */
export function initTrackSync(): void {
  sendAll();
  if (isListening) return;
  isListening = true;
  holdUnsaved(() => inMemory().length > 0);
  onSignedIn(onAuthChanged);
  void tryTo('подписка AppState', () =>
    AppState.addEventListener('change', (state) => {
      if (state === 'active') sendAll();
    }),
  );
  void tryTo('подписка Network', () =>
    onNetworkChange((_, isNew) => {
      if (isNew) sendAll();
    }),
  );
}

// ——— What the screens ask ———

const mine = async (notes: Promise<TrackNote[]>): Promise<TrackNote[]> => {
  const signedIn = await getOwnerId();
  return (await notes).filter(({ owner }) => isOf(owner, signedIn));
};

/** Also those that only the memory holds: nobody may sign out or close the app without a word about them. */
const waiting = async (): Promise<TrackNote[]> => {
  const queued = await waitingNotes();
  return [...inMemory().map((track) => ({ ...noteOf(track), unsaved: true as const })), ...queued];
};

export const countPendingTracks = async (): Promise<number> => (await mine(waiting())).length;
export const hasPendingTracks = async (): Promise<boolean> => (await countPendingTracks()) > 0;

export async function pendingOverview(): Promise<PendingTracksOverview> {
  const [queued, failed] = await Promise.all([mine(waiting()), mine(failedNotes())]);
  return {
    waiting: queued.sort(byStart),
    failed: failed.map((note) => ({ ...note, reason: failReason(note) })).sort(byStart),
  };
}

/** How many still wait after the pass. */
export async function syncPendingNow(): Promise<number> {
  await trySyncPending();
  return countPendingTracks();
}

/** true when the track was delivered. */
export const retryFailedTrack = (id: string): Promise<boolean> =>
  retry(id).catch(reported('trackDelivery: повторная отправка', false));

async function retry(id: string): Promise<boolean> {
  if (!(await requeueFailed(id))) return false;
  await trySyncPending();
  const note = (await waitingNotes()).find((one) => one.id === id);
  if (isRefusal(note?.lastStatus)) await movePendingToFailed(id);
  return !(await isQueued(id));
}

export const deleteFailedTrack = (id: string): Promise<void> => removeFailed(id);

/** null when no queue holds the track, or it cannot be read. */
export async function queuedTrackGpx(id: string): Promise<string | null> {
  const unread = reported('trackDelivery: GPX трека из очереди', null);
  const track = (await readFailed(id).catch(unread)) ?? (await readPending(id).catch(unread));
  return track && gpxOf(trackTitle(track) ?? 'Поездка', track.points);
}
