import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { receiverStack } from '@/ui/sheets/receivers';

import { type Post } from '../records';

export type CommentsRequest = {
  post: Post;
  /** After each comment that was sent or deleted. */
  onPatch?: (patch: Pick<Post, 'comments' | 'commentsPreview'>) => void;
};

const hosts = receiverStack<(request: CommentsRequest) => void>();
export const hostComments = hosts.add;

/** In the sheet, where a screen has mounted one; else on the post's own page. */
export function openComments(post: Post, onPatch?: CommentsRequest['onPatch']): void {
  const open = hosts.top();
  if (open) open({ post, onPatch });
  else if (post.id) router.navigate(apiPath`/posts/${post.id}`);
}
