import { type Family } from '../ask';

/** What every start of the app asks for. */
export const app: Family = {
  'open GET /app-config': ({ world }) => world.config,
  'open POST /app-events': () => ({ ok: true }),
  'open GET /version-gate': ({ world }) => world.versionGate,

  // The dock's count. Nobody waits for anybody as long as this server keeps no requests of friends.
  'GET /friends/requests': () => ({ count: 0, requests: [] }),
};
