import {
  cancelled,
  sendFiles,
  UploadError,
  type UploadFields,
  type UploadOptions,
  type UploadTask,
} from './sendFiles';

const TICK_MS = 15_000;
const SILENT_TICKS = 3;
/** All bytes have left: the server may still be working on a video. */
const ANSWER_TICKS = 20;
/** The last thousandth is the answer. */
export const ALL_SENT = 0.999;
/** A long video over a slow network takes as long as it takes, while it moves. */
const DAY_MS = 86_400_000;

/** Android sends five uploads to a host at a time, and lets the others wait without a word. */
let places = 5;
/** The last place is for what goes next. */
const isFree = (goesNext: boolean) => places > (goesNext ? 0 : 1);
type Row = (() => void)[];
const waiting: Row = [];
/** They go before all the others. */
const hurried: Row = [];

function takePlace(signal: AbortSignal, goesNext: boolean): Promise<void> {
  if (isFree(goesNext)) {
    places--;
    return Promise.resolve();
  }
  const row = goesNext ? hurried : waiting;
  return new Promise((resolve, reject) => {
    row.push(resolve);
    signal.addEventListener('abort', () => {
      const index = row.indexOf(resolve);
      if (index >= 0) row.splice(index, 1);
      reject(cancelled());
    });
  });
}

function leavePlace(): void {
  places++;
  const next = hurried.shift() ?? (isFree(false) ? waiting.shift() : undefined);
  if (!next) return;
  places--;
  next();
}

/**
 * `sendFiles` for what may be many or large: a few at a time, and given up when nothing moves any more, since a
 * connection in the forest can hang without breaking.
 */
export async function sendUnlessStalled<T>(
  path: string,
  fields: UploadFields,
  {
    goesNext = false,
    ...options
  }: UploadOptions & {
    /** A chat's photo is not to wait for the clips of a post. */
    goesNext?: boolean;
  },
): Promise<T> {
  const stop = new AbortController();
  options.onTask?.({ abort: () => stop.abort() });
  await takePlace(stop.signal, goesNext);
  try {
    return await watched(path, fields, options, stop.signal);
  } finally {
    leavePlace();
  }
}

async function watched<T>(
  path: string,
  fields: UploadFields,
  options: UploadOptions,
  signal: AbortSignal,
): Promise<T> {
  let task: UploadTask | undefined;
  let ticks = 0;
  let sent = 0;
  let stalled: string | undefined;
  const watchdog = setInterval(() => {
    const allSent = sent >= ALL_SENT;
    if (++ticks < (allSent ? ANSWER_TICKS : SILENT_TICKS)) return;
    stalled = allSent ? 'Сервер не ответил на загрузку' : 'Загрузка зависла';
    task?.abort();
  }, TICK_MS);
  try {
    return await sendFiles<T>(path, fields, {
      timeoutMs: DAY_MS,
      ...options,
      onTask(handle) {
        task = handle;
        signal.addEventListener('abort', handle.abort);
        if (signal.aborted) handle.abort();
      },
      onProgress(fraction) {
        ticks = 0;
        sent = fraction;
        options.onProgress?.(fraction);
      },
    });
  } catch (error) {
    throw stalled ? new UploadError(stalled) : error;
  } finally {
    clearInterval(watchdog);
  }
}
