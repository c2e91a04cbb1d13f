import { useEffect } from 'react';

import { receiverStack } from './receivers';
import { showError } from './toasts';

/** A sheet that has not gone by then is not closing. */
const LONGEST_WAIT_MS = 700;

const windows = receiverStack<Set<() => void>>();

/** For a sheet or a modal screen, as long as it is drawn: its way out counts too. */
export function useSheetOnScreen(): void {
  useEffect(() => {
    const waiting = new Set<() => void>();
    const remove = windows.add(waiting);
    return () => {
      remove();
      for (const work of waiting) setTimeout(work); // the window leaves with this drawing
    };
  }, []);
}

/**
 * Runs a work when the topmost sheet, which is being closed, has gone: a picker, the camera or a second window must not
 * meet it. For a menu's row too: `onPress: () => afterSheet(pickPhoto)`. A failure that the work lets out is told.
 */
export function afterSheet(work: () => unknown): void {
  const waiting = windows.top();
  let isDone = false;
  const once = async () => {
    if (isDone) return;
    isDone = true;
    clearTimeout(timer);
    try {
      await work();
    } catch (error) {
      showError(error);
    }
  };
  const timer = setTimeout(once, waiting ? LONGEST_WAIT_MS : 0);
  waiting?.add(once);
}

/** The same inside a longer work: `if (await openConfirm(…)) { await sheetGone(); … }`. */
export const sheetGone = (): Promise<void> => new Promise((resolve) => afterSheet(resolve));
