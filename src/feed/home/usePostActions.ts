import { router } from 'expo-router';
import { useMemo } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError, mayHaveArrived } from '@/core/api/error';
import { readOrNull } from '@/core/api/readFresh';
import { write } from '@/core/api/write';
import { blockRider } from '@/people/blocking';
import { openActions, openConfirm, showError, showToast } from '@/ui/sheets';

import { notePostsGone } from '../changes';
import { openComments } from '../comments/openComments';
import { toggleLike } from '../likes';
import { beginningOf, passportOf, postMenuItems } from '../postMenu';
import { type FeedItem, type Post, type StoryGroup } from '../records';
import { changePosts } from './list';

type SetList = (change: (list: FeedItem[]) => FeedItem[]) => void;

// `navigate`: a second tap opens no second screen.
const onPostOpen = ({ id }: Post) => router.navigate(apiPath`/posts/${id}`);

function onPostAuthor(post: Post) {
  if (!post.isOfficial) router.navigate(passportOf(post));
  else if (post.newsId) router.navigate(apiPath`/news/${post.newsId}`);
  else onPostOpen(post);
}

const askToBlock = ({ userId, userName }: Post) =>
  openConfirm({
    title: `Заблокировать ${userName || 'автора'}?`,
    body: 'Его посты и комментарии перестанут вам показываться. Разблокировать можно в настройках.',
    confirmLabel: 'Заблокировать',
    cancelLabel: 'Отмена',
    tone: 'danger',
    onConfirm: () =>
      blockRider(userId).catch(() =>
        showToast({
          text: 'Не получилось заблокировать. Проверьте связь и попробуйте ещё раз.',
          tone: 'danger',
        }),
      ),
  });

function actionsOn(setList: SetList) {
  const updaterOf = (postId: string) => (change: (post: Post) => Post) =>
    setList((list) => changePosts(list, (post) => (post.id === postId ? change(post) : post)));

  return {
    onPostOpen,
    onPostAuthor,
    togglePostLike(post: Post) {
      const path = apiPath`/posts/${post.id}`;
      void toggleLike(`${path}/like`, post, updaterOf(post.id), () => readOrNull<Post>(path));
    },
    onPostComments: (post: Post) =>
      openComments(post, (patch) => updaterOf(post.id)((now) => ({ ...now, ...patch }))),

    followAuthor({ id, userId }: Post) {
      const show = (followed: boolean) =>
        setList((list) =>
          changePosts(list, (post) => (post.userId === userId ? { ...post, followed } : post)),
        );
      show(true);
      write.post(apiPath`/follow/${userId}`, {}).catch(async (error: ApiError) => {
        // Only its answer may have been lost.
        if (mayHaveArrived(error) && (await readOrNull<Post>(apiPath`/posts/${id}`))?.followed) return;
        show(false);
        showError(error, 'подписаться');
      });
    },

    postMenu(post: Post) {
      const canBlock = !post.isOwner && !post.isOfficial;
      openActions({
        title: post.userName || 'Пост',
        subtitle: beginningOf(post.caption, 80) || undefined,
        items: [
          ...postMenuItems(post, {
            onEdit: () => router.navigate(apiPath`/posts/${post.id}?edit=1`),
            onDeleted: () => notePostsGone(({ id }) => id === post.id),
          }),
          canBlock && {
            icon: 'ban-outline',
            label: 'Заблокировать автора',
            tone: 'danger',
            onPress: () => void askToBlock(post),
          },
        ],
      });
    },
  };
}

export type PostActions = ReturnType<typeof usePostActions>;

/** The handlers of the feed's cards. They keep their identity, so a drawing of the feed draws no card. */
export function usePostActions(setList: SetList, storyGroupsByAuthor: ReadonlyMap<string, StoryGroup>) {
  const actions = useMemo(() => actionsOn(setList), [setList]);
  return useMemo(
    () => ({
      ...actions,
      onPostAvatar: (post: Post) =>
        storyGroupsByAuthor.has(post.userId)
          ? router.navigate(apiPath`/stories/${post.userId}`)
          : onPostAuthor(post),
    }),
    [actions, storyGroupsByAuthor],
  );
}
