import { AppState } from 'react-native';

import { arrivals, type Arrived } from '@/core/api/arrived';
import { createStore } from '@/core/state/store';
import { cancelled, type UploadError, type UploadTask } from '@/core/upload/sendFiles';
import { notePublished } from '@/feed/state';
import { haptic } from '@/platform/device/haptics';
import { keepAwake } from '@/platform/screen/keepAwake';
import { showToast } from '@/ui/sheets';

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
  /** Between two steps: ends the attempt if «Отменить» has been pressed. */
  stopIfCancelled(): void;
};

export const NOT_PUBLISHED = 'Не удалось опубликовать';

/** An earlier try is public, as it was before the last corrections. Nobody wants it there twice. */
export async function tellEarlier(): Promise<false> {
  showToast('Публикация вышла с прошлой попытки — исправьте её в ленте');
  return false;
}

const startOf = (fileCount: number): UploadProgress => ({ fileIndex: 0, fileCount, total: 0 });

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
  let isCancelled = false;
  let task: UploadTask | null = null;

  const newAttempt = (): Attempt => ({
    inBackground: false,
    abortRef: { current: null },
    arrived,
    setStatus: (status) => change({ status }),
    onProgress: (progress) => change({ progress }),
    onTask(given) {
      task = given;
      if (isCancelled) given.abort();
    },
    stopIfCancelled() {
      if (isCancelled) throw cancelled();
    },
  });

  async function run(fileCount: number, steps: (attempt: Attempt) => Promise<unknown>) {
    if (state.get().busy) return 'busy';
    isCancelled = false;
    task = null;
    change({ busy: true, cancelling: false, error: null, progress: startOf(fileCount) });
    const attempt = newAttempt();
    const letSleep = keepAwake(tag);
    const watching = AppState.addEventListener('change', (now) => {
      if (now === 'active') attempt.inBackground = false;
      if (now !== 'background') return;
      attempt.inBackground = true;
      attempt.abortRef.current?.();
    });
    try {
      await steps(attempt);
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
    isCancelled = true;
    change({ cancelling: true });
    task?.abort();
  }

  return { state, run, cancel };
}
