/*
 * Guards the administrators' routes. A successful code check stores a time limit per user, and
 * requireStepUp compares that limit with the clock on later changes. forAdmins puts the fitting
 * check in front of a whole family of handlers.
 */
import { type Ask, type Family, Refusal, remove } from '../ask';

const ACCESS_MS = 8 * 3_600_000;

export const isAdmin = ({ me }: Ask): boolean => me.roles.includes('ADMIN');

export function requireAdmin(ask: Ask): void {
  if (!isAdmin(ask)) throw new Refusal(403, 'Только для администраторов');
}

export function requireStepUp(ask: Ask): void {
  requireAdmin(ask);
  // Somebody who never entered a code counts as expired long ago.
  const until = ask.world.moderation.secondFactor.until[ask.me.id] ?? 0;
  if (until < Date.now()) throw new Refusal(403, 'Нужен второй фактор', { needStepUp: true });
}

/** Administrators read freely; to change anything they need the second factor. */
export const forAdmins = (family: Family): Family =>
  Object.fromEntries(
    Object.entries(family).map(([route, handler]) => [
      route,
      (ask: Ask) => {
        // Route keys begin with the HTTP method, so the prefix alone picks the check. A key
        // spelled otherwise falls to the stricter one.
        (route.startsWith('GET') ? requireAdmin : requireStepUp)(ask);
        // Handlers that return nothing still answer with a body.
        return handler(ask) ?? { ok: true };
      },
    ]),
  );

/**
 * Not wrapped in forAdmins: its POST would then demand the very second factor that it grants.
 */
export const secondFactor: Family = {
  'POST /admin/2fa/verify'(ask) {
    requireAdmin(ask);
    const { code, backupCodes, until } = ask.world.moderation.secondFactor;
    if (![code, ...backupCodes].includes(ask.body.code)) throw new Refusal(400, 'Неверный код');
    // A backup code works once. The main code is not in this list and stays valid.
    remove(backupCodes, (one) => one === ask.body.code);
    until[ask.me.id] = Date.now() + ACCESS_MS;
    return { ok: true };
  },
};
