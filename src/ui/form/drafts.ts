import { createContext, useContext, useEffect, useState } from 'react';

import { createStore, type Store, useStore } from '@/core/state/store';
import { holdUnsaved } from '@/core/state/unsaved';

// What is typed beside a screen's form, in a sheet or in a line with a button of its own, lives only in its view.

let drafts = 0;
export const hasDrafts = (): boolean => drafts > 0;

/** What would be lost, in whole sentences. */
type Losses = readonly string[];
/** Around a screen or a sheet: `<Drafts value={drafts}>`. */
export const Drafts = createContext<Store<Losses> | null>(null);

/**
 * Tells the screen that taking this view away now would lose something. With `loss`, the words for it, the screen or the
 * sheet around the view asks before it is left.
 */
export function useDraft(hasDraft: boolean, loss?: string): void {
  const around = useContext(Drafts);
  useEffect(() => {
    if (!hasDraft) return;
    drafts++;
    const letGo = holdUnsaved();
    return () => {
      drafts--;
      letGo();
    };
  }, [hasDraft]);
  useEffect(() => {
    if (!hasDraft || !loss || !around) return;
    around.set((now) => [...now, loss]);
    return () => around.set((now) => now.filter((_, i) => i !== now.indexOf(loss)));
  }, [hasDraft, loss, around]);
}

/** `const [drafts, losses] = useDrafts()`: what would be lost inside `<Drafts value={drafts}>`. */
export function useDrafts() {
  const [drafts] = useState(() => createStore<Losses>([]));
  return [drafts, useStore(drafts)] as const;
}
