/*
 * Serves the community tracks and what riders do with them: favourites, rides, reviews and
 * deletion. A single track is found through trackOf, which decides what the asker can reach, and
 * both permission checks build on it. Having ridden a track opens the right to review it.
 * Favourites and rides are lists of account ids on the track row, changed in place.
 */
import { type CommunityTrackDetail, type TrackList } from '@/trails/records';
import { personOf } from '@server/world/accounts';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { isAdmin } from '../moderation/access';
import { everyTrack } from '../moderation/queues';
import { spotRecord, trackSummary } from './records';

/**
 * An admin searches what everyTrack gives; anyone else reaches only the tracks on the map.
 */
const trackOf = (ask: Ask) =>
  rowOf(isAdmin(ask) ? everyTrack(ask.world) : ask.world.trails.tracks, ask.params.id, 'Трек не найден');
const canReview = (ask: Ask) => trackOf(ask).riddenBy.includes(ask.me.id);
const canDelete = (ask: Ask) => trackOf(ask).authorId === ask.me.id || ask.me.roles.includes('MODERATOR');

/**
 * An id is added once, so repeating the call changes nothing and a rider counts once in a track's
 * rides.
 */
function join(accounts: number[], { me }: Ask) {
  if (!accounts.includes(me.id)) accounts.push(me.id);
  return { ok: true };
}

export const communityTracks: Family = {
  'GET /community-tracks': ({ world }): TrackList => ({ tracks: world.trails.tracks.map(trackSummary) }),

  'GET /me/favorite-tracks': ({ world, me }): TrackList => ({
    tracks: world.trails.tracks.filter(({ favouredBy }) => favouredBy.includes(me.id)).map(trackSummary),
  }),

  'GET /community-tracks/:id'(ask): CommunityTrackDetail {
    const { world, me } = ask;
    const row = trackOf(ask);
    const { description, durationS, photoUrls, route, reviews } = row;
    // A track whose spotId is null finds nothing here, and the reply's spot stays undefined.
    const spot = world.trails.spots.find(({ id }) => id === row.spotId);
    return {
      track: {
        ...trackSummary(row),
        description,
        durationS,
        photoUrls,
        route,
        points: route.flat(),
        author: { name: personOf(world, row.authorId).name },
        favorite: row.favouredBy.includes(me.id),
        canDelete: canDelete(ask),
      },
      reviews: reviews.toReversed().map(({ userId, ...review }) => {
        // New reviews are pushed to the end, so the reversed copy starts with the newest and the
        // stored order stays as it was.
        const { name, avatarUrl } = personOf(world, userId);
        return { ...review, id: userId, userName: name, avatarUrl };
      }),
      canReview: canReview(ask),
      myReview: reviews.find(({ userId }) => userId === me.id),
      difficultyDist: [1, 2, 3, 4].map((difficulty) => ({
        difficulty,
        count: reviews.filter((review) => review.difficulty === difficulty).length,
      })),
      spot: spot && spotRecord(world, spot),
    };
  },

  'DELETE /community-tracks/:id'(ask) {
    const row = trackOf(ask);
    if (!canDelete(ask)) throw new Refusal(403, 'Удалить трек может только его автор');
    remove(ask.world.trails.tracks, (one) => one === row);
    return { ok: true };
  },

  'POST /community-tracks/:id/favorite': (ask) => join(trackOf(ask).favouredBy, ask),
  'DELETE /community-tracks/:id/favorite'(ask) {
    remove(trackOf(ask).favouredBy, (id) => id === ask.me.id);
    return { ok: true };
  },

  'POST /community-tracks/:id/ride': (ask) => join(trackOf(ask).riddenBy, ask),

  'POST /community-tracks/:id/reviews'(ask) {
    // Difficulty is optional: the default 0 falls outside the 1 to 4 distribution and is skipped
    // by the average in trackSummary.
    const { rating, difficulty = 0, text = '' } = ask.body;
    if (!canReview(ask)) throw new Refusal(403, 'Отзыв можно оставить, проехав трек');
    // includes compares strictly, so 4.5 is refused, and so is a 5 sent as a string.
    if (![1, 2, 3, 4, 5].includes(rating)) throw new Refusal(400, 'Оценка — от 1 до 5');
    const { reviews } = trackOf(ask);
    // Removing the earlier review first keeps one per rider, and the new one counts as the latest.
    remove(reviews, ({ userId }) => userId === ask.me.id);
    reviews.push({ userId: ask.me.id, rating, difficulty, text, createdAt: now() });
    return { ok: true };
  },
};
