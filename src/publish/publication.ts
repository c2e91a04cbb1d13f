import { AppState } from 'react-native';

import { arrivals, type Arrived } from '@/core/api/arrived';
import { inOwnName } from '@/core/api/ownName';
import { type Id } from '@/core/api/record';
import { serial } from '@/core/state/serial';
import { createStore } from '@/core/state/store';
import { cancelled, type UploadError, type UploadTask } from '@/core/upload/sendFiles';
import { notePublished } from '@/feed/state';
import { haptic } from '@/platform/device/haptics';
import { keepAwake } from '@/platform/screen/keepAwake';
import { showToast } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';

import { type UploadProgress } from './post/upload';

export type PublicationState = {
  busy: boolean;
  /** «Отменить» has been pressed: what cannot be stopped still comes to its end. */
  cancelling: boolean;
  /** What is being done to a file before it is sent. */
  status: string | null;
  progress: UploadProgress;
  /** Why the last attempt has failed. */
  error: string | null;
};

/** One attempt to publish, as its steps see it. */
export type Attempt = {
  /** Also after the compressor has said that it cannot go on there. */
  inBackground: boolean;
  /** Stops the compression that is under way. */
  abortRef: { current: (() => void) | null };
  setStatus(status: string | null): void;
  onProgress(progress: UploadProgress): void;
  onTask(task: UploadTask): void;
  /** Publishes once, however many attempts it takes. */
  arrived: Arrived;
  /** The files that were sent, by their keys. */
  triedFiles: Set<number | undefined>;
  /** It was sent before the app's end: one like it may be public. */
  isRetry: boolean;
  /** Whether that earlier try may have made it. True where there was none. */
  isSinceTry(row: { id: Id }): boolean;
  /** What is being sent, as it would be read from what is public. */
  noteSent(held: string): void;
  /** The same of the tries before the app's end. */
  earlierTries: readonly string[];
  /** Takes what is public, and notes it when it is from before the first try. */
  noted<Row extends { id: Id }>(rows: Row[]): Row[];
  /** Between two steps: ends the attempt if «Отменить» has been pressed. */
  stopIfCancelled(): void;
};

export const NOT_PUBLISHED = 'Не удалось опубликовать';

/** An earlier try is public, as it was before the last corrections. */
export const tellEarlier = (): void => showToast('Публикация вышла с прошлой попытки — исправьте её в ленте');

/**
 * For `arrived`. Nobody wants what he has corrected there twice; after the app's end, or with other files, it may be
 * something else.
 */
export function afterEarlier(
  one: 'публикация' | 'история',
  { triedFiles, isRetry }: Attempt,
  files: { key?: number }[],
) {
  return async (isCorrected: boolean) => {
    const isOther = files.length > 0 && !files.some(({ key }) => triedFiles.has(key));
    if (!isCorrected || isOther || isRetry) return another(one)(isCorrected);
    tellEarlier();
    return false;
  };
}

/** The ids of what was public before the first try. For a try after the app's end. */
type Before = {
  known?: readonly string[];
  tries?: readonly string[];
  note(ids: string[]): void;
  noteSent(held: string): void;
};

const startOf = (fileCount: number): UploadProgress => ({ fileIndex: 0, fileCount, total: 0 });

/**
 * By tag. When the answer is lost, a publication is known by not having been there before: of two side by side, each
 * would be taken for the other.
 */
const turns = new Map<string, ReturnType<typeof serial>>();

/** What a post and a story share between «Опубликовать» and its end. `tag` keeps the screen awake. */
export function newPublication(tag: string) {
  const state = createStore<PublicationState>({
    busy: false,
    cancelling: false,
    status: null,
    progress: startOf(1),
    error: null,
  });
  const change = (part: Partial<PublicationState>) => state.set((now) => ({ ...now, ...part }));
  const arrived = arrivals();
  const triedFiles: Attempt['triedFiles'] = new Set();
  const inTurn = turns.get(tag) ?? serial();
  turns.set(tag, inTurn);
  let stop = () => {};

  /** `before.known`: an earlier run of the app has sent it. */
  async function run(fileCount: number, steps: (attempt: Attempt) => Promise<unknown>, before?: Before) {
    if (state.get().busy) return 'busy';
    change({
      busy: true,
      cancelling: false,
      error: null,
      progress: startOf(fileCount),
      status: 'Ждёт, пока выйдет предыдущая…',
    });
    let isCancelled = false;
    let hasBegun = false;
    let task: UploadTask | null = null;
    const attempt: Attempt = {
      inBackground: false,
      abortRef: { current: null },
      arrived,
      triedFiles,
      isRetry: Boolean(before?.known),
      isSinceTry: ({ id }) => !before?.known?.includes(String(id)),
      noteSent: (held) => before?.noteSent(held),
      earlierTries: before?.tries ?? [],
      noted(rows) {
        before?.note(rows.map(({ id }) => String(id)));
        return rows;
      },
      setStatus: (status) => change({ status }),
      onProgress: (progress) => change({ progress }),
      onTask(given) {
        task = given;
        if (isCancelled) given.abort();
      },
      stopIfCancelled() {
        if (isCancelled) throw cancelled();
      },
    };
    const stoppedWaiting = new Promise<never>((_, reject) => {
      stop = () => {
        isCancelled = true;
        task?.abort();
        if (!hasBegun) reject(cancelled());
      };
    });
    const begin = inOwnName(async () => {
      attempt.stopIfCancelled();
      hasBegun = true;
      change({ status: null });
      await steps(attempt);
    });
    const letSleep = keepAwake(tag);
    const watching = AppState.addEventListener('change', (now) => {
      if (now === 'active') attempt.inBackground = false;
      if (now !== 'background') return;
      attempt.inBackground = true;
      attempt.abortRef.current?.();
    });
    try {
      await Promise.race([inTurn(begin), stoppedWaiting]);
      haptic('success');
      notePublished();
      return 'published';
    } catch (error) {
      const failure = error as Partial<UploadError> | null;
      if (isCancelled || failure?.aborted) return 'cancelled';
      haptic('error');
      change({ error: failure?.message || NOT_PUBLISHED });
      return 'failed';
    } finally {
      watching.remove();
      change({ busy: false, status: null });
      letSleep();
    }
  }

  function cancel() {
    change({ cancelling: true });
    stop();
  }

  return { state, run, cancel };
}
