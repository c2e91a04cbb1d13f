import { type IncomingMessage, type ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';

import { Bytes, Refusal, WithStatus } from './answers';
import { type Body, readBody } from './body';
import { sendBytes } from './files';
import { findRoute, routesOf } from './router';

export type Asked<World, User> = Body & {
  world: World;
  /** What stands in the path's ":name" places. */
  params: Record<string, string>;
  query: URLSearchParams;
  /** Who asks. Only routes marked `open` are reached without. */
  me: User;
  token: string | null;
  headers: IncomingMessage['headers'];
};

export type Seen = Body & {
  method: string;
  /** Below the API's base, with the query: "/events/7?full=1". */
  path: string;
  /** Which of the API's two hosts was asked. */
  host: 'api' | 'fallback';
  headers: IncomingMessage['headers'];
};

/** What goes wrong, and for which requests. Without `times` it goes wrong until it is taken back. */
export type Trouble = {
  method?: string;
  path?: string | RegExp;
  host?: 'api' | 'fallback';
  /** Only these of them. It is in `seen` already. */
  when?: (asked: Seen) => boolean;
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

/** A text of an answer that begins so is an address on this server, under whatever name it was reached. */
export const ORIGIN = '{origin}';

type ApiOptions<World, User> = {
  world: World;
  families: Record<string, (ask: Asked<World, User>) => unknown>[];
  userOf(token: string | null): User | undefined;
  /** How many requests `seen` holds. */
  remembers: number;
};

/** The JSON API over a world: finds the handler, asks it, and answers, unless a test has ordered trouble. */
export function createApi<World, User>({ world, families, userOf, remembers }: ApiOptions<World, User>) {
  const routes = routesOf(families);
  const seen: Seen[] = [];
  const unknown: string[] = [];
  const troubles: Trouble[] = [];

  const troubleFor = (asked: Seen): Trouble | undefined => {
    const found = troubles.find(
      ({ method, path, host, when }) =>
        (!method || method === asked.method) &&
        (!host || host === asked.host) &&
        (!path || (typeof path === 'string' ? asked.path.split('?')[0] === path : path.test(asked.path))) &&
        (!when || when(asked)),
    );
    if (found?.times !== undefined && --found.times <= 0) troubles.splice(troubles.indexOf(found), 1);
    return found;
  };

  const refused = ({ status, message, details }: Refusal) =>
    new WithStatus(status, { error: message, ...details });

  async function act({ method, path, headers, body, files }: Seen): Promise<WithStatus> {
    const url = new URL(path, 'http://local');
    const found = findRoute(routes, method === 'HEAD' ? 'GET' : method, url.pathname);
    const token = headers.authorization?.replace(/^Bearer /, '') ?? null;
    const me = userOf(token);
    if (!found && unknown.length < remembers) unknown.push(`${method} ${url.pathname}`);
    try {
      if (!me && !found?.route.open) throw new Refusal(401, 'Войдите в приложение');
      if (!found) throw new Refusal(404, 'Не найдено');
      const { params, route } = found;
      const value = await route.handler({
        world,
        params,
        query: url.searchParams,
        body,
        files,
        me: me!,
        token,
        headers,
      });
      return value instanceof WithStatus ? value : new WithStatus(200, value);
    } catch (error) {
      if (error instanceof Refusal) return refused(error);
      console.error(method, path, error);
      return new WithStatus(500, { error: 'Ошибка сервера' });
    }
  }

  async function answer(
    host: Seen['host'],
    path: string,
    request: IncomingMessage,
    response: ServerResponse,
  ) {
    let sent: Body;
    try {
      sent = await readBody(request);
    } catch (error) {
      return error instanceof Refusal ? write(refused(error), request, response) : void response.destroy();
    }
    const asked: Seen = { method: request.method!, path, host, headers: request.headers, ...sent };
    if (seen.push(asked) > remembers) seen.shift();

    const trouble = troubleFor(asked);
    if (trouble?.delayMs) await wait(trouble.delayMs, undefined, { ref: false });
    if (trouble?.cut === 'before') return void request.socket.destroy();
    const reply =
      trouble?.status === undefined ? await act(asked) : new WithStatus(trouble.status, trouble.body);
    if (trouble?.cut === 'after') return void request.socket.destroy();
    await write(reply, request, response, trouble);
  }

  function trouble(what: Trouble): () => void {
    const mine = { ...what };
    troubles.push(mine);
    return () => {
      const at = troubles.indexOf(mine);
      if (at >= 0) troubles.splice(at, 1);
    };
  }

  return { answer, seen, unknown, trouble };
}

async function write(
  { status, value }: WithStatus,
  request: IncomingMessage,
  response: ServerResponse,
  trouble?: Trouble,
) {
  if (value instanceof Bytes) return sendBytes(Buffer.from(value.content), value.type, request, response);
  const json = typeof value === 'string' ? value : value === null ? '' : JSON.stringify(value);
  const text = json.replaceAll(`"${ORIGIN}/`, `"http://${request.headers.host}/`);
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
