import { sendFiles, UploadError, type UploadFields, type UploadOptions, type UploadTask } from './sendFiles';

const TICK_MS = 15_000;
const SILENT_TICKS = 3;
/** All bytes have left: the server may still be working on a video. */
const ANSWER_TICKS = 20;
/** The last thousandth is the answer. */
export const ALL_SENT = 0.999;

/** `sendFiles`, given up when nothing moves any more: a connection in the forest can hang without breaking. */
export async function sendUnlessStalled<T>(
  path: string,
  fields: UploadFields,
  options: UploadOptions,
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
      ...options,
      onTask(handle) {
        task = handle;
        options.onTask?.(handle);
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
