/*
 * Reads and edits the rider's own card, whose data lies in two places: the account row and the
 * details record. profileOf joins them into one reply, and the edits write each field back to
 * where it belongs.
 */
import { type ProfileRecord, type StatsPrivacy } from '@/profile/records';
import { type World } from '@server/world';
import { type Account } from '@server/world/accounts';
import { mediaUrl } from '@server/world/media';
import { detailsOf } from '@server/world/profile';

import { type Family, keepUpload, Refusal } from '../ask';

/**
 * Roles are taken out of the account before it is spread, so the reply carries only isAdmin and
 * not the list.
 */
export function profileOf(world: World, { roles, ...account }: Account): ProfileRecord {
  const { preferredNumber, birthDate, gender, email, discoverable, deletionRequestedAt } = detailsOf(
    world,
    account.id,
  );
  return {
    ...account,
    preferredNumber,
    birthDate,
    gender,
    email,
    discoverable,
    deletionRequestedAt,
    documents: world.documents.filter(({ ownerId }) => ownerId === account.id),
    isAdmin: roles.includes('ADMIN'),
  };
}

/** The rider's own card. */
export const profile: Family = {
  'GET /profile': ({ world, me }) => profileOf(world, me),

  'PUT /profile'({ world, me, body }) {
    // The stored profile lies under the body, so a field that is not sent keeps its value while
    // one sent as null overwrites it. Picking names from the result means other keys in the body
    // are ignored.
    const { name, city, bike, preferredNumber, birthDate, gender, email } = {
      ...profileOf(world, me),
      ...body,
    };
    if (String(name).length > 80) throw new Refusal(400, 'Имя длиннее 80 знаков');
    // The account row is changed in place, so everything that reads accounts sees the new name and
    // city.
    Object.assign(me, { name, city, bike });
    Object.assign(detailsOf(world, me.id), { preferredNumber, birthDate, gender, email });
    return profileOf(world, me);
  },

  async 'POST /profile/avatar'(ask) {
    const { type, path } = await keepUpload(ask, 'avatar');
    if (!type.startsWith('image/')) throw new Refusal(415, 'Это не фотография');
    // Reached only for an image; any other type leaves the current avatar as it was.
    ask.me.avatarUrl = mediaUrl(path);
    return { avatarUrl: ask.me.avatarUrl };
  },

  'GET /profile/socials': ({ world, me }) => ({ socials: detailsOf(world, me.id).socials }),
  'PUT /profile/socials'({ world, me, body }) {
    if (!Array.isArray(body.socials)) throw new Refusal(400, 'Нет списка ссылок');
    detailsOf(world, me.id).socials = body.socials;
    return { ok: true };
  },

  'GET /profile/stats-privacy': ({ world, me }): StatsPrivacy => ({
    privacy: detailsOf(world, me.id).statsPrivacy,
  }),
};
