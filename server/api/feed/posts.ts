/*
 * Serves reading, editing, deleting, viewing and liking one post. The handlers find it through
 * postOf, so a post the asker may not see cannot be acted on; an admin's delete is the exception
 * and looks in the stored rows.
 */
import { extKindOf } from '@/feed/externalVideo/links';
import { type PostRow } from '@server/world/posts';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { isAdmin, requireStepUp } from '../moderation/access';
import { postOf, postRecord, setLike } from './records';

function ownPost(ask: Ask): PostRow {
  const post = postOf(ask);
  if (post.ownerId !== ask.me.id) throw new Refusal(403, 'Это чужой пост');
  return post;
}

/** What an author writes when publishing, and may change later. */
export function writtenFields({
  body,
}: Ask): Pick<PostRow, 'caption' | 'visibility' | 'clubTeamIds' | 'externalUrl'> {
  if (extKindOf(body.externalUrl) === 'BAD') throw new Refusal(400, 'Ссылка не поддерживается');
  // All four fields are set, so an edit that omits one resets it: a missing visibility becomes
  // 'ALL', and club ids survive only with 'CLUB'.
  return {
    caption: body.caption || null,
    visibility: body.visibility ?? 'ALL',
    clubTeamIds: body.visibility === 'CLUB' ? (body.clubTeamIds ?? []) : [],
    externalUrl: body.externalUrl || null,
  };
}

export const posts: Family = {
  'GET /posts/:id': (ask) => postRecord(ask, postOf(ask)),
  'PATCH /posts/:id': (ask) => ({ post: postRecord(ask, Object.assign(ownPost(ask), writtenFields(ask))) }),
  'DELETE /posts/:id'(ask) {
    const { id, ownerId } = isAdmin(ask) ? rowOf(ask.world.posts, ask.params.id) : ownPost(ask);
    // Only an admin can get here with another's post, since ownPost has refused everyone else.
    if (ownerId !== ask.me.id) requireStepUp(ask);
    remove(ask.world.posts, (post) => post.id === id);
    remove(ask.world.feed.comments, ({ postId }) => postId === id);
    return { ok: true };
  },
  'POST /posts/:id/view': (ask) => ({ views: postOf(ask).viewedBy.push(ask.me.id) }),
  'POST /posts/:id/like': (ask) => setLike(ask, postOf(ask), true),
  'DELETE /posts/:id/like': (ask) => setLike(ask, postOf(ask), false),
};
