import { tellNewTry } from '@/core/load/pressLock';
import { createStore } from '@/core/state/store';

import { type SheetRequest } from './requests';
import { showError } from './toasts';

/**
 * The one request that a host shows. A new one takes the place of the old one at once: there is no queue. Every way out
 * passes through `show`, so that `onGone` runs exactly once.
 */
export function dialogSlot() {
  const shown = createStore<SheetRequest | null>(null);
  /** The request whose action is running. Another one that it has opened can be answered meanwhile. */
  const busy = createStore<number | null>(null);

  const show = (next: SheetRequest | null) => {
    const before = shown.get();
    shown.set(next);
    before?.onGone?.();
  };
  const isShown = ({ id }: SheetRequest) => shown.get()?.id === id;
  const isBusy = ({ id }: SheetRequest) => busy.get() === id;
  const close = (request: SheetRequest) => {
    if (isShown(request)) show(null);
  };

  return {
    shown,
    busy,
    show,
    /** Runs the action of a button, and closes the request afterwards unless another one took its place. */
    async run(request: SheetRequest, action?: () => unknown): Promise<void> {
      if (!isShown(request) || isBusy(request)) return;
      tellNewTry();
      try {
        const result = action?.();
        if (result instanceof Promise) {
          busy.set(request.id);
          await result;
        }
      } catch (error) {
        showError(error); // an action that knows better words tells its failure itself, through `runAction`
      }
      if (isBusy(request)) busy.set(null);
      close(request);
    },
    dismiss(request: SheetRequest): void {
      if (!isShown(request) || isBusy(request)) return;
      try {
        if (request.kind !== 'prompt') request.onCancel?.();
      } finally {
        close(request);
      }
    },
  };
}
