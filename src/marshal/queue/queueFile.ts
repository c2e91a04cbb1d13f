import { listOf } from '@/core/api/record';
import { writeJson } from '@/core/state/jsonFile';
import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';
import { type FileStore } from '@/platform/storage/files.types';

import { type MarshalMark } from '../records';

export type Mark = {
  eventId: string;
  /** Empty for a refused mark whose rider is not known. */
  path: string;
  /** Exactly as it was to be sent. */
  body: MarshalMark;
  /** Whose it is, for the marshal: "12", "12, 15", "линия 3", a class. */
  num: string;
  label: 'СТАРТ' | 'МАСС-СТАРТ' | 'КП' | 'ФИНИШ';
};
/** Marks that were made between two absences of the app, in the order of the stretches. */
export type Stretch = {
  number: number;
  /** By how much the phone's two clocks have disagreed over the absence before it, in milliseconds. */
  gap: number;
};

export type MarshalQueueItem = Mark & {
  id: string;
  queuedAt: string;
  /** Who has pressed. A mark without a name belongs to whoever is signed in. */
  by?: string | null;
  /** A start of several riders, made where there was no network: the server cannot have heard of it yet. */
  unheard?: true;
  /** Its time was taken by a clock that nobody had measured since the app was away. It has not been sent yet. */
  unsure?: Stretch;
};
export type RefusedMark = MarshalQueueItem & {
  error: string;
  code: string | null;
  missedCps: unknown;
  missedFinalFinish?: boolean;
  failedAt: string;
};

export type MarshalQueueFile = {
  /** Oldest first. */
  items: MarshalQueueItem[];
  failed: RefusedMark[];
  /** Milliseconds from the phone's clock to the server's. */
  offset: number;
  /** It has ever been measured. */
  isMeasured?: boolean;
  /** By the phone's clock: when the app that ran before this one has last written the file. */
  savedAt?: number;
};

const PATH = 'marshal/queue.json';

function parsed(text: string | null): MarshalQueueFile {
  try {
    const stored = JSON.parse(text ?? '{}') as Partial<MarshalQueueFile>;
    const { items, failed, offset, isMeasured, savedAt } = stored;
    const ahead = Number(offset) || 0;
    return {
      items: listOf(items),
      failed: listOf(failed),
      offset: ahead,
      isMeasured: isMeasured ?? ahead !== 0,
      savedAt,
    };
  } catch {
    return { items: [], failed: [], offset: 0 };
  }
}

/** The queue in memory, and its copy on the disk. No failure of the disk reaches a caller. */
function queueFile(files: FileStore) {
  let queue = parsed(null);
  let isRead = false;
  let reading: Promise<void> | null = null;
  /** Memory holds what the disk does not. */
  let isAhead = false;
  const listeners = new Set<() => void>();
  const write = newestWriter((value: MarshalQueueFile) =>
    writeJson(files, PATH, { ...value, savedAt: Date.now() }),
  );

  function tell() {
    for (const listener of [...listeners]) {
      try {
        listener();
      } catch (error) {
        swallow(error, 'marshal queue listener');
      }
    }
  }

  async function save() {
    // A file that could not be read may hold unsent marks: it is never written over.
    if (!isRead) return;
    const saved = queue;
    try {
      await write(saved);
      if (saved === queue) isAhead = false;
    } catch (error) {
      swallow(error, 'marshal queue write');
    }
  }

  async function read() {
    try {
      const stored = parsed(await files.read(PATH));
      queue = {
        items: [...stored.items, ...queue.items],
        failed: [...stored.failed, ...queue.failed],
        offset: queue.offset || stored.offset,
        isMeasured: queue.isMeasured || stored.isMeasured,
        savedAt: stored.savedAt,
      };
      isRead = true;
      tell();
    } catch (error) {
      swallow(error, 'marshal queue read');
    }
  }

  const load = () => (isRead ? undefined : (reading ??= read().finally(() => (reading = null))));

  return {
    /** Without waiting for the disk: empty until it has been read. */
    now: () => queue,

    /** Tries again what the disk has refused before. */
    async loaded(): Promise<MarshalQueueFile> {
      await load();
      if (isAhead) void save();
      return queue;
    },

    /** Ends when the change is on the disk, if the disk takes it. */
    async change(by: (queue: MarshalQueueFile) => Partial<MarshalQueueFile>): Promise<void> {
      await load();
      queue = { ...queue, ...by(queue) };
      isAhead = true;
      tell();
      await save();
    },

    tell,
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

export const file = queueFile(documents);
