import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { type AddressInfo } from 'node:net';
import { resolve } from 'node:path';

import { FAMILIES } from './api';
import { createApi, type Seen, type Trouble } from './http/api';
import { sendBytes, sendFile } from './http/files';
import { sendMapFile } from './http/mapFiles';
import { sendSite } from './http/site';
import { newWorld, type World } from './world';

export { type Seen, type Trouble } from './http/api';

export type LocalServer = {
  /** "http://127.0.0.1:8080" */
  origin: string;
  http: Server;
  world: World;
  /** What was asked of the API, oldest first. */
  seen: Seen[];
  /** Requests for routes that this server does not have: "GET /garage/7/tyres". */
  unknown: string[];
  /** Returns the function that ends the trouble. */
  trouble(what: Trouble): () => void;
  close(): Promise<void>;
};

export type ServerOptions = {
  /** 0, the default, takes any free port. */
  port?: number;
  world?: World;
  /** How many requests `seen` holds: all of them, unless this says otherwise. */
  remembers?: number;
  /** The browser build, when it is to be served. */
  webRoot?: string;
  /** Gets every request that is not the server's own: the live-reload server. */
  elsewhere?: (request: IncomingMessage, response: ServerResponse) => void;
};

const MEDIA = resolve(__dirname, 'media');

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const { world = newWorld(), remembers = Infinity, webRoot, elsewhere } = options;
  const userOf = (token: string | null) =>
    world.accounts.find(({ id }) => id === world.auth.sessions.get(token ?? ''));
  const { answer, ...api } = createApi({ world, families: FAMILIES, userOf, remembers });

  /** The seed's files and what was uploaded, on the delivery host and on the one behind it. */
  async function sendMedia(name: string, request: IncomingMessage, response: ServerResponse) {
    const upload = world.uploads.find(({ path }) => path === name);
    if (upload) sendBytes(upload.bytes, upload.type, request, response);
    else if (!(await sendFile(MEDIA, name, request, response))) response.writeHead(404).end();
  }

  async function route(request: IncomingMessage, response: ServerResponse) {
    const url = request.url ?? '/';
    const path = url.split('?')[0]!;
    if (await sendMapFile(path, request, response)) return;
    const [, host, rest = ''] = /^\/(api|fallback|cdn|storage)\/(.*)$/.exec(url) ?? [];
    if (host === 'api' || host === 'fallback') await answer(host, `/${rest}`, request, response);
    else if (host) await sendMedia(rest.split('?')[0]!, request, response);
    else if (path === '/fly/') await sendMedia('fly/index.html', request, response);
    else if (elsewhere) elsewhere(request, response);
    else if (webRoot) await sendSite(webRoot, path, request, response);
    else response.writeHead(404).end();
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
      await route(request, response);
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
    ...api,
    async close() {
      server.close();
      server.closeAllConnections();
      await once(server, 'close');
    },
  };
}
