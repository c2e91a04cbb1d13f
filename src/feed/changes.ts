import { changeFeedCache } from './cache';
import { changePosts, withoutPosts } from './home/list';
import { type FeedItem, type Post } from './records';
import { markFeedDirty } from './state';

// What happens to posts outside the feed. The feed below shows it at once: whoever has scrolled would not see a fresh
// first page, and would think that it has failed.

type Change = (list: FeedItem[]) => FeedItem[];

const feeds = new Set<(change: Change) => void>();

/** For a mounted feed. Returns the function that ends it. */
export function onPostsChanged(apply: (change: Change) => void): () => void {
  feeds.add(apply);
  return () => void feeds.delete(apply);
}

function tellFeeds(change: Change): void {
  markFeedDirty();
  for (const apply of [...feeds]) apply(change);
}

export const notePost = (postId: string, change: (post: Post) => Post): void =>
  tellFeeds((list) => changePosts(list, (post) => (post.id === postId ? change(post) : post)));

/** Deleted, or hidden with their author. They leave the stored feed, too: the next start begins with that. */
export function notePostsGone(isGone: (post: Post) => boolean): void {
  const drop: Change = (list) => withoutPosts(list, isGone);
  tellFeeds(drop);
  void changeFeedCache(drop);
}
