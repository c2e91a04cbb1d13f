import { type Account } from './accounts';

export const newAuth = () => ({
  /** Tokens that count, and whose they are. */
  sessions: new Map<string, number>(),
  /** Sign-ins that wait for a call from the rider: check id → number, and how often the app has asked. */
  awaitedCalls: new Map<string, { phone: string; checks: number }>(),
  /** Account → what its phone said when it registered for pushes. */
  pushTokens: new Map<number, Record<string, unknown>>(),
  /** Account → the number on its app's icon. */
  badges: new Map<number, number>(),
});

let issued = 0;

/** A token of the form that the app reads: its middle part names the account, and no two riders' end alike. */
export function tokenFor(account: Account): string {
  const part = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');
  return `${part({ alg: 'none' })}.${part({ userId: account.id, n: ++issued })}.local-${account.id}`;
}

export function signIn({ auth }: { auth: ReturnType<typeof newAuth> }, account: Account): string {
  const token = tokenFor(account);
  auth.sessions.set(token, account.id);
  return token;
}
