import { type StartReply, type TokenReply } from '@/shell/signin/signIn';
import { signIn, type World } from '@server/world';
import { type Account, newcomer } from '@server/world/accounts';
import { detailsOf } from '@server/world/profile';

import { type Family, Refusal } from '../ask';

/** The code of every SMS, and the last digits of every number that calls. */
export const CODE = '1234';

/** No SMS and no call leaves this server: it plays them. The number's last digit chooses which. */
export const HOW_TO_SIGN_IN = `The code is ${CODE}.
  Numbers that end in 2 sign in by a call to us: it counts as made after ten seconds.
  Numbers that end in 3 are called by us: the caller's number ends in ${CODE}.`;

const CHECKS_UNTIL_CALL = 3;

/** Whoever comes for the first time gets an account; whoever comes back no longer wants theirs deleted. */
function accountOf(world: World, phone: string): Account {
  const known = world.accounts.find((account) => account.phone === phone);
  if (known) {
    detailsOf(world, known.id).deletionRequestedAt = null;
    return known;
  }
  const id = Math.max(...world.accounts.map((account) => account.id)) + 1;
  const account = newcomer(id, phone);
  world.accounts.push(account);
  return account;
}

export const auth: Family = {
  'open POST /auth/call/start'({ world, body }): StartReply {
    const phone = String(body.phone);
    if (!/^\+(7\d{10}|375\d{9})$/.test(phone))
      throw new Refusal(400, 'Проверьте номер: в нём не хватает цифр');
    if (phone.endsWith('3')) return { mode: 'flash' };
    if (!phone.endsWith('2')) return { mode: 'sms' };
    const checkId = `check-${world.auth.awaitedCalls.size + 1}`;
    world.auth.awaitedCalls.set(checkId, { phone, checks: 0 });
    return { mode: 'call', checkId, callPhone: '+78005550102', callPhonePretty: '8 800 555-01-02' };
  },

  'open POST /auth/call/check'({ world, body }): TokenReply {
    const awaited = world.auth.awaitedCalls.get(body.checkId);
    if (!awaited || awaited.phone !== body.phone) throw new Refusal(410, 'Звонок устарел. Запросите новый.');
    if (++awaited.checks < CHECKS_UNTIL_CALL) return {};
    return { token: signIn(world, accountOf(world, awaited.phone)) };
  },

  'open POST /auth/verify-code'({ world, body }): TokenReply {
    if (body.code !== CODE) throw new Refusal(400, 'Неверный код');
    return { token: signIn(world, accountOf(world, String(body.phone))) };
  },

  'POST /profile/push-token'({ world, me, body }) {
    world.auth.pushTokens.set(me.id, body);
    return { ok: true };
  },
  'GET /me/badge': ({ world, me }) => ({ count: world.auth.badges.get(me.id) ?? 0 }),
};
