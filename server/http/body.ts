/*
 * Collects a request's bytes and turns them into fields and files, refusing with a 400 what cannot
 * be parsed.
 */
import { type IncomingMessage } from 'node:http';

import { Refusal } from './answers';

/**
 * A `File` knows its file name but not the form field it came in, so that is attached.
 */
export type SentFile = File & { field: string };
export type Body = { body: Record<string, any>; files: SentFile[] };

async function formOf(type: string, raw: Buffer): Promise<Body> {
  const form = await new Response(new Uint8Array(raw), { headers: { 'content-type': type } }).formData();
  const { body, files }: Body = { body: {}, files: [] };
  // The phone's types know no such loop.
  for (const [field, value] of form as unknown as Iterable<[string, string | File]>) {
    // A field sent as a, b, c grows from "a" to ["a", "b"] to ["a", "b", "c"]; `flat` keeps the
    // list from nesting.
    if (typeof value !== 'string') files.push(Object.assign(value, { field }));
    else body[field] = Object.hasOwn(body, field) ? [body[field], value].flat() : value;
  }
  return { body, files };
}

/** JSON or a multipart form, as the content type says; a field that is repeated becomes a list. */
export async function readBody(request: IncomingMessage): Promise<Body> {
  const chunks: Buffer[] = [];
  // Stands outside the `try`: a connection that breaks here is not reported as a malformed
  // request.
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const raw = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  try {
    // Without `await` a failed form parse would slip past the `catch`.
    if (type.startsWith('multipart/form-data')) return await formOf(type, raw);
    // `JSON.parse` throws on empty text, so an empty body becomes no fields.
    return { body: raw.length && type.includes('json') ? JSON.parse(raw.toString('utf8')) : {}, files: [] };
  } catch {
    throw new Refusal(400, 'Запрос не удалось прочитать');
  }
}
