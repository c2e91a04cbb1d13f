const MOST = 150;
const entries = new Map<string, { data: unknown; at: number }>();

/** The last replies of reads, by their exact path. The oldest written one leaves first. */
export const replies = {
  get: (path: string) => entries.get(path),
  put(path: string, data: unknown) {
    entries.delete(path);
    entries.set(path, { data, at: Date.now() });
    if (entries.size > MOST) entries.delete(entries.keys().next().value!);
  },
  drop(prefix: string) {
    for (const path of [...entries.keys()]) if (path.startsWith(prefix)) entries.delete(path);
  },
  outdate(prefix: string) {
    for (const [path, entry] of entries) if (path.startsWith(prefix)) entry.at = -Infinity;
  },
  clear: () => entries.clear(),
};
