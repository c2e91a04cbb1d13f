/** Gathers what is worth telling the server, each item once, and sends it together `ms` after the first of a batch. */
export function batcher<Item>(send: (items: Item[]) => Promise<unknown>, ms = 3000) {
  const told = new Set<Item>();
  let batch: Item[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  function flush(): void {
    clearTimeout(timer);
    timer = undefined;
    const items = batch;
    batch = [];
    if (items.length) send(items).catch(() => {}); // counts of views are not worth a second try
  }

  return {
    add(item: Item): void {
      if (told.has(item)) return;
      told.add(item);
      batch.push(item);
      timer ??= setTimeout(flush, ms);
    },
    flush,
  };
}
