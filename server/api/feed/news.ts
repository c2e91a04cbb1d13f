/*
 * Serves single news items with their likes and comments. The lookups start from the item in the
 * route, and the rules for a comment's text and id come from written, shared with the post
 * comments.
 */
import { type NewsItem, type PlainComment } from '@/feed/records';
import { personOf } from '@server/world/accounts';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { written } from './comments';
import { likesOf, setLike } from './records';

const itemOf = ({ world, params }: Ask) => rowOf(world.feed.news, params.id, 'Новость не найдена');

/**
 * Resolves the news item first, so an unknown id is refused rather than answered with an empty
 * list.
 */
function commentsOf(ask: Ask) {
  const { id } = itemOf(ask);
  return ask.world.feed.newsComments.filter(({ newsId }) => newsId === id);
}

export function plainComment(
  { world, me }: Ask,
  row: { id: string; ownerId: number; text: string },
): PlainComment {
  const { name, bike, avatarUrl } = personOf(world, row.ownerId);
  // Only the author may delete here, unlike under a post, where the post's owner may too.
  return { id: row.id, user_name: name, bike, avatarUrl, text: row.text, canDelete: row.ownerId === me.id };
}

export const news: Family = {
  'GET /news/:id'(ask): { news: NewsItem } {
    // likedBy is taken out so the list of likers stays behind; likesOf turns it into what the
    // viewer is told.
    const { likedBy, ...item } = itemOf(ask);
    return { news: { ...item, ...likesOf(ask, { likedBy }), comments: commentsOf(ask).length } };
  },
  'POST /news/:id/like': (ask) => setLike(ask, itemOf(ask), true),
  'DELETE /news/:id/like': (ask) => setLike(ask, itemOf(ask), false),
  'GET /news/:id/comments': (ask) => ({ comments: commentsOf(ask).map((row) => plainComment(ask, row)) }),
  'POST /news/:id/comments'(ask) {
    const all = ask.world.feed.newsComments;
    // Both the text and the news item are checked before the push happens, so a refusal stores
    // nothing. The full list is passed for the id.
    all.push({ ...written(ask, all), newsId: itemOf(ask).id });
    return { ok: true };
  },
  'DELETE /news/:id/comments/:commentId'(ask) {
    // Searched among this item's comments, so an id from another news item is not found.
    const comment = rowOf(commentsOf(ask), ask.params.commentId, 'Комментарий не найден');
    if (comment.ownerId !== ask.me.id) throw new Refusal(403, 'Это чужой комментарий');
    remove(ask.world.feed.newsComments, (row) => row === comment);
    return { ok: true };
  },
};
