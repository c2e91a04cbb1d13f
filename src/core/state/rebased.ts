const same = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/**
 * A form over a record that may have changed meanwhile: the fields that the rider has changed since `from` are his, the
 * others follow `newest`.
 */
export function rebased<Form extends object>(from: Form, mine: Form, newest: Form): Form {
  const names = Object.keys(mine) as (keyof Form)[];
  const changed = names.filter((name) => !same(mine[name], from[name]));
  return { ...newest, ...Object.fromEntries(changed.map((name) => [name, mine[name]])) };
}
