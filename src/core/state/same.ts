// Whoever shows data compares records by identity: an answer that says nothing new must not look new.

type Fields = Record<string, unknown>;

const isPlain = (value: unknown): value is Fields =>
  typeof value === 'object' &&
  value !== null &&
  [Object.prototype, Array.prototype].includes(Object.getPrototypeOf(value));

/** Whether two records have the same things in them, or two lists in the same order. */
export function holdsSame(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  // Lists without their keys: one may be a whole ride.
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((item, i) => Object.is(item, b[i]));
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) || Array.isArray(b)) return false;
  const names = Object.keys(a);
  return (
    names.length === Object.keys(b).length && names.every((name) => name in b && Object.is(a[name], b[name]))
  );
}

const idOf = (item: unknown) => (isPlain(item) ? item.id : undefined);

/**
 * The fresh data, with the old record in it wherever that says the same. The items of a list are found by their ids, and a
 * failure is the same while it has the same words.
 */
export function keepingSame<T>(old: unknown, fresh: T): T {
  if (old instanceof Error && fresh instanceof Error && old.message === fresh.message) return old as T;
  if (!isPlain(old) || !isPlain(fresh)) return fresh;
  let next: unknown;
  if (Array.isArray(fresh)) {
    const before = Array.isArray(old) ? old : [];
    const byId = new Map(before.map((item) => [idOf(item), item]));
    next = fresh.map((item, i) => keepingSame(idOf(item) == null ? before[i] : byId.get(idOf(item)), item));
  } else {
    next = Object.fromEntries(
      Object.entries(fresh).map(([name, value]) => [name, keepingSame(old[name], value)]),
    );
  }
  return (holdsSame(old, next) ? old : next) as T;
}
