import { createRef, useMemo } from 'react';
import { type TextInput } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { write } from '@/core/api/write';
import { openConfirm, showToast } from '@/ui/sheets';

import { toggleLike } from '../likes';
import { type CommentPreview, type PostComment } from '../records';
import { markFeedDirty } from '../state';
import { answersTo, previewOf, withMention, withoutMention } from './threads';
import { type CommentsAt, isJustSent, useComments } from './useComments';

/** A menu that has asked for the reply is still leaving. */
const FOCUS_MS = 60;

type ThreadOptions = {
  /** After each comment that was sent or deleted. */
  onCount?: (count: number, preview: CommentPreview[]) => void;
  /** False for an owner that puts the feed's post right itself. */
  dirty?: boolean;
};

/** What can be done with a post's comments, besides writing one. */
function threadActions(path: string, { state, written, putDraft, actions }: CommentsAt<PostComment>) {
  const pathOf = ({ id }: PostComment) => path + apiPath`/${id}`;
  const inputRef = createRef<TextInput>();

  async function deleteNow(comment: PostComment): Promise<void> {
    try {
      const reply = await write.delete<{ comments?: unknown } | null>(pathOf(comment));
      const gone = [comment, ...answersTo(comment.id, state.get().comments)].map(({ id }) => id);
      const { replyTo } = written();
      if (replyTo && gone.includes(replyTo.id)) putDraft({ replyTo: null });
      actions.takeOut(gone, typeof reply?.comments === 'number' ? reply.comments : undefined);
    } catch {
      showToast({ text: 'Комментарий не удалён. Проверьте связь и попробуйте ещё раз.', tone: 'danger' });
    }
  }

  return {
    inputRef,
    startReply(comment: PostComment) {
      if (isJustSent(comment)) return;
      const userName = comment.userName || 'Райдер';
      actions.setText((text) => withMention(text, userName));
      putDraft({ replyTo: { id: comment.id, userName } });
      setTimeout(() => inputRef.current?.focus(), FOCUS_MS);
    },
    cancelReply() {
      actions.setText(withoutMention);
      putDraft({ replyTo: null });
    },
    toggleLike: (comment: PostComment) =>
      void (
        isJustSent(comment) ||
        toggleLike(`${pathOf(comment)}/like`, comment, (liked) => actions.changeOne(comment.id, liked))
      ),
    remove(comment: PostComment) {
      const answers = answersTo(comment.id, state.get().comments).length;
      void openConfirm({
        title: 'Удалить комментарий?',
        body: answers > 0 ? `Вместе с ним уйдут ответы: ${answers}.` : undefined,
        confirmLabel: 'Удалить',
        cancelLabel: 'Оставить',
        tone: 'danger',
        onConfirm: () => deleteNow(comment),
      });
    },
  };
}

export type CommentThreadState = ReturnType<typeof useCommentThread>;

/** The comments of a post, with answers and hearts: for the feed's sheet and the post's page alike. */
export function useCommentThread(postId: string | undefined, { onCount, dirty = true }: ThreadOptions = {}) {
  const path = apiPath`/posts/${postId ?? ''}/comments`;
  const { thread, ...comments } = useComments<PostComment>(path, {
    wanted: Boolean(postId),
    isOwn: ({ isMine }) => isMine,
    onCount(count, newest) {
      if (dirty || count === null) markFeedDirty();
      if (count !== null) onCount?.(count, previewOf(newest));
    },
    onFailure: (error) =>
      showToast({
        text:
          (error as ApiError).status === 404
            ? 'Комментарий не отправлен: того, на что вы отвечаете, уже нет. Текст сохранён в поле.'
            : 'Комментарий не отправлен. Проверьте связь и попробуйте ещё раз — текст сохранён в поле.',
        tone: 'danger',
      }),
  });
  const actions = useMemo(() => threadActions(path, thread), [path, thread]);
  return { ...comments, ...actions };
}
