/*
 * Serves the comments under a post: listing, writing, deleting and liking. Lookups go through the
 * post in the route, so a comment is found only under its own post. written is shared with the
 * news comments, and recordOf adds the author and the viewer's rights to the stored row.
 */
import { answersTo } from '@/feed/comments/threads';
import { type PostComment } from '@/feed/records';
import { personOf } from '@server/world/accounts';
import { type CommentRow } from '@server/world/feed';
import { type PostRow } from '@server/world/posts';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { commentsOf, idAfter, likesOf, postOf, setLike } from './records';

/** A new comment, of whatever kind. */
export function written({ me, body }: Ask, others: readonly { id: string }[]) {
  const text = String(body.text ?? '').trim();
  // Text is trimmed first, so a comment of spaces alone is refused too.
  if (!text) throw new Refusal(400, 'Комментарий пуст');
  // The id follows from the list passed in, so callers must hand over the whole list the comment
  // will join, not one post's part.
  return { id: idAfter(others), ownerId: me.id, text, createdAt: now() };
}

function recordOf(ask: Ask, post: PostRow, row: CommentRow): PostComment {
  const { id, parentId, ownerId, text, createdAt } = row;
  const { name: userName, avatarUrl } = personOf(ask.world, ownerId);
  const isMine = ownerId === ask.me.id;
  return {
    id,
    parentId,
    userId: String(ownerId),
    userName,
    avatarUrl,
    text,
    createdAt,
    ...likesOf(ask, row),
    isMine,
    canDelete: isMine || post.ownerId === ask.me.id,
    isPostAuthor: ownerId === post.ownerId,
  };
}

function recordsOf(ask: Ask): PostComment[] {
  const post = postOf(ask);
  return commentsOf(ask, post).map((row) => recordOf(ask, post, row));
}

const commentOf = (ask: Ask, id = ask.params.commentId) =>
  rowOf(commentsOf(ask, postOf(ask)), id, 'Комментарий не найден');

export const comments: Family = {
  'GET /posts/:id/comments': (ask) => ({ comments: recordsOf(ask) }),
  'POST /posts/:id/comments'(ask) {
    const post = postOf(ask);
    const all = ask.world.feed.comments;
    // A parent must exist under the same post, and is checked before anything is stored.
    const parentId = ask.body.parentId ? commentOf(ask, ask.body.parentId).id : null;
    const row = { ...written(ask, all), postId: post.id, parentId, likedBy: [] };
    all.push(row);
    return { id: row.id, comment: recordOf(ask, post, row) };
  },
  'DELETE /posts/:id/comments/:commentId'(ask) {
    // Records rather than rows, since canDelete is worked out there: true for the comment's author
    // and for the post's owner.
    const all = recordsOf(ask);
    const comment = rowOf(all, ask.params.commentId, 'Комментарий не найден');
    if (!comment.canDelete) throw new Refusal(403, 'Это чужой комментарий');
    // Answers go with their comment. Deleting one with two answers out of ten leaves 7, the number
    // returned.
    const gone = [comment, ...answersTo(comment.id, all)].map(({ id }) => id);
    remove(ask.world.feed.comments, ({ id }) => gone.includes(id));
    return { comments: all.length - gone.length };
  },
  'POST /posts/:id/comments/:commentId/like': (ask) => setLike(ask, commentOf(ask), true),
  'DELETE /posts/:id/comments/:commentId/like': (ask) => setLike(ask, commentOf(ask), false),
};
