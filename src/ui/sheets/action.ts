import { useCallback, useState } from 'react';

import { dropCache } from '@/core/api/client';
import { pressLock, tellNewTry } from '@/core/load/pressLock';
import { createStore, useStore } from '@/core/state/store';

import { type ConfirmOptions, openConfirm } from './requests';
import { showError, showToast, type ToastOptions } from './toasts';

export type ActionOptions = {
  /** Asked first. The work runs while this sheet is open. */
  confirm?: Omit<ConfirmOptions, 'onConfirm'>;
  /** The action as an infinitive, for its failure: «удалить запись». */
  phrase?: string;
  /** The toast of its success. */
  done?: string | ToastOptions;
  /** Paths, or beginnings of paths, whose cached replies it makes stale. */
  drop?: string | readonly string[];
};

async function attempt(work: () => unknown, { phrase, done, drop = [] }: ActionOptions): Promise<boolean> {
  tellNewTry();
  try {
    await work();
  } catch (error) {
    showError(error, phrase);
    return false;
  }
  for (const prefix of [drop].flat()) dropCache(prefix);
  showToast(done);
  return true;
}

/** What the rider has asked for, with its question, its failure and its toast. True when it is done; never rejects. */
export function runAction(work: () => unknown, options: ActionOptions = {}): Promise<boolean> {
  const { confirm } = options;
  if (!confirm) return attempt(work, options);
  return new Promise((resolve) => {
    let outcome: Promise<boolean> | undefined;
    void openConfirm({
      ...confirm,
      onConfirm: () => (outcome = attempt(work, options)),
      onGone() {
        // Not at once: a work whose first step asks something else, or signs out, ends this sheet before it returns.
        void Promise.resolve().then(() => resolve(outcome ?? false));
        confirm.onGone?.();
      },
    });
  });
}

/** `runAction` under a press lock: `const [saving, run] = useAction();`. It is busy while the work runs, not while it asks. */
export function useAction() {
  const [{ lock, working }] = useState(() => ({ lock: pressLock(), working: createStore(false) }));
  const run = useCallback(
    async (work: () => unknown, options?: ActionOptions): Promise<boolean> => {
      const shown = async () => {
        working.set(true);
        try {
          await work();
        } finally {
          working.set(false);
        }
      };
      return (await lock.run(() => runAction(shown, options))) ?? false;
    },
    [lock, working],
  );
  return [useStore(working), run] as const;
}
