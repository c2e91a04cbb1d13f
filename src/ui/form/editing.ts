import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';

import { createStore } from '@/core/state/store';
import { holdUnsaved } from '@/core/state/unsaved';
import { useLatest } from '@/core/state/useLatest';

// The inputs that keep a typed text to themselves until the editing ends: a press on a button ends it for a browser,
// but not for a phone, where the field keeps its focus and the last typed price would be missing from what is saved.
const held = new Set<() => void>();
/** Whether there is such a text. */
export const holdsText = createStore(false);
holdUnsaved(holdsText.get);

/** Remembers a text that its owner does not know yet. Returns the function that forgets it. */
export function holdText(commit: () => void): () => void {
  held.add(commit);
  holdsText.set(true);
  return () => {
    held.delete(commit);
    holdsText.set(held.size > 0);
  };
}

/**
 * For a line with a button of its own that adds its text to a list: a press that acts on the whole form adds it too,
 * or it would be missing from what is saved. `hasText` is false for what cannot be added.
 */
export function useHeldText(hasText: boolean, add: () => void): void {
  const newest = useLatest(add);
  useEffect(() => (hasText ? holdText(() => newest.current()) : undefined), [hasText, newest]);
}

/** Hands over what was typed and puts the keyboard away. Tells whether there was anything to hand over. */
export function endEditing(): boolean {
  const commits = [...held];
  held.clear();
  holdsText.set(false);
  for (const commit of commits) commit();
  Keyboard.dismiss();
  return commits.length > 0;
}

/**
 * A press that acts on the whole form. What was typed last lands in the form first, and then the action of the newest
 * drawing runs: the one that was on the screen at the press does not know that text.
 */
export function useAfterEditing(action: () => void): () => void {
  const newest = useLatest(action);

  const [asked, setAsked] = useState(0);
  const answered = useRef(0);
  useEffect(() => {
    if (answered.current === asked) return;
    answered.current = asked;
    queueMicrotask(() => newest.current()); // after the effects of the form itself
  }, [asked, newest]);

  return useCallback(() => {
    if (endEditing()) setAsked((n) => n + 1);
    else newest.current();
  }, [newest]);
}
