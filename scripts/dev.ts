/*
 * Runs the Expo bundler as a child process on a private port and puts the local server in front of
 * it. Requests that the server leaves to others are passed on to the bundler, and web sockets are
 * joined to it byte for byte. Pages are changed on the way through `pageWithServer`, while
 * everything else streams past untouched. The server starts only once the bundler answers, and
 * ending it also ends the bundler.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer, type IncomingMessage, request as ask, type ServerResponse } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';

import { pageWithServer } from '../server/http/site';
import { serve } from './serve';

/** Like `npm start`, with the app's code served live: a saved file shows at once. */
async function dev() {
  const port = await freePort();
  console.log('Starting the live build of the app…');
  const bundler = spawn(
    process.execPath,
    [require.resolve('expo/bin/cli'), 'start', '--port', String(port)],
    {
      // In a terminal it would offer its own address, where the local server is missing.
      stdio: ['ignore', 'pipe', 'inherit'],
      // With CI set it watches no files.
      env: { ...process.env, CI: 'false', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', BROWSER: 'none' },
    },
  );
  bundler.stdout.on('data', (text) => process.stdout.write(String(text).replace(/^Waiting on .*\n/m, '')));
  bundler.once('exit', (code) => process.exit(code ?? 1));
  // A refused connection counts as "not yet", so this asks again every 100 ms until the status
  // page answers well.
  while (!(await fetch(`http://127.0.0.1:${port}/status`).catch(() => null))?.ok) await wait(100);

  const server = await serve({ elsewhere: (request, response) => pass(port, request, response) }, () =>
    bundler.kill(),
  );
  // Live reload speaks over web sockets: they go to the bundler as they are.
  server.http.on('upgrade', (request, socket, head) => {
    const there = connect(port, '127.0.0.1', () => {
      // `rawHeaders` alternates names and values: an even index is followed by ": " and an odd one
      // by a line end, so Host and localhost become one header line.
      const headers = request.rawHeaders.reduce((text, word, i) => text + word + (i % 2 ? '\r\n' : ': '), '');
      there.write(`${request.method} ${request.url} HTTP/1.1\r\n${headers}\r\n`);
      // `head` holds bytes that came along with the upgrade request; they must go out before the
      // pipe adds later ones.
      there.write(head);
      socket.pipe(there).pipe(socket);
    });
    there.on('error', () => socket.destroy());
    socket.on('error', () => there.destroy());
  });
}

function pass(port: number, request: IncomingMessage, response: ServerResponse) {
  const isPage = Boolean(request.headers.accept?.includes('text/html'));
  // A page is asked for uncompressed, because its body is read as text below.
  const headers = isPage ? { ...request.headers, 'accept-encoding': 'identity' } : request.headers;
  const there = ask(
    { host: '127.0.0.1', port, method: request.method, path: request.url, headers },
    async (answer) => {
      if (!isPage) {
        response.writeHead(answer.statusCode ?? 502, answer.headers);
        answer.pipe(response);
        return;
      }
      const chunks: Buffer[] = [];
      for await (const chunk of answer) chunks.push(chunk as Buffer);
      // The changed page has another length, so the bundler's own figure must not be sent with it.
      const { 'content-length': _length, ...rest } = answer.headers;
      response.writeHead(answer.statusCode ?? 502, rest);
      response.end(pageWithServer(Buffer.concat(chunks).toString('utf8')));
    },
  );
  there.on('error', () => response.writeHead(502).end('The bundler is still starting: reload in a moment.'));
  request.pipe(there);
}

async function freePort(): Promise<number> {
  // Port 0 lets the system choose a free port; the probe is closed again so that the bundler can
  // take it.
  const probe = createServer().listen(0);
  await once(probe, 'listening');
  const { port } = probe.address() as AddressInfo;
  probe.close();
  return port;
}

void dev();
