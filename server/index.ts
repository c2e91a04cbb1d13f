import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { type AddressInfo } from 'node:net';
import { join, resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

import { app } from './app';
import { auth } from './auth';
import { events } from './events';
import { garage } from './garage';
import { type Family, findRoute, parseBody, readBody, Refusal, routesOf, sendFile } from './http';
import { live } from './live';
import { sendMapFile } from './mapFiles';
import { rides } from './rides';
import { uploads } from './uploads';
import { newWorld, type World } from './world';

/** One file a family of endpoints. */
const FAMILIES: Family[] = [app, auth, events, garage, live, rides, uploads];

export type Seen = {
  method: string;
  /** Below the API's base, with the query: "/events/7?full=1". */
  path: string;
  /** Which of the API's two hosts was asked. */
  host: 'api' | 'fallback';
  headers: IncomingMessage['headers'];
  body: any;
  files: File[];
};

/** What goes wrong, and for which requests. Without `times` it goes wrong until it is taken back. */
export type Trouble = {
  method?: string;
  path?: string | RegExp;
  host?: 'api' | 'fallback';
  times?: number;
  /** Answers this instead of asking the server. */
  status?: number;
  body?: unknown;
  /** Wait before the headers, and between the headers and the body. */
  delayMs?: number;
  bodyDelayMs?: number;
  /** Breaks the connection: before the server acts, after it has acted but before it answers, or in mid-body. */
  cut?: 'before' | 'after' | 'body';
};

export type LocalServer = {
  /** "http://127.0.0.1:8080" */
  origin: string;
  http: Server;
  world: World;
  /** What was asked of the API, oldest first. */
  seen: Seen[];
  /** Returns the function that ends the trouble. */
  trouble(what: Trouble): () => void;
  close(): Promise<void>;
};

export type ServerOptions = {
  /** 0, the default, takes any free port. */
  port?: number;
  world?: World;
  /** The browser build, when it is to be served. */
  webRoot?: string;
  /** Gets every request that is not the server's own: the live-reload server. */
  elsewhere?: (request: IncomingMessage, response: ServerResponse) => void;
};

/** The page of the app, told where its server is. */
export const pageWithServer = (page: string) =>
  page.replace('<head>', '<head><script>globalThis.ostraLocalServer = location.origin;</script>');

const ROOT = resolve(__dirname, '..');
const FILES: Record<string, string> = {
  '/cdn/': join(ROOT, 'server/media'),
  '/storage/': join(ROOT, 'server/media'),
};

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const world = options.world ?? newWorld();
  const routes = routesOf(FAMILIES);
  const seen: Seen[] = [];
  const troubles: Trouble[] = [];

  const troubleFor = (asked: Seen): Trouble | undefined => {
    const found = troubles.find(
      ({ method, path, host }) =>
        (!method || method === asked.method) &&
        (!host || host === asked.host) &&
        (!path || (typeof path === 'string' ? asked.path.split('?')[0] === path : path.test(asked.path))),
    );
    if (found?.times !== undefined && --found.times <= 0) troubles.splice(troubles.indexOf(found), 1);
    return found;
  };

  async function act(asked: Seen): Promise<{ status: number; value: unknown }> {
    const url = new URL(asked.path, 'http://local');
    const found = findRoute(routes, asked.method === 'HEAD' ? 'GET' : asked.method, url.pathname);
    const token = asked.headers.authorization?.replace(/^Bearer /, '') ?? null;
    const me = world.accounts.find((account) => account.id === world.sessions.get(token ?? ''));
    try {
      if (!me && !found?.route.open) throw new Refusal(401, 'Войдите в приложение');
      if (!found) throw new Refusal(404, 'Не найдено');
      const value = await found.route.handler({
        world,
        params: found.params,
        query: url.searchParams,
        body: asked.body,
        files: asked.files,
        me: me!,
        token,
        headers: asked.headers,
      });
      return { status: 200, value: value ?? null };
    } catch (error) {
      if (error instanceof Refusal) {
        return { status: error.status, value: { error: error.message, ...error.details } };
      }
      console.error(asked.method, asked.path, error);
      return { status: 500, value: { error: 'Ошибка сервера' } };
    }
  }

  async function answerApi(
    host: Seen['host'],
    path: string,
    request: IncomingMessage,
    response: ServerResponse,
  ) {
    const raw = await readBody(request);
    const { body, files } = await parseBody(request.headers['content-type'] ?? '', raw);
    const asked: Seen = { method: request.method!, path, host, headers: request.headers, body, files };
    seen.push(asked);

    const trouble = troubleFor(asked);
    if (trouble?.delayMs) await wait(trouble.delayMs, undefined, { ref: false });
    if (trouble?.cut === 'before') return void request.socket.destroy();
    const { status, value } =
      trouble?.status !== undefined
        ? { status: trouble.status, value: trouble.body ?? null }
        : await act(asked);
    if (trouble?.cut === 'after') return void request.socket.destroy();

    const text = typeof value === 'string' ? value : value === null ? '' : JSON.stringify(value);
    response.writeHead(status, {
      'Content-Type': 'application/json; charset=utf-8',
      'Content-Length': Buffer.byteLength(text),
    });
    if (trouble?.cut === 'body' || trouble?.bodyDelayMs) {
      response.flushHeaders();
      if (trouble.bodyDelayMs) await wait(trouble.bodyDelayMs, undefined, { ref: false });
      if (trouble.cut === 'body') {
        response.write(text.slice(0, Math.floor(text.length / 2)));
        await wait(20);
        return void request.socket.destroy();
      }
    }
    response.end(request.method === 'HEAD' ? undefined : text);
  }

  async function sendPage(path: string, request: IncomingMessage, response: ServerResponse) {
    const read = (name: string) => readFile(join(options.webRoot!, name), 'utf8');
    const app = () => read('index.html');
    const page = pageWithServer(await (path === '/catalogue' ? read('catalogue.html').catch(app) : app()));
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' });
    response.end(request.method === 'HEAD' ? undefined : page);
  }

  const server = createServer(async (request, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Expose-Headers', 'Content-Range, Content-Length');
    if (request.method === 'OPTIONS') {
      response
        .writeHead(204, {
          'Access-Control-Allow-Methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
          'Access-Control-Allow-Headers': request.headers['access-control-request-headers'] ?? '*',
          'Access-Control-Max-Age': '600',
        })
        .end();
      return;
    }
    try {
      const url = request.url ?? '/';
      const path = url.split('?')[0]!;
      if (await sendMapFile(path, request, response)) return;
      const host = url.startsWith('/api/') ? 'api' : url.startsWith('/fallback/') ? 'fallback' : null;
      if (host) return await answerApi(host, url.slice(host.length + 1), request, response);

      const folder = Object.keys(FILES).find((prefix) => path.startsWith(prefix));
      if (folder) {
        if (!(await sendFile(FILES[folder]!, path.slice(folder.length), request, response))) {
          response.writeHead(404).end();
        }
        return;
      }
      if (options.elsewhere) return options.elsewhere(request, response);
      if (!options.webRoot) return void response.writeHead(404).end();
      if (
        path !== '/' &&
        path !== '/index.html' &&
        (await sendFile(options.webRoot, path, request, response))
      )
        return;
      if (/\.\w+$/.test(path) && !request.headers.accept?.includes('text/html')) {
        return void response.writeHead(404).end();
      }
      await sendPage(path, request, response);
    } catch (error) {
      console.error(request.method, request.url, error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    }
  });

  server.listen(options.port ?? 0, options.port ? undefined : '127.0.0.1');
  await Promise.race([
    once(server, 'listening'),
    once(server, 'error').then(([error]) => Promise.reject(error as Error)),
  ]);
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    http: server,
    world,
    seen,
    trouble(what) {
      const mine = { ...what };
      troubles.push(mine);
      return () => {
        const at = troubles.indexOf(mine);
        if (at >= 0) troubles.splice(at, 1);
      };
    },
    async close() {
      server.close();
      server.closeAllConnections();
      await once(server, 'close');
    },
  };
}
