import { type LocalServer, startServer } from './index';

/** A server that the app's modules find when they load: call it before they do. */
export async function serveApp(): Promise<LocalServer> {
  const server = await startServer();
  (globalThis as { ostraLocalServer?: string }).ostraLocalServer = server.origin;
  return server;
}
