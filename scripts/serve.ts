/*
 * Starts the local server for the commands that keep one running, and prints where it is and whom
 * to sign in as. It looks for a free port, sets the map's flags from the command line, and hooks
 * the end signals. The caller chooses what is served through the options, and may hand over a
 * callback to stop what it started itself.
 */
import { type LocalServer, type ServerOptions, startServer } from '../server';
import { HOW_TO_SIGN_IN } from '../server/api/shell/auth';
import { type Role } from '../server/world/accounts';

const MAY: Record<Role, string> = {
  ORGANIZER: 'organises events and owns a club',
  GUIDE: 'leads tours',
  TRAINER: 'coaches',
  MARSHAL: 'marks riders at checkpoints',
  MODERATOR: 'admits riders',
  MECHANIC: 'takes service requests',
  ADMIN: 'answers complaints',
};

const FIRST_PORT = Number(process.env.PORT ?? 8080);

/** Starts the local server on the first free port, says where it is and how to sign in, and ends with Ctrl-C. */
export async function serve(options: Omit<ServerOptions, 'port'>, onEnd?: () => void): Promise<LocalServer> {
  const server = await onFreePort({ ...options, remembers: 200 }, FIRST_PORT);
  const rideInMap = process.argv.includes('--ride-in-map');
  // The ride inside the map needs the map's tab, so `--ride-in-map` switches on both flags, and
  // `--map` only the second.
  Object.assign(server.world.config, { rideInMap, unifiedMap: rideInMap || process.argv.includes('--map') });
  const end = () => {
    // The caller's own clean-up runs first; the process exits only after the server has closed.
    onEnd?.();
    void server.close().then(() => process.exit(0));
  };
  process.once('SIGINT', end);
  process.once('SIGTERM', end);

  // The port is read back from the running server, as it may be a later one than was asked for.
  const { port } = new URL(server.origin);
  const accounts = server.world.accounts
    .slice(0, 5)
    .map(
      ({ phone, name, roles }) =>
        `    ${phone}  ${name.padEnd(14)} ${roles.map((role) => MAY[role]).join(', ') || 'rides'}`,
    );
  console.log(`
  Ostra is running: http://localhost:${port}

  Sign in as one of these (the numbers up to …40 are further riders; any other one is a newcomer):
${accounts.join('\n')}
  ${HOW_TO_SIGN_IN}

  To ride at the desk, twenty times as fast: http://localhost:${port}/?ride=forest&speed=20 (?ride=off ends it).

  Two modes of the map are switched on by the server:
    npm start -- --map          the map is a tab of the dock, and rides start from it
    npm start -- --ride-in-map  the same, and the ride runs inside that tab

  Ctrl-C ends it.
`);
  return server;
}

async function onFreePort(options: ServerOptions, port: number): Promise<LocalServer> {
  try {
    return await startServer({ ...options, port });
  } catch (error) {
    // Only a taken port leads to another try. From 8080 the last one tried is 8131; any other
    // error, or that port being taken too, goes to the caller.
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE' || port > FIRST_PORT + 50) throw error;
    console.log(`Port ${port} is taken by another program: trying ${port + 1}.`);
    return onFreePort(options, port + 1);
  }
}
