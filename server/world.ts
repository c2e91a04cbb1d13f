import { type VersionGateReply } from '@/shell/versionGate/versions';

import { type Account, seedAccounts, tokenFor } from './accounts';
import { newAuth } from './auth';
import { newEvents } from './events';
import { newGarage } from './garage';
import { newLive } from './live';
import { newRides } from './rides';
import { newUploads } from './uploads';

/** Everything the local server knows, in memory: what is written shows in the next read. */
export function newWorld() {
  return {
    accounts: seedAccounts(),
    /** Tokens that count, and whose they are. */
    sessions: new Map<string, number>(),
    /** Answer of GET /app-config. */
    config: { chatDm: true, marketingPromptEnabled: false, unifiedMap: false, rideInMap: false } as Record<
      string,
      unknown
    >,
    /** Answer of GET /version-gate. */
    versionGate: { minVersion: '2.7.0' } as VersionGateReply,
    ...newAuth(),
    ...newEvents(),
    ...newGarage(),
    ...newLive(),
    ...newRides(),
    ...newUploads(),
  };
}
export type World = ReturnType<typeof newWorld>;

export function signIn(world: World, account: Account): string {
  const token = tokenFor(account);
  world.sessions.set(token, account.id);
  return token;
}
