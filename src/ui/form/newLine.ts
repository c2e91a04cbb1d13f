import { useState } from 'react';
import { Keyboard } from 'react-native';

import { createStore, useStore } from '@/core/state/store';

const presses = createStore(0);

/** For a press that acts on the whole form: the keyboard goes, and what stands in a new line joins its rows. */
export function endTyping(): void {
  Keyboard.dismiss();
  presses.set((count) => count + 1);
}

/**
 * A line with a button of its own that adds to a list. What is typed in it is the list's last item from the first letter
 * on, so that no save and no question before leaving misses it; `add` only lets it join the rows.
 */
export function useNewLine<Item>(items: readonly Item[], onChange: (items: Item[]) => void) {
  /** Changes when the line has been emptied by `endTyping`: the key of what else is chosen beside it. */
  const round = useStore(presses);
  const [typed, setTyped] = useState<{ text: string; item?: Item; round: number }>({ text: '', round });
  const at = typed.item === undefined || typed.round !== round ? -1 : items.lastIndexOf(typed.item);
  // It stands among the rows by now, also when the list was filled anew meanwhile.
  const hasJoined = typed.item !== undefined && at < 0;
  const item = hasJoined ? undefined : typed.item;
  const rows = items.filter((_, i) => i !== at);
  return {
    round,
    rows,
    item,
    text: hasJoined ? '' : typed.text,
    /** Without an item the text is none yet, as a blank one. */
    type(text: string, next?: Item) {
      setTyped({ text, item: next, round });
      if (next !== undefined) onChange([...rows, next]);
      else if (at >= 0) onChange(rows);
    },
    add: () => item !== undefined && setTyped({ text: '', round }),
  };
}
