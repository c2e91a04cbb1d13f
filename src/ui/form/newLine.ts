import { useState } from 'react';

/**
 * A line with a button of its own that adds to a list. What is typed in it is the list's last item from the first letter
 * on, so that no save and no question before leaving misses it; `add` only lets it join the rows.
 */
export function useNewLine<Item>(items: readonly Item[], onChange: (items: Item[]) => void) {
  const [line, setLine] = useState<{ text: string; item?: Item }>({ text: '' });
  const { item } = line;
  const at = item === undefined ? -1 : items.lastIndexOf(item);
  const rows = items.filter((_, i) => i !== at);
  return {
    rows,
    item,
    /** Empty again when the list was filled anew meanwhile: then it stands among the rows. */
    text: item !== undefined && at < 0 ? '' : line.text,
    /** Without an item the text is none yet, as a blank one. */
    type(text: string, next?: Item) {
      setLine({ text, item: next });
      if (next !== undefined) onChange([...rows, next]);
      else if (at >= 0) onChange(rows);
    },
    add: () => item !== undefined && setLine({ text: '' }),
  };
}
