/*
 * Answers requests about stories straight from the world's arrays and changes those arrays in
 * place. Requests that name a story find it through storyOf, so one whose owner is blocked ends in
 * the same "not found" as an unknown id. Comments live in a list of their own, tied by storyId, so
 * deleting a story has to clear both lists.
 */
import { type Story } from '@/feed/records';
import { isBlocked } from '@server/world/friends';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { written } from '../feed/comments';
import { plainComment } from '../feed/news';
import { likesOf, setLike, storyGroups, storyRecord } from '../feed/records';

const storyOf = ({ world, me, params }: Ask) =>
  rowOf(
    world.stories.filter(({ ownerId }) => !isBlocked(world, me.id, ownerId)),
    params.id,
    'История не найдена',
  );

/**
 * Looks the story up first, so the comments of a hidden story stay hidden with it.
 */
function commentsOf(ask: Ask) {
  const { id } = storyOf(ask);
  return ask.world.feed.storyComments.filter(({ storyId }) => storyId === id);
}

export const stories: Family = {
  'GET /stories/feed': (ask) => ({ groups: storyGroups(ask) }),
  'GET /stories/:id'(ask): Story {
    const row = storyOf(ask);
    // The owner's own look does not count: seenBy [7, 3, 9] with owner 7 gives 2.
    const views = row.seenBy.filter((id) => id !== row.ownerId).length;
    return {
      ...storyRecord(row),
      ...likesOf(ask, row),
      views,
      comments: commentsOf(ask).length,
      isOwner: row.ownerId === ask.me.id,
    };
  },
  'DELETE /stories/:id'(ask) {
    const row = storyOf(ask);
    if (row.ownerId !== ask.me.id) throw new Refusal(403, 'Это чужая история');
    remove(ask.world.stories, (one) => one === row);
    remove(ask.world.feed.storyComments, ({ storyId }) => storyId === row.id);
    return { ok: true };
  },
  'POST /stories/:id/view'(ask) {
    const { seenBy } = storyOf(ask);
    // Keeps one entry per viewer, since the view count is taken from the length of this list.
    if (!seenBy.includes(ask.me.id)) seenBy.push(ask.me.id);
    return { ok: true };
  },
  'POST /stories/:id/like': (ask) => setLike(ask, storyOf(ask), true),
  'DELETE /stories/:id/like': (ask) => setLike(ask, storyOf(ask), false),
  'GET /stories/:id/comments': (ask) => ({
    comments: commentsOf(ask).map((row) => {
      const { canDelete, ...comment } = plainComment(ask, row); // only news say it
      return comment;
    }),
  }),
  'POST /stories/:id/comments'(ask) {
    const all = ask.world.feed.storyComments;
    // storyOf runs before the push, so nothing is pushed for an unknown story.
    all.push({ ...written(ask, all), storyId: storyOf(ask).id });
    return { ok: true };
  },
};
