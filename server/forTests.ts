import { type LocalServer, startServer } from './index';
import { newWorld } from './world';

/** A server that the app's modules find when they load: call it before they do. */
export async function serveApp(): Promise<LocalServer> {
  const server = await startServer();
  (globalThis as { ostraLocalServer?: string }).ostraLocalServer = server.origin;
  return server;
}

/** Back to the seed, between two cases that share a server. Whoever is signed in stays so. */
export const reseed = ({ world }: LocalServer): void =>
  void Object.assign(world, newWorld(), { auth: world.auth });
