/** The server numbers some things and names others: ids are compared as texts. */
export type Id = string | number;

export const sameId = (a: Id | null | undefined, b: Id | null | undefined): boolean =>
  a != null && b != null && String(a) === String(b);

/** Fields of a record of the server: any of them may be absent or null. */
export type Sent<Fields> = { [Name in keyof Fields]?: Fields[Name] | null };

/** What the server sent in place of a list, as a list. */
export const listOf = <T>(sent: T[] | null | undefined): T[] => (Array.isArray(sent) ? sent : []);
