import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';

import { type Account } from './accounts';
import { type World } from './world';

export type Ask = {
  world: World;
  /** What stands in the path's ":name" places. */
  params: Record<string, string>;
  query: URLSearchParams;
  /** The JSON body; a multipart form's text fields. */
  body: Record<string, any>;
  files: File[];
  /** Who asks. Only routes marked `open` are reached without. */
  me: Account;
  token: string | null;
  headers: IncomingMessage['headers'];
};
export type Answer = unknown;
type Handler = (ask: Ask) => Answer | Promise<Answer>;

/** "GET /events/:id" → handler. `open` in front lets those in who have not signed in: "open POST /auth/…". */
export type Family = Record<string, Handler>;

/** An answer of the API's error form: a status, the sentence for the user, details that the client copies. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly details: Record<string, unknown> = {},
  ) {
    super(message);
  }
}

type Route = { method: string; parts: string[]; open: boolean; handler: Handler };

export function routesOf(families: Family[]): Route[] {
  return families.flatMap((family) =>
    Object.entries(family).map(([name, handler]) => {
      const words = name.split(' ');
      const open = words[0] === 'open';
      const [method, path] = open ? words.slice(1) : words;
      return { method: method!, parts: path!.split('/').slice(1), open, handler };
    }),
  );
}

/** The route for a path: a written segment beats a ":name" one. */
export function findRoute(routes: Route[], method: string, path: string) {
  const parts = path.split('/').slice(1);
  const fits = routes.filter(
    (route) =>
      route.method === method &&
      route.parts.length === parts.length &&
      route.parts.every((part, i) => part.startsWith(':') || part === parts[i]),
  );
  const names = (route: Route) => route.parts.filter((part) => part.startsWith(':')).length;
  const route = fits.sort((a, b) => names(a) - names(b))[0];
  if (!route) return null;
  const params: Record<string, string> = {};
  route.parts.forEach((part, i) => {
    if (part.startsWith(':')) params[part.slice(1)] = decodeURIComponent(parts[i]!);
  });
  return { route, params };
}

export async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks);
}

/** JSON or a multipart form, as the content type says. Anything else is no fields and no files. */
export async function parseBody(
  type: string,
  raw: Buffer,
): Promise<{ body: Record<string, any>; files: File[] }> {
  if (type.startsWith('multipart/form-data')) {
    const form = await new Response(new Uint8Array(raw), { headers: { 'content-type': type } }).formData();
    const body: Record<string, any> = {};
    const files: File[] = [];
    // The phone's types know no such loop.
    const parts = form as unknown as Iterable<[string, string | File]>;
    for (const [field, value] of parts) {
      if (typeof value === 'string') body[field] = value;
      else files.push(Object.assign(value, { field }));
    }
    return { body, files };
  }
  if (raw.length && type.includes('json')) return { body: JSON.parse(raw.toString('utf8')), files: [] };
  return { body: {}, files: [] };
}

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.mp4': 'video/mp4',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.m4a': 'audio/mp4',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.txt': 'text/plain; charset=utf-8',
};

/** The text behind a path, or the path as it is when a "%" in it was typed by hand. */
function decoded(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}

/** Sends a file below `root`, whole or the byte range asked for. False when there is none. */
export async function sendFile(
  root: string,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  const file = normalize(join(root, decoded(path)));
  if (!file.startsWith(normalize(root) + sep)) return false;
  const found = await stat(file).catch(() => null);
  if (!found?.isFile()) return false;

  const range = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '');
  let start = 0;
  let end = found.size - 1;
  if (range && (range[1] || range[2])) {
    if (range[1]) {
      start = Number(range[1]);
      if (range[2]) end = Math.min(end, Number(range[2]));
    } else {
      start = Math.max(0, found.size - Number(range[2]));
    }
    if (start > end) {
      response.writeHead(416, { 'Content-Range': `bytes */${found.size}` }).end();
      return true;
    }
    response.setHeader('Content-Range', `bytes ${start}-${end}/${found.size}`);
  }
  response.writeHead(range ? 206 : 200, {
    'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream',
    'Content-Length': end - start + 1,
    'Accept-Ranges': 'bytes',
    'Cache-Control': /-[0-9a-f]{32}\./.test(file) ? 'max-age=31536000, immutable' : 'no-cache',
  });
  if (request.method === 'HEAD' || found.size === 0) response.end();
  else
    createReadStream(file, { start, end })
      .on('error', () => response.destroy())
      .pipe(response);
  return true;
}
