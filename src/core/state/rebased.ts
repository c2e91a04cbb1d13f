type Fields = Record<string, unknown>;

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Half of my place and half of theirs would be a third one; a link's parts belong together as well. */
const isWhole = (value: Fields) => 'lat' in value || 'url' in value;

/** What is empty says the same as what is not there. */
const textOf = (value: unknown) => (value === '' || value == null ? '' : JSON.stringify(value));

/** An item is known by its id, its name or its address, a plain value by itself, and any other by its place. */
function namedItems(list: readonly unknown[]): Map<string, unknown> {
  const items = new Map<string, unknown>();
  for (const [place, item] of list.entries()) {
    let name = String(isFields(item) ? (item.id ?? item.name ?? item.url ?? `№${place}`) : item);
    while (items.has(name)) name += ' again';
    items.set(name, item);
  }
  return items;
}

function rebasedList(from: readonly unknown[], mine: readonly unknown[], newest: readonly unknown[]) {
  const [before, my, their] = [namedItems(from), namedItems(mine), namedItems(newest)];
  const orderOf = (one: typeof my, other: typeof my) =>
    [...one.keys()].filter((name) => other.has(name)).join();
  const isMoved = orderOf(my, before) !== orderOf(before, my);
  const names = new Set(isMoved ? [...my.keys(), ...their.keys()] : [...their.keys(), ...my.keys()]);

  return [...names].flatMap((name) => {
    const [was, mineNow, theirNow] = [before.get(name), my.get(name), their.get(name)];
    if (my.has(name) && their.has(name)) return [rebasedValue(was, mineNow, theirNow)];
    if (!before.has(name)) return [my.has(name) ? mineNow : theirNow]; // added by one of us
    // Deleted: by me for good, by others unless I have written in it.
    return my.has(name) && textOf(mineNow) !== textOf(was) ? [mineNow] : [];
  });
}

function rebasedValue(from: unknown, mine: unknown, newest: unknown): unknown {
  if (textOf(mine) === textOf(from)) return newest;
  if (textOf(newest) === textOf(from)) return mine;
  if (Array.isArray(mine) && Array.isArray(newest))
    return rebasedList(Array.isArray(from) ? from : [], mine, newest);
  if (!isFields(mine) || !isFields(newest) || isWhole(mine)) return mine;
  return rebased(isFields(from) ? from : {}, mine, newest);
}

/**
 * A form over a record that may have changed meanwhile: what the rider has changed since `from` is his, the rest follows
 * `newest`. Lists are compared by their items, and items by their fields.
 */
export function rebased<Form extends object>(from: Form, mine: Form, newest: Form): Form {
  const names = Object.keys(mine) as (keyof Form)[];
  const fields = names.map((name) => [name, rebasedValue(from[name], mine[name], newest[name])]);
  return { ...newest, ...Object.fromEntries(fields) };
}
