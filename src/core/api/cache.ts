const MOST = 150;
const entries = new Map<string, { data: unknown; at: number }>();

type Change = { change: (data: unknown) => unknown; request: number };
/** By path, what has been changed since a reply was asked for that may still come. */
const changes = new Map<string, Change[]>();

/** The last replies of reads, by their exact path. The oldest written one leaves first. */
export const replies = {
  get: (path: string) => entries.get(path),
  /** `request`: the number of the one that it answers. */
  put(path: string, reply: unknown, request: number) {
    const later = changes.get(path)?.filter((one) => one.request >= request) ?? [];
    if (later.length) changes.set(path, later);
    else changes.delete(path);
    const data = later.reduce((now, { change }) => change(now), reply);
    entries.delete(path);
    entries.set(path, { data, at: Date.now() });
    if (entries.size > MOST) entries.delete(entries.keys().next().value!);
  },
  change(path: string, change: Change['change'], request: number) {
    changes.set(path, [...(changes.get(path) ?? []), { change, request }]);
    const entry = entries.get(path);
    if (entry) entry.data = change(entry.data);
  },
  drop(prefix: string) {
    for (const path of [...entries.keys()]) if (path.startsWith(prefix)) entries.delete(path);
  },
  outdate(prefix: string) {
    for (const [path, entry] of entries) if (path.startsWith(prefix)) entry.at = -Infinity;
  },
  clear() {
    entries.clear();
    changes.clear();
  },
};
