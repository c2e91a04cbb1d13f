/*
 * Decides what one asker may see of posts, comments and stories, and turns stored rows into the
 * records sent out. Posts pass through maySee on their way to visiblePosts and postOf; postRecord
 * then shapes a row and does not check visibility itself. Likes are arrays of account ids on the
 * row, changed in place by setLike and read by likesOf.
 */
import { extKindOf } from '@/feed/externalVideo/links';
import { type Post, type Story, type StoryGroup } from '@/feed/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type CommentRow } from '@server/world/feed';
import { areFriends, isBlocked } from '@server/world/friends';
import { OFFICIAL, type PostRow, type StoryRow } from '@server/world/posts';
import { minutesAgo } from '@server/world/time';

import { type Ask, remove, rowOf } from '../ask';

// Posts and stories, as the one who asks may see them.

export const idAfter = (rows: readonly { id: string }[]): string =>
  String(rows.reduce((last, { id }) => Math.max(last, Number(id)), 0) + 1);

export const likesOf = ({ me }: Ask, { likedBy }: { likedBy: number[] }) => ({
  likes: likedBy.length,
  liked: likedBy.includes(me.id),
});

export function setLike({ me }: Ask, { likedBy }: { likedBy: number[] }, liked: boolean) {
  // Taking the id out first keeps it in the list at most once: liking twice still counts one, and
  // unliking without a like does nothing.
  remove(likedBy, (id) => id === me.id);
  if (liked) likedBy.push(me.id);
  return { ok: true };
}

const clubsOfPost = (world: World, row: PostRow) =>
  world.clubs.filter(({ id }) => row.clubTeamIds.includes(id));

/**
 * The order matters: owners see their own posts even when hidden, and for others hiding or a block
 * wins over visibility. A club post needs membership in at least one of its clubs.
 */
function maySee({ world, me }: Ask, row: PostRow): boolean {
  if (row.ownerId === me.id) return true;
  if (row.isHidden || isBlocked(world, me.id, row.ownerId)) return false;
  if (row.visibility === 'FRIENDS') return areFriends(world, me.id, row.ownerId);
  return row.visibility === 'ALL' || clubsOfPost(world, row).some(({ members }) => members[me.id]);
}

/** Newest first. */
export const visiblePosts = (ask: Ask): PostRow[] =>
  ask.world.posts.filter((row) => maySee(ask, row)).sort((a, b) => b.createdAt.localeCompare(a.createdAt));

export const postOf = (ask: Ask): PostRow => rowOf(visiblePosts(ask), ask.params.id, 'Пост не найден');

export const commentsOf = ({ world, me }: Ask, post: PostRow): CommentRow[] =>
  world.feed.comments.filter(
    ({ postId, ownerId }) => postId === post.id && !isBlocked(world, me.id, ownerId),
  );

export function postRecord(ask: Ask, row: PostRow): Post {
  const { world, me } = ask;
  const { ownerId, eventId, likedBy, viewedBy, uploads, ...post } = row;
  const isOfficial = ownerId === OFFICIAL;
  const author = isOfficial ? { name: 'OSTRA.VELUND', avatarUrl: null } : personOf(world, ownerId);
  const comments = commentsOf(ask, row);
  const clubs = clubsOfPost(world, row);
  const event = world.events.rows.find(({ id }) => id === eventId);
  // The preview holds the last two top-level comments, while the count includes replies. Only the
  // owner gets view figures: viewedBy of [5, 5, 7] gives views 3 and uniqueViews 2.
  return {
    ...post,
    ...likesOf(ask, row),
    userId: String(ownerId),
    userName: author.name,
    avatarUrl: author.avatarUrl,
    isOwner: ownerId === me.id,
    isOfficial,
    isAmbassador: world.feed.ambassadors.includes(ownerId),
    followed: world.feed.follows.some(({ from, to }) => from === me.id && to === ownerId),
    comments: comments.length,
    commentsPreview: comments
      .filter(({ parentId }) => !parentId)
      .slice(-2)
      .map(({ id, ownerId, text }) => ({ id, userName: personOf(world, ownerId).name, text })),
    clubTeamId: row.clubTeamIds[0],
    clubName: clubs.map(({ name }) => name).join(', ') || null,
    clubLogoUrls: clubs.map(({ logoUrl }) => logoUrl),
    event: event && { id: String(event.id), title: event.title },
    externalKind: extKindOf(row.externalUrl),
    ...(ownerId === me.id && { views: viewedBy.length, uniqueViews: new Set(viewedBy).size }),
  };
}

export const storyRecord = ({ ownerId, createdAt, seenBy, likedBy, ...story }: StoryRow): Story => story;

/** The own group first, then those with something unseen. */
export function storyGroups({ world, me }: Ask): StoryGroup[] {
  // createdAt is compared with this directly, so both must be in the same sortable format.
  const dayAgo = minutesAgo(24 * 60);
  const rows = world.stories.filter(
    ({ ownerId, createdAt }) => createdAt > dayAgo && !isBlocked(world, me.id, ownerId),
  );
  // A Set keeps first-seen order and the sort is stable, so groups that tie stay in the order of
  // their first story.
  return [...new Set(rows.map(({ ownerId }) => ownerId))]
    .map((userId) => {
      const own = rows.filter(({ ownerId }) => ownerId === userId);
      return {
        userId: String(userId),
        name: personOf(world, userId).name,
        isMe: userId === me.id,
        allSeen: own.every(({ seenBy }) => seenBy.includes(me.id)),
        stories: own.map(storyRecord),
      };
    })
    .sort((a, b) => Number(b.isMe) - Number(a.isMe) || Number(a.allSeen) - Number(b.allSeen));
}
