/** Looks up a text from outside in a table: "constructor" and the like are not its rows. */
export const own = <T>(table: Readonly<Record<string, T>>, key: string | null | undefined): T | undefined =>
  key != null && Object.hasOwn(table, key) ? table[key] : undefined;
