/*
 * Keeps consents as a log that is only added to. The current state is derived from it: later
 * records overwrite earlier ones of the same scope, so granting and then withdrawing shows the
 * withdrawal, and the order of world.consents matters.
 */
import { POLICY_VERSION } from '@/legal/editions';
import { type ConsentState } from '@/profile/consents/consents';
import { now } from '@server/world/time';

import { type Family } from '../ask';

export const consents: Family = {
  'GET /profile/consents'({ world, me }): ConsentState {
    const mine = world.consents.filter(({ ownerId }) => ownerId === me.id);
    return {
      policyVersion: POLICY_VERSION,
      current: Object.fromEntries(mine.map((record) => [record.scope, record])),
      history: mine.toReversed(),
    };
  },
  'POST /profile/consent'({ world, me, body: { scope, granted, policyVer } }) {
    world.consents.push({ scope, granted, policyVer, ownerId: me.id, at: now() });
    return { ok: true };
  },
};
