/*
 * Handles the account settings: visibility, push preferences, data export, sessions and the
 * request for deletion. Apart from sessions, which live in world.auth, the settings are fields of
 * the details record that detailsOf gives for the rider, changed in place.
 */
import { signIn } from '@server/world';
import { detailsOf } from '@server/world/profile';
import { ridesOf } from '@server/world/rides';
import { now } from '@server/world/time';

import { type Family } from '../ask';
import { profileOf } from './profile';

/** What the settings change. */
export const account: Family = {
  'POST /profile/discoverable'({ world, me, body }) {
    detailsOf(world, me.id).discoverable = Boolean(body.enabled);
    return { ok: true };
  },

  'GET /profile/push-prefs': ({ world, me }) => ({ prefs: detailsOf(world, me.id).pushPrefs }),
  'PUT /profile/push-prefs'({ world, me, body }) {
    const details = detailsOf(world, me.id);
    // Replaces the preferences whole, so a key missing from the request is lost. The spread keeps
    // the stored object apart from the request body.
    details.pushPrefs = { ...body.prefs };
    return { prefs: details.pushPrefs };
  },

  'POST /profile/export'({ world, me }) {
    // The export lists rides without their points, which leaves the totals but not the track.
    const { socials, pushPrefs, applications } = detailsOf(world, me.id);
    return {
      exportedAt: now(),
      profile: profileOf(world, me),
      socials,
      pushPrefs,
      applications,
      consents: world.consents.filter(({ ownerId }) => ownerId === me.id),
      rides: ridesOf(world, me.id).map(({ points, ...ride }) => ride),
    };
  },

  'POST /profile/logout-all'({ world, me }) {
    const { sessions } = world.auth;
    // Deleting from a Map while iterating over it is allowed. The new sign-in must follow the
    // loop, or its token would be removed with the rest.
    for (const [token, accountId] of sessions) if (accountId === me.id) sessions.delete(token);
    return { token: signIn(world, me) };
  },

  'POST /profile/delete'({ world, me }) {
    // Only the time of the request is noted, and restoring clears it; no data is removed here.
    detailsOf(world, me.id).deletionRequestedAt = now();
    return { ok: true };
  },
  'POST /profile/restore'({ world, me }) {
    detailsOf(world, me.id).deletionRequestedAt = null;
    return { ok: true };
  },
};
