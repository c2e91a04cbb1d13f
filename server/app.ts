import { type Family } from './http';

/** What every start of the app asks for. */
export const app: Family = {
  'open GET /app-config': ({ world }) => world.config,
  'open POST /app-events': () => ({ ok: true }),
};
