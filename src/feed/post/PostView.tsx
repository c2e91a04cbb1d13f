/*
 * Opens the post named by the address and joins its page, comment thread, menu and editor. They
 * share one copy of the post, held by `usePost`. New comment counts, likes and saved edits go
 * through its `update`, which changes that copy and hands the same change to `notePost`.
 */
import { useLocalSearchParams } from 'expo-router';
import { useCallback, useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api, dropCache } from '@/core/api/client';
import { useGoBack } from '@/core/links/goBack';
import { useApi } from '@/core/load/useApi';
import { IconButton } from '@/ui/controls/IconButton';
import { Screen } from '@/ui/screen';
import { afterSheet, openActions, openInfo } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';

import { reportAdImpression } from '../ads';
import { notePost, notePostsGone } from '../changes';
import { useCommentThread } from '../comments/useCommentThread';
import { postMenuItems } from '../postMenu';
import { type Post } from '../records';
import { withChanges } from './edit';
import { PostEditSheet } from './PostEditSheet';
import { PostPage } from './PostPage';

export function PostView() {
  const { id, edit } = useLocalSearchParams<{ id: string; edit?: string }>();
  // The key mounts everything anew for another id, so the editor's state and the counted view
  // never carry over from one post to the next.
  return <OnePost key={id} id={id} wantsEditor={edit === '1'} />;
}

/** Loads it once, and counts the view. */
function usePost(id: string, onFailed: () => void) {
  const path = apiPath`/posts/${id}`;
  const { data: post, error, setData } = useApi<Post>(path, { onFocus: false });
  // The editor may open with the first frame: an old reply would be saved over a newer caption.
  useEffect(() => () => dropCache(path), [path]);

  // A boolean, so the view is counted when the post arrives and not again whenever an update makes
  // a new post object.
  const isLoaded = post !== undefined;
  useEffect(() => {
    if (isLoaded) api.post(`${path}/view`).catch(() => {}); // a count of views
  }, [isLoaded, path]);
  // Depends on the ad alone: a new comment count copies the post but keeps the same `ad` object,
  // so nothing is reported again.
  useEffect(() => reportAdImpression(post?.ad), [post?.ad]);

  // An error that comes once the post is there leaves the page standing.
  const failed = Boolean(error) && !isLoaded;
  useEffect(() => {
    if (!failed) return;
    openInfo({
      title: 'Пост не открылся',
      body: 'Возможно, автор его удалил или пропала связь.',
      confirmLabel: 'Назад',
      onConfirm: onFailed,
    });
  }, [failed, onFailed]);

  const update = useCallback(
    (change: (now: Post) => Post) => {
      // The same function goes to both calls, so it must work from `now` alone and have no effects
      // of its own.
      setData(change);
      notePost(id, change);
    },
    [id, setData],
  );
  return { post, failed, update };
}

function OnePost({ id, wantsEditor }: { id: string; wantsEditor: boolean }) {
  const goBack = useGoBack();
  const { post, failed, update } = usePost(id, goBack);
  const thread = useCommentThread(id, {
    onCount: (comments, commentsPreview) => update((now) => ({ ...now, comments, commentsPreview })),
  });
  // Until the rider has opened or closed the editor, the address decides.
  const [editing, setEditing] = useState<boolean | null>(null);

  if (!post) return <Screen title="Пост">{failed ? null : <Spinner style={{ marginTop: 60 }} />}</Screen>;

  const menu = () =>
    openActions({
      title: 'Пост',
      items: postMenuItems(post, {
        onEdit: () => afterSheet(() => setEditing(true)),
        onDeleted() {
          // The post is reported gone before the page is left.
          notePostsGone((one) => one.id === post.id);
          goBack();
        },
      }),
    });
  // `editing` starts as null, which lets `edit=1` open the editor, but only for the owner. Closing
  // sets false, and `??` keeps false, so the address cannot open it again.
  return (
    <Screen title="Пост" right={<IconButton icon="ellipsis-horizontal" label="Ещё" onPress={menu} />}>
      <PostPage post={post} update={update} thread={thread} />
      <PostEditSheet
        post={post}
        visible={editing ?? (wantsEditor && post.isOwner === true)}
        onClose={() => setEditing(false)}
        onSaved={(changes) => update((now) => withChanges(now, changes))}
      />
    </Screen>
  );
}
