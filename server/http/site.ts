import { readFile } from 'node:fs/promises';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { join } from 'node:path';

import { sendFile } from './files';

/** The page of the app, told where its server is. */
export const pageWithServer = (page: string) =>
  page.replace('<head>', '<head><script>globalThis.ostraLocalServer = location.origin;</script>');

/** The browser build: its files, and its one page for every other path. */
export async function sendSite(
  webRoot: string,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
) {
  if (path !== '/' && path !== '/index.html' && (await sendFile(webRoot, path, request, response))) return;
  if (/\.\w+$/.test(path) && !request.headers.accept?.includes('text/html'))
    return void response.writeHead(404).end();
  const page = pageWithServer(await readFile(join(webRoot, 'index.html'), 'utf8'));
  response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' });
  response.end(request.method === 'HEAD' ? undefined : page);
}
