import { useEffect } from 'react';

// What is typed beside a screen's form, in a sheet or in a line with a button of its own, lives only in its view.

let drafts = 0;

/** Tells the screen that taking this view away now would lose something. */
export function useDraft(hasDraft: boolean): void {
  useEffect(() => {
    if (!hasDraft) return;
    drafts++;
    return () => void drafts--;
  }, [hasDraft]);
}

export const hasDrafts = (): boolean => drafts > 0;
