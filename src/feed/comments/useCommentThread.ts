import { createRef, useEffect, useMemo } from 'react';
import { type TextInput } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { newestWins } from '@/core/load/newestWins';
import { useReadAgain } from '@/core/load/screenFocus';
import { createStore, useStore } from '@/core/state/store';
import { unsent } from '@/core/state/unsent';
import { openConfirm, showToast } from '@/ui/sheets';

import { answersTo, previewOf, withMention, withoutMention } from './threads';
import { toggleLike } from '../likes';
import { type CommentPreview, type PostComment } from '../records';
import { markFeedDirty } from '../state';

/** A menu that has asked for the reply is still leaving. */
const FOCUS_MS = 60;

type ThreadOptions = {
  /** After each comment that was sent or deleted. */
  onCount?: (count: number, preview: CommentPreview[]) => void;
  /** False for an owner that puts the feed's post right itself. */
  dirty?: boolean;
};

type ThreadState = {
  /** In the server's order, roots and replies mixed. */
  comments: PostComment[];
  loading: boolean;
  failed: boolean;
  sending: boolean;
};

type Draft = { text: string; replyTo: { id: string; userName: string } | null };
const NO_DRAFT: Draft = { text: '', replyTo: null };

/** The comments of one post. Another post gets another of these: a late answer has nowhere to land. */
function threadOf(postId: string | undefined) {
  const path = apiPath`/posts/${postId ?? ''}/comments`;
  const pathOf = ({ id }: PostComment) => path + apiPath`/${id}`;
  const state = createStore<ThreadState>({ comments: [], loading: true, failed: false, sending: false });
  const change = (part: Partial<ThreadState>) => state.set((now) => ({ ...now, ...part }));
  const draft = unsent(path, NO_DRAFT);
  const putDraft = (part: Partial<Draft>) => draft.set((now) => ({ ...now, ...part }));
  const reads = newestWins();
  const inputRef = createRef<TextInput>();
  let options: ThreadOptions = {};

  const readComments = async () =>
    listOf((await readFresh<Sent<{ comments: PostComment[] }>>(path)).comments);

  /** False when it has failed. */
  async function read(): Promise<boolean> {
    const counts = reads.ticket();
    try {
      const comments = await readComments();
      if (counts()) change({ comments, loading: false, failed: false });
      return true;
    } catch {
      return false;
    }
  }

  async function reload(): Promise<void> {
    if (!postId) return;
    change({ failed: false, loading: true });
    if (!(await read()) && state.get().loading) change({ failed: true, loading: false });
  }

  function tellOwner(count = state.get().comments.length) {
    if (options.dirty ?? true) markFeedDirty();
    options.onCount?.(count, previewOf(state.get().comments));
  }

  /** The comment is on the server: nothing that fails from here on may say otherwise. */
  async function showSent(comment: PostComment | null | undefined) {
    const { comments, loading, failed } = state.get();
    const isWhole = !loading && !failed;
    if (comment && isWhole) {
      change({ comments: [...comments.filter(({ id }) => id !== comment.id), comment] });
      tellOwner();
    } else if (await read()) tellOwner();
    else if (isWhole) tellOwner(comments.length + 1);
    else markFeedDirty(); // how many there are now, only the server knows
  }

  /** The new comment's id; none when nothing was sent. */
  async function send(): Promise<string | undefined> {
    const { text: typed, replyTo } = draft.get();
    const { comments, loading, failed, sending } = state.get();
    if (!typed.trim() || sending) return undefined;
    const before = failed ? null : comments; // a list that cannot be read keeps nobody from writing
    change({ sending: true });
    try {
      const body = { text: typed.trim(), ...(replyTo && { parentId: replyTo.id }) };
      const reply = await arrivalsAt(path)({
        what: body,
        send: () => write.post<Sent<{ id: string; comment: PostComment }>>(path, body),
        read: readComments,
        before: loading ? undefined : before,
        isIt: ({ isMine, text, parentId }) =>
          isMine && text === body.text && (parentId ?? undefined) === body.parentId,
      });
      const comment = reply && ('userId' in reply ? reply : reply.comment);
      // What was typed while it travelled is the next comment.
      const now = draft.get();
      putDraft({
        text: now.text.startsWith(typed) ? now.text.slice(typed.length).trimStart() : now.text,
        replyTo: now.replyTo === replyTo ? null : now.replyTo,
      });
      await showSent(comment);
      return reply?.id ?? comment?.id;
    } catch {
      showToast({
        text: 'Комментарий не отправлен. Проверьте связь и попробуйте ещё раз — текст сохранён в поле.',
        tone: 'danger',
      });
      return undefined;
    } finally {
      change({ sending: false });
    }
  }

  async function deleteNow(comment: PostComment): Promise<void> {
    try {
      const reply = await write.delete<{ comments?: unknown } | null>(pathOf(comment));
      const { comments } = state.get();
      const { replyTo } = draft.get();
      const gone = new Set([comment, ...answersTo(comment.id, comments)].map(({ id }) => id));
      change({ comments: comments.filter(({ id }) => !gone.has(id)) });
      if (replyTo && gone.has(replyTo.id)) putDraft({ replyTo: null });
      tellOwner(typeof reply?.comments === 'number' ? reply.comments : undefined);
    } catch {
      showToast({ text: 'Комментарий не удалён. Проверьте связь и попробуйте ещё раз.', tone: 'danger' });
    }
  }

  const actions = {
    inputRef,
    reload,
    send,
    setText: (text: string | ((now: string) => string)) =>
      putDraft({ text: typeof text === 'function' ? text(draft.get().text) : text }),
    startReply(comment: PostComment) {
      const userName = comment.userName || 'Райдер';
      putDraft({ replyTo: { id: comment.id, userName }, text: withMention(draft.get().text, userName) });
      setTimeout(() => inputRef.current?.focus(), FOCUS_MS);
    },
    cancelReply: () => putDraft({ replyTo: null, text: withoutMention(draft.get().text) }),
    toggleLike: (comment: PostComment) =>
      void toggleLike(`${pathOf(comment)}/like`, comment, (liked) =>
        change({ comments: state.get().comments.map((one) => (one.id === comment.id ? liked(one) : one)) }),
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
  return { state, draft, actions, read, setOptions: (next: ThreadOptions) => void (options = next) };
}

/** The thread that was left last. Whoever comes back while a comment of theirs is on its way sees it arrive. */
let left: { postId?: string; thread: ReturnType<typeof threadOf> } | null = null;

const threadFor = (postId: string | undefined) =>
  left?.postId === postId && left?.thread.state.get().sending ? left.thread : threadOf(postId);

export type CommentThreadState = ReturnType<typeof useCommentThread>;

/** For the feed's sheet and a post's page alike. The handlers keep their identity as long as the post is the same. */
export function useCommentThread(postId: string | undefined, options: ThreadOptions = {}) {
  const thread = useMemo(() => threadFor(postId), [postId]);
  useEffect(() => () => void (left = { postId, thread }), [postId, thread]);
  useEffect(() => thread.setOptions(options));
  useEffect(() => void thread.actions.reload(), [thread]);
  useReadAgain(() => thread.read());
  return { ...useStore(thread.state), ...useStore(thread.draft), ...thread.actions };
}
