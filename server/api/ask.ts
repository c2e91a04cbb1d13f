import { type Id, sameId } from '@/core/api/record';
import { Refusal } from '@server/http/answers';
import { type Asked } from '@server/http/api';
import { decoded } from '@server/http/files';
import { type World } from '@server/world';
import { type Account } from '@server/world/accounts';
import { type Upload } from '@server/world/uploads';

export { Bytes, Refusal } from '@server/http/answers';

export type Ask = Asked<World, Account>;

/** "GET /events/:id" → handler. `open` in front lets those in who have not signed in: "open POST /auth/…". */
export type Family = Record<string, (ask: Ask) => unknown>;

/** The row of that id, or a 404. */
export function rowOf<Row extends { id: Id }>(
  rows: readonly Row[],
  id: Id | null | undefined,
  missing = 'Не найдено',
): Row {
  const row = rows.find((one) => sameId(one.id, id));
  if (!row) throw new Refusal(404, missing);
  return row;
}

export function remove<Row>(rows: Row[], isGone: (row: Row) => boolean): void {
  rows.splice(0, rows.length, ...rows.filter((row) => !isGone(row)));
}

/** The page that `limit` and `offset` of the query ask for. */
export function pageOf<Row>(rows: readonly Row[], query: URLSearchParams, usualLimit = 50) {
  const offset = Number(query.get('offset')) || 0;
  const end = offset + (Number(query.get('limit')) || usualLimit);
  return { rows: rows.slice(offset, end), hasMore: end < rows.length };
}

/** Keeps the file of a form's field. From then on it is served under the address that `mediaUrl(upload.path)` gives. */
export async function keepUpload({ world, me, files }: Ask, field: string): Promise<Upload> {
  const file = files.find((sent) => sent.field === field);
  if (!file) throw new Refusal(400, 'Файл не приложен');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const id = world.uploads.length + 1;
  const { type, size } = file;
  const name = decoded(file.name);
  const path = `uploads/${id}${/\.\w+$/.exec(name)?.[0] ?? ''}`;
  const upload = { id, ownerId: me.id, field, name, type, size, path, bytes };
  world.uploads.push(upload);
  return upload;
}
