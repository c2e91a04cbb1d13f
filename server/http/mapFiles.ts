import { readFile } from 'node:fs/promises';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { join, resolve } from 'node:path';

import { sendFile } from './files';

export const MAP_FOLDER = resolve(__dirname, '../../assets/map');

/** Where the map's files are asked for: on the web site, on the map host, and on the spare API host. */
const PLACES = ['/maptiles/', '/mapcdn/maptiles/', '/fallback/maptiles/'];

/** The styles, archives and letters of the map. False when something else was asked for. */
export async function sendMapFile(
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  const place = PLACES.find((prefix) => path.startsWith(prefix));
  if (!place) return false;
  // The font goes by two names: the styles use the short one, downloads for the road the full one.
  const name = path.slice(place.length).replace('Noto%20Sans%20Regular', 'NotoSans');
  if (/^[\w-]+\.json$/.test(name)) {
    const style = await readFile(join(MAP_FOLDER, name), 'utf8').catch(() => null);
    if (style !== null) {
      // Map renderers want whole addresses, and only the request knows under which one this server is reached.
      const text = style.replaceAll('{origin}', `http://${request.headers.host}`);
      response.writeHead(200, {
        'Content-Type': 'application/json; charset=utf-8',
        'Content-Length': Buffer.byteLength(text),
        'Cache-Control': 'no-cache',
      });
      response.end(request.method === 'HEAD' ? undefined : text);
      return true;
    }
  }
  // The valley's names need four ranges of letters. The others are there, and empty.
  const status = /^fonts\/NotoSans\/\d+-\d+\.pbf$/.test(name) ? 200 : 404;
  if (!(await sendFile(MAP_FOLDER, name, request, response))) response.writeHead(status).end();
  return true;
}
