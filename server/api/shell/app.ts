import { type Family } from '../ask';

/** What every start of the app asks for. */
export const app: Family = {
  'open GET /app-config': ({ world }) => world.config,
  'open POST /app-events': () => ({ ok: true }),
  'open GET /version-gate': ({ world }) => world.versionGate,
};
