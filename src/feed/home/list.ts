import { listOf } from '@/core/api/record';

import { type ServiceCardDef } from '../carousels/serviceCards';
import { type FeedItem, isPostItem, type Post, postsOf } from '../records';

// Changes of the feed's list. What has not changed keeps its identity, the list itself too: it is not drawn again.

/** The service cards are put in when the list is shown: they are never stored with it. */
export type FeedRow = FeedItem | { type: 'service'; cards: ServiceCardDef[] };

export const headIdOf = (list: readonly FeedItem[]): string | null => list.find(isPostItem)?.post.id ?? null;

export function changePosts(list: FeedItem[], change: (post: Post) => Post): FeedItem[] {
  const changed = list.map((item) => {
    if (!isPostItem(item)) return item;
    const post = change(item.post);
    return post === item.post ? item : { ...item, post };
  });
  return changed.every((item, i) => item === list[i]) ? list : changed;
}

export const withoutPosts = (list: FeedItem[], isGone: (post: Post) => boolean): FeedItem[] =>
  list.filter((item) => !(isPostItem(item) && isGone(item.post)));

const COMPARED = [
  'likes',
  'comments',
  'liked',
  'followed',
  'caption',
  'visibility',
  'clubName',
  'userName',
  'avatarUrl',
  'externalUrl',
] as const;

/** Views and the preview of the comments are not worth a drawing. */
export const samePost = (a: Post, b: Post): boolean =>
  COMPARED.every((field) => a[field] === b[field]) &&
  (a.ad?.campaignId ?? null) === (b.ad?.campaignId ?? null) &&
  listOf(a.media).length === listOf(b.media).length;

/** Changed posts are replaced where they stand; new ones are not added. */
export function mergeFreshInto(list: FeedItem[], fresh: readonly FeedItem[]): FeedItem[] {
  const byId = new Map(postsOf(fresh).map((post) => [post.id, post]));
  return changePosts(list, (post) => {
    const newer = byId.get(post.id);
    return newer && !samePost(post, newer) ? newer : post;
  });
}

export function appendPosts(list: FeedItem[], page: readonly FeedItem[]): FeedItem[] {
  const known = new Set(postsOf(list).map(({ id }) => id));
  const added = page.filter(
    (item) => isPostItem(item) && !known.has(item.post.id) && known.add(item.post.id),
  );
  return added.length > 0 ? [...list, ...added] : list;
}

export function withServiceCards(list: FeedItem[], cards: ServiceCardDef[]): FeedRow[] {
  const after = list.findIndex(isPostItem) + 1;
  if (after === 0 || cards.length === 0) return list;
  return [...list.slice(0, after), { type: 'service', cards }, ...list.slice(after)];
}

/** The first picture of each post but the first, which is loading already. */
export const picturesAhead = (items: readonly FeedItem[]) =>
  postsOf(items)
    .slice(1)
    .map(({ media }) => (media?.[0]?.kind === 'VIDEO' ? media[0].thumbUrl : media?.[0]?.url));
