/*
 * Sends content from disk or from memory, both through `send`, which settles the byte range, the
 * status and the headers. The two callers differ only in the `Content` they hand over: its size,
 * its type and a way to read a piece of it. `sendFile` first checks that the path is a file below
 * the root and leaves the response untouched when it returns false, so its caller can still
 * answer.
 */
import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { pipeline, Readable } from 'node:stream';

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
  '.pdf': 'application/pdf',
  '.m3u8': 'application/vnd.apple.mpegurl',
  '.ts': 'video/mp2t',
  '.txt': 'text/plain; charset=utf-8',
};

/** The text behind a path, or the path as it is when a "%" in it was typed by hand. */
export function decoded(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}

/**
 * Both ends given to `read` are inclusive, as in a Range header. `lasting` lets clients keep the
 * content for a year without asking again.
 */
type Content = { size: number; type: string; lasting?: boolean; read(start: number, end: number): Readable };

/** Whole, or the byte range asked for: players and map renderers read in pieces. */
function send(
  { size, type, lasting, read }: Content,
  request: IncomingMessage,
  response: ServerResponse,
): void {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
  // Of 1000 bytes, "bytes=200-" gives 200 to 999, "bytes=-100" the last hundred, 900 to 999, and
  // "bytes=0-5000" is cut to 0 to 999.
  const start = from ? Number(from) : to ? Math.max(0, size - Number(to)) : 0;
  const end = from && to ? Math.min(size - 1, Number(to)) : size - 1;
  // "bytes=-" fits the pattern but names no end, so it is answered whole.
  const ranged = Boolean(from || to);
  // Only a range can be refused: empty content has start 0 and end -1 and must still get a 200 of
  // length 0.
  if (ranged && start > end)
    return void response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end();
  response.writeHead(ranged ? 206 : 200, {
    'Content-Type': type,
    'Content-Length': end - start + 1,
    'Accept-Ranges': 'bytes',
    'Cache-Control': lasting ? 'max-age=31536000, immutable' : 'no-cache',
    ...(ranged && { 'Content-Range': `bytes ${start}-${end}/${size}` }),
  });
  // For empty content there is no valid end to read to, so the stream is not opened.
  if (request.method === 'HEAD' || size === 0) response.end();
  else pipeline(read(start, end), response, () => {}); // an aborted download closes the file
}

/** Sends a file below `root`. False when there is none. */
export async function sendFile(
  root: string,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  // Decoding comes before `normalize`, so that an encoded ".." is resolved too and the next check
  // sees the real place.
  const file = normalize(join(root, decoded(path)));
  // The separator keeps out a neighbour whose name merely begins like the root, such as "map-old"
  // beside "map".
  if (!file.startsWith(normalize(root) + sep)) return false;
  const found = await stat(file).catch(() => null);
  // Folders count as not found.
  if (!found?.isFile()) return false;
  const content: Content = {
    size: found.size,
    type: TYPES[extname(file)] ?? 'application/octet-stream',
    lasting: /-[0-9a-f]{32}\./.test(file),
    read: (start, end) => createReadStream(file, { start, end }),
  };
  send(content, request, response);
  return true;
}

export function sendBytes(
  bytes: Uint8Array,
  type: string,
  request: IncomingMessage,
  response: ServerResponse,
): void {
  // `subarray` leaves out its end, hence the 1: bytes 0 to 6 are `subarray(0, 7)`.
  const read = (start: number, end: number) => Readable.from([bytes.subarray(start, end + 1)]);
  send({ size: bytes.length, type, read }, request, response);
}
