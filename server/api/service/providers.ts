/*
 * Serves provider cards and takes what riders do with them: contacting, claiming and reviewing.
 * Contacts and claims are sets of provider and user pairs, so repeating either changes nothing. A
 * contact is what first opens the right to review, and the detail reply tells the rider whether
 * that right is there. Ratings are worked out from the review rows on each read and are not stored
 * back.
 */
import { type ProviderDetail, type ProviderRecord } from '@/service/provider/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type ProviderRow } from '@server/world/providers';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';

const providerOf = ({ world, params }: Ask) => rowOf(world.providers.rows, params.id, 'Провайдер не найден');
/**
 * The key of both the contacted and the claims set. It goes through providerOf, so the provider is
 * looked up before a set is touched.
 */
const pair = (ask: Ask) => `${providerOf(ask).id} ${ask.me.id}`;

const reviewsOf = (world: World, id: string) =>
  world.providers.reviews.filter(({ providerId }) => providerId === id);
const ownReview = (ask: Ask) =>
  reviewsOf(ask.world, ask.params.id!).find(({ userId }) => userId === ask.me.id);
/**
 * An owner cannot review their own card. A rider who already has a review may replace it even when
 * no contact is recorded.
 */
const canReview = (ask: Ask) =>
  providerOf(ask).ownerId !== ask.me.id && (ask.world.providers.contacted.has(pair(ask)) || !!ownReview(ask));

/** A provider as riders see it. Of locked contacts only the site is told. */
export function providerRecord(world: World, { ownerId, spots, ...row }: ProviderRow): ProviderRecord {
  const stars = reviewsOf(world, row.id).map(({ rating }) => rating);
  // A missing or zero price becomes an empty list, which flatMap drops. Without that, one unpriced
  // service would pull the minimum down to 0, the value that stands for no price at all.
  const prices = (row.services ?? []).flatMap(({ price }) => price || []);
  // Reviews of 4 and 5 give 4.5; with no reviews the row's own rating is passed on and marked as
  // external. The length check also keeps reduce from running on an empty list, where it would
  // throw.
  return {
    ...row,
    rating: stars.length ? stars.reduce((sum, one) => sum + one) / stars.length : row.rating,
    ratingExternal: !stars.length && row.rating != null,
    reviews: stars.length,
    priceFrom: prices.length ? Math.min(...prices) : 0,
    contacts: row.contactsLocked ? { site: row.contacts?.site } : row.contacts,
  };
}

export const providers: Family = {
  'GET /providers/places': ({ world }) => ({
    places: world.providers.rows.map(({ id, lat, lng, name }) => ({ id, lat, lng, name })),
  }),
  'GET /providers/:id'(ask): ProviderDetail {
    const { world } = ask;
    const row = providerOf(ask);
    // Reviews are appended as they come, so reversing puts the latest first. The filter in
    // reviewsOf has made a new array, so the stored order stays as it was.
    return {
      provider: providerRecord(world, row),
      spots: row.spots,
      reviews: reviewsOf(world, row.id)
        .reverse()
        .map(({ userId, rating, text, createdAt }) => {
          const { name, avatarUrl } = personOf(world, userId);
          return { id: userId, userName: name, avatarUrl, rating, text, createdAt };
        }),
      canReview: canReview(ask),
      myReview: ownReview(ask),
      myClaim: world.providers.claims.has(pair(ask)) ? 'pending' : null,
    };
  },

  'POST /providers/:id/contact'(ask) {
    ask.world.providers.contacted.add(pair(ask));
    return { ok: true };
  },
  'POST /providers/:id/claim'(ask) {
    if (providerOf(ask).claimed) throw new Refusal(409, 'Карточка уже подтверждена владельцем');
    ask.world.providers.claims.add(pair(ask));
    return { ok: true };
  },
  'POST /providers/:id/reviews'(ask) {
    const { rating, text = '' } = ask.body;
    if (!canReview(ask)) throw new Refusal(403, 'Отзыв можно оставить после обращения к провайдеру');
    // The comparison is strict: 4.5 and the string "5" are both refused.
    if (![1, 2, 3, 4, 5].includes(rating)) throw new Refusal(400, 'Оценка — от 1 до 5');
    const { reviews } = ask.world.providers;
    const earlier = ownReview(ask);
    // Taking out the earlier review keeps one per rider and provider. On a first review earlier is
    // undefined, which equals no row, so nothing is removed.
    remove(reviews, (review) => review === earlier);
    reviews.push({ providerId: ask.params.id!, userId: ask.me.id, rating, text, createdAt: now() });
    return { ok: true };
  },
};
