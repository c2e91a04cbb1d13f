import { swallow } from '@/core/swallow';
import { newUuid } from '@/platform/device/uuid';
import { documents } from '@/platform/storage/files';

import { oweFarewells } from './farewells';
import { PERSONAL, type StoredRecording } from './queuedTrack';
import {
  type ActiveRecordingMeta,
  type MetaPatch,
  type NewRecordingMeta,
  type TrackPoint,
  type TrackSegment,
} from './records';
import { tracksFromDisk } from './ridesOnDisk';
import { mendedChain, readWhole, removeStored, reported, writeWhole } from './storedFiles';
import { enqueuePending, isQueued } from './trackQueues';

// The running recording, on the disk while it is ridden: its figures in one small file, its points in files of 200. A
// flush rewrites the last of these only, so it costs the same in the first minute and in the tenth hour.
const ACTIVE = 'tracks/active';
const META = `${ACTIVE}/meta.json`;
const SEGMENT_POINTS = 200;
const READ_TRIES = 5;
const segmentPath = (segment: number) => `${ACTIVE}/seg-${String(segment).padStart(3, '0')}.json`;
const segmentOf = (path: string) => Number(path.slice(-8, -5)) || 0;

type Open = {
  meta: ActiveRecordingMeta;
  /** Its figures are final. */
  ended?: true;
  /** The file that is being filled, and what it holds. */
  segment: number;
  tail: TrackSegment;
};

let open: Open | null = null;
/** A recording whose files could not be made yet, and how often the one before it could not be read. */
let beginning: { meta: NewRecordingMeta; unread: number } | null = null;
/** Given by the recorder, but in no file yet: a write that failed is made up for by the next one. */
let unsaved: { points: TrackPoint[]; patch: MetaPatch } = { points: [], patch: {} };

async function readMeta(): Promise<ActiveRecordingMeta | null> {
  for (const path of [META, `${META}.tmp`]) {
    const meta = await readWhole<ActiveRecordingMeta>(path);
    if (meta?.id) return meta;
  }
  return null;
}

/**
 * The rider's stop, as the disk remembers it: the figures lie under their temporary name alone. A full disk takes no
 * text, but lets a file be renamed.
 */
const isEnded = async () => (await documents.read(META)) === null;
const markEnded = (): Promise<void> => {
  const mark = () => documents.move(META, `${META}.tmp`);
  return mark().catch(mark);
};

async function segmentPaths(): Promise<string[]> {
  const names = (await documents.list(ACTIVE)).filter((name) => /^seg-\d+\.json(\.tmp)?$/.test(name));
  return [...new Set(names.map((name) => `${ACTIVE}/${name.replace(/\.tmp$/, '')}`))].sort();
}

async function readSegment(path: string): Promise<TrackSegment> {
  for (const name of [path, `${path}.tmp`]) {
    const segment = await readWhole<TrackSegment>(name);
    if (Array.isArray(segment)) return segment;
  }
  return [];
}

type Unreadable = (error: unknown) => never | [];
const fail: Unreadable = (error) => {
  throw error;
};

/** Without waits in between: timers stand still in the background, and every write of the ride waits behind this. */
async function insistOnSegment(path: string): Promise<TrackSegment> {
  for (let tries = 1; tries < READ_TRIES; tries++) {
    const segment = await readSegment(path).catch(() => null);
    if (segment) return segment;
  }
  return readSegment(path);
}

async function readPoints(unreadable: Unreadable): Promise<TrackPoint[]> {
  const points: TrackPoint[] = [];
  let isAfterHole = false;
  for (const path of await segmentPaths()) {
    const [first, ...rest] = await insistOnSegment(path).catch(unreadable);
    if (first) points.push(isAfterHole ? { brk: 'lost', ...first } : first, ...rest);
    isAfterHole = !first && points.length > 0;
  }
  return points;
}

/** Figures that a sudden loss of power has spoilt are no reason to lose the ride. */
const madeUpMeta = (points: TrackPoint[]): ActiveRecordingMeta => ({
  id: newUuid(),
  target: PERSONAL,
  startTs: Date.parse(points[0]!.t),
  owner: null,
  count: points.length,
});

/** The figures go first: without them there is no recording, whatever a kill leaves of the rest. */
async function removeAll(): Promise<void> {
  await removeStored(META);
  await documents.remove(ACTIVE);
}

/**
 * Puts right what a kill of the app, a loss of power or a full disk has left behind, and answers whose recording lies
 * there then.
 */
async function tidyUp(unreadable: Unreadable): Promise<ActiveRecordingMeta | null> {
  const names = await documents.list(ACTIVE);
  if (!names.length) return null;
  const meta = await readMeta().catch((error) => void unreadable(error));
  if (meta) {
    // Finished, queued, and then the app was killed: it would be offered to the rider as cut off.
    if (!(await isQueued(meta.id))) return meta;
    await removeAll();
    return null;
  }
  const isSpoilt = names.some((name) => name.startsWith('meta.json'));
  const points = isSpoilt ? await readPoints(unreadable) : [];
  if (points.length < 2) {
    await removeAll();
    return null;
  }
  const madeUp = madeUpMeta(points);
  await writeWhole(META, madeUp);
  return madeUp;
}

const inOrder = mendedChain(() => tidyUp(fail));

/** Queues a recording that was cut off, before the next one takes its place. */
async function rescue(next: NewRecordingMeta, unreadable: Unreadable): Promise<void> {
  const meta = await tidyUp(unreadable);
  if (!meta || meta.id === next.id) return;
  void oweFarewells({ ...meta, owner: meta.owner ?? next.owner });
  const points = await readPoints(unreadable);
  if (points.length < 2) return;
  const tracks = tracksFromDisk({ meta, points }, { signedIn: next.owner, device: null, now: Date.now() });
  // Its rider must not go on with it, should the app end when only the first of two is queued.
  if (tracks.length > 1 && !(await isEnded())) await markEnded();
  for (const track of tracks) await enqueuePending(track);
}

async function begin(): Promise<Open> {
  const next = beginning!;
  const { meta } = next;
  // What cannot be read the third time stays unreadable. The new ride must not wait for it.
  await rescue(meta, (error) => (++next.unread < 3 ? fail(error) : []));
  await removeAll();
  await writeWhole(META, meta);
  beginning = null;
  return { meta, segment: 0, tail: [] };
}

/** Opens the recording that is on the disk, so that new points continue it. */
async function takeUp(): Promise<Open | null> {
  const meta = await readMeta();
  if (!meta) return null;
  try {
    const last = (await segmentPaths()).at(-1);
    if (!last) return { meta, segment: 0, tail: [] };
    const tail = await readSegment(last).catch(() => null);
    const isOpen = tail !== null && tail.length > 0 && tail.length < SEGMENT_POINTS;
    return { meta, segment: segmentOf(last) + (isOpen ? 0 : 1), tail: isOpen ? tail : [] };
  } catch (error) {
    // Readers join the files by name and mind no gap: a number that none can have overwrites nothing.
    swallow(error, 'trackStore: продолжение записи');
    return { meta, segment: Math.floor((meta.count ?? 0) / SEGMENT_POINTS) + 2, tail: [] };
  }
}

async function save(): Promise<void> {
  open ??= beginning ? await begin() : await takeUp();
  if (!open) {
    unsaved = { points: [], patch: {} }; // the recording was deleted while these were on their way
    return;
  }
  while (unsaved.points.length) {
    const room = SEGMENT_POINTS - open.tail.length;
    const segment = [...open.tail, ...unsaved.points.slice(0, room)];
    await writeWhole(segmentPath(open.segment), segment);
    unsaved.points = unsaved.points.slice(room);
    const isFull = segment.length === SEGMENT_POINTS;
    open.tail = isFull ? [] : segment;
    if (isFull) open.segment++;
  }
  if (Object.keys(unsaved.patch).length && !open.ended) {
    const meta = { ...open.meta, ...unsaved.patch };
    await writeWhole(META, meta);
    open.meta = meta;
    unsaved.patch = {};
  }
}

// The recorder goes on whatever the disk says: it waits for none of these calls, and none of them throws.
const quietly = (name: string, work: () => Promise<void>): Promise<void> =>
  inOrder(work).catch((error: Error) => console.warn(`[trackStore] ${name}`, error?.message));

/** For the steps that no later write makes up for. */
const reporting = (work: () => Promise<void>): Promise<void> =>
  inOrder(work).catch(reported('trackStore: цепочка атомарной записи', undefined));

/** Opens the files of a new recording. One that was cut off before is queued for delivery. */
export const beginActive = (meta: NewRecordingMeta): Promise<void> =>
  quietly('beginActive', async () => {
    // The last chance for points of the ride before: it is queued from the disk.
    if (unsaved.points.length) await save().catch(() => {});
    open = null;
    beginning = { meta, unread: 0 };
    unsaved = { points: [], patch: {} };
    await save();
  });

/** Adds points and the recorder's figures. Without points it does nothing. */
export const appendPoints = async (points: TrackPoint[], patch: MetaPatch = {}): Promise<void> => {
  if (!points.length) return;
  await quietly('appendPoints', () => {
    unsaved = { points: unsaved.points.concat(points), patch: { ...unsaved.patch, ...patch } };
    return save();
  });
};

export const updateActiveMeta = (patch: MetaPatch): Promise<void> =>
  quietly('updateActiveMeta', () => {
    unsaved.patch = { ...unsaved.patch, ...patch };
    return save();
  });

/**
 * The recording on the disk, null when there is none. A file of points that stays unreadable is left out, and left
 * alone. Throws when the folder or the figures cannot be read now.
 */
export const readActive = (): Promise<StoredRecording | null> =>
  inOrder(async () => {
    const meta = await readMeta();
    if (!meta) return null;
    const stored: StoredRecording = { meta, points: [] };
    stored.points = await readPoints((error) => {
      swallow(error, 'trackStore: чтение json очереди (файл битый?)');
      stored.unread = true;
      return [];
    });
    if (await isEnded()) stored.ended = true;
    return stored;
  });

/**
 * The rider has ended the recording of this id: it is to be sent. Whoever finds it after a kill of the app must not
 * let it go on, because the server may hold it already and takes nothing more under its id.
 */
export const endActive = (id: string): Promise<void> =>
  reporting(async () => {
    if (!beginning) open ??= await takeUp();
    if (open?.meta.id !== id || open.ended) return;
    await markEnded();
    open.ended = true;
  });

/** Lets new points continue the recording on the disk. */
export const resumeActiveTail = (): Promise<void> => quietly('resumeActiveTail', save);

/** Deletes the recording of this id. Another one, begun meanwhile or not yet queued, stays. */
export const clearActive = (id: string): Promise<void> =>
  reporting(async () => {
    let isThere = open?.meta.id === id;
    if ((beginning?.meta ?? open?.meta)?.id === id) {
      open = beginning = null;
      unsaved = { points: [], patch: {} };
    }
    const remove = async () => {
      isThere ||= (await readMeta())?.id === id;
      if (isThere) await removeAll();
    };
    await remove().catch(remove); // a ride that is done with must not come back at the next start
  });
