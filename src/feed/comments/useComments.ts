import { useEffect, useMemo } from 'react';

import { arrivalsAt } from '@/core/api/arrived';
import { api } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, sameId, type Sent } from '@/core/api/record';
import { onOwnerChange } from '@/core/api/token';
import { write } from '@/core/api/write';
import { newReading } from '@/core/load/again';
import { newestWins } from '@/core/load/newestWins';
import { useFrontReading, useOnReturn, useReadAgain } from '@/core/load/screenFocus';
import { createStore, useStore } from '@/core/state/store';
import { unsent } from '@/core/state/unsent';
import { showError } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';

/** What the comments of posts, news, stories and clubs have in common. */
type Comment = { id: Id } & Sent<{ parentId: string; text: string; canDelete: boolean }>;

type CommentsOptions<Row> = {
  /** False: nothing is asked yet, as under a sheet that is still closed. */
  wanted?: boolean;
  /** Where the server tells whose a comment is. Elsewhere the list is read once more before one is sent. */
  isOwn?: (comment: Row) => unknown;
  /** After each comment that was sent or deleted. The count is null when only the server knows it. */
  onCount?: (count: number | null, comments: readonly Row[]) => void;
  /** One was not sent: it is still in the field. */
  onFailure?: (error: unknown) => void;
};

type State<Row> = {
  /** In the server's order. */
  comments: Row[];
  loading: boolean;
  failed: boolean;
  sending: boolean;
};

type Draft = {
  text: string;
  replyTo: { id: string; userName: string } | null;
  /** The ids of what was there before it was first sent. One that is not among them may be this one, arrived. */
  known?: string[];
};
const NO_DRAFT: Draft = { text: '', replyTo: null };
/** An earlier version of the app kept only the text of some. */
const asDraft = (kept: Draft | string): Draft =>
  typeof kept === 'string' ? { ...NO_DRAFT, text: kept } : kept;

type Body = { text: string; parentId?: string };
type Reply<Row> = Sent<{ id: Id; comment: Row }> | null;

const JUST_SENT = 'just sent';
/** It has no id of the server yet, so nothing can be done with it. */
export const isJustSent = ({ id }: { id: Id }): boolean => String(id).startsWith(JUST_SENT);
const ownRow = (body: Body) => ({
  id: `${JUST_SENT} ${Date.now()}`,
  ...body,
  // Each list has its own word for it.
  userName: 'Вы',
  user_name: 'Вы',
  author: 'Вы',
});

/** The comments at one path. Another path has another of these: a late answer has nowhere to land. */
function commentsAt<Row extends Comment>(path: string) {
  const state = createStore<State<Row>>({
    comments: listOf(api.peek<Sent<{ comments: Row[] }>>(path)?.comments),
    loading: true,
    failed: false,
    sending: false,
  });
  const change = (part: Partial<State<Row>>) => state.set((now) => ({ ...now, ...part }));
  const draft = unsent<Draft | string>(path, NO_DRAFT);
  const written = () => asDraft(draft.get());
  function putDraft(part: Partial<Draft>) {
    const { known, ...next } = { ...written(), ...part };
    draft.set(known && next.text ? { ...next, known } : next);
  }
  function noted<Rows extends Row[] | null | undefined>(comments: Rows): Rows {
    if (comments && !written().known) putDraft({ known: comments.map(({ id }) => String(id)) });
    return comments;
  }
  const reads = newestWins();
  const reading = newReading();
  let options: CommentsOptions<Row> = {};

  const readComments = async () => listOf((await readFresh<Sent<{ comments: Row[] }>>(path)).comments);

  async function readNow(): Promise<boolean> {
    const counts = reads.ticket();
    const comments = await readComments();
    const isNews = counts();
    if (isNews) change({ comments, loading: false, failed: false });
    return isNews;
  }

  /** False when it has failed. */
  const read = () =>
    reading.follow(readNow).then(
      () => true,
      () => false,
    );

  async function reload(): Promise<void> {
    change({ failed: false, loading: true });
    if (!(await read()) && state.get().loading) change({ failed: true, loading: false });
  }

  /** What was written or deleted just now: a list that was asked for before does not know it. */
  function putNewest(comments: Row[]) {
    reads.forget();
    change({ comments });
  }

  const isWhole = () => !state.get().loading && !state.get().failed;

  /** The comment is on the server: nothing that fails from here on may say otherwise. */
  async function showSent(body: Body, comment: Row | null | undefined) {
    const wasWhole = isWhole();
    if (wasWhole) {
      const others = state.get().comments.filter(({ id }) => id !== comment?.id);
      putNewest([...others, comment ?? (ownRow(body) as unknown as Row)]);
    }
    const isCounted = (wasWhole && comment) || (await read()) || wasWhole;
    const { comments } = state.get();
    options.onCount?.(isCounted ? comments.length : null, comments);
  }

  /** Those from before the press. undefined: they have to be read. null: a list that cannot be read keeps nobody from writing. */
  function before() {
    const { comments, loading, failed } = state.get();
    if (!options.isOwn || loading || comments.some(isJustSent)) return undefined;
    return failed ? null : comments;
  }

  /** The new comment's id; none when nothing was sent. */
  async function send(): Promise<Id | undefined> {
    const { text: typed, replyTo, known } = written();
    if (!typed.trim() || state.get().sending) return undefined;
    // What the rider may not delete is somebody else's, though the words be the same.
    const { isOwn = ({ canDelete }: Row) => canDelete !== false, onFailure = showError } = options;
    const body: Body = { text: typed.trim(), ...(replyTo && { parentId: replyTo.id }) };
    change({ sending: true });
    onTheirWay.set(path, thread);
    try {
      const reply = await arrivalsAt(path)<Row, Reply<Row>>({
        what: body,
        send: () => write.post(path, body),
        read: async () => noted(await readComments()),
        before: noted(before()),
        // An answer to an answer stands under the comment that began it.
        isIt: (one) =>
          isOwn(one) &&
          one.text === body.text &&
          Boolean(one.parentId) === Boolean(body.parentId) &&
          !known?.includes(String(one.id)),
        isRetry: Boolean(known),
        wantsAnother: async (isCorrected, { id }) =>
          (isCorrected && state.get().comments.some((shown) => sameId(shown.id, id))) ||
          another('комментарий')(isCorrected),
      });
      const comment = reply && ('text' in reply ? reply : (reply as Reply<Row>)?.comment);
      // What was typed while it travelled is the next comment.
      const now = written();
      putDraft({
        text: now.text.startsWith(typed) ? now.text.slice(typed.length).trimStart() : now.text,
        replyTo: now.replyTo === replyTo ? null : now.replyTo,
        known: undefined,
      });
      await showSent(body, comment as Row | null | undefined);
      return reply?.id ?? comment?.id;
    } catch (error) {
      onFailure(error);
      return undefined;
    } finally {
      if (onTheirWay.get(path) === thread) onTheirWay.delete(path); // the next rider may have one there by now
      change({ sending: false });
    }
  }

  const thread = {
    state,
    draft,
    written,
    putDraft,
    reading,
    read,
    setOptions: (next: CommentsOptions<Row>) => void (options = next),
    actions: {
      reload,
      send,
      setText: (text: string | ((now: string) => string)) =>
        putDraft({ text: typeof text === 'function' ? text(written().text) : text }),
      changeOne: (id: Id, update: (now: Row) => Row) =>
        change({ comments: state.get().comments.map((one) => (one.id === id ? update(one) : one)) }),
      /** They are deleted on the server, which may have told how many are left. */
      takeOut(gone: readonly Id[], left?: number) {
        const comments = state.get().comments.filter(({ id }) => !gone.includes(id));
        putNewest(comments);
        if (state.get().loading) void reload();
        options.onCount?.(left ?? comments.length, comments);
      },
    },
  };
  return thread;
}

export type CommentsAt<Row extends Comment> = ReturnType<typeof commentsAt<Row>>;

/** Whoever closes the comments while one of theirs is on its way, and comes back, sees it arrive. */
const onTheirWay = new Map<string, CommentsAt<any>>();
onOwnerChange(() => onTheirWay.clear());

/**
 * A list of comments and the one that is being written. `thread` is for what a kind of comments can do besides: it and
 * the actions keep their identity as long as the path is the same.
 */
export function useComments<Row extends Comment>(path: string, options: CommentsOptions<Row> = {}) {
  const { wanted = true } = options;
  const thread: CommentsAt<Row> = useMemo(() => onTheirWay.get(path) ?? commentsAt<Row>(path), [path]);
  useEffect(() => thread.setOptions(options));
  useEffect(() => {
    if (wanted) void thread.actions.reload();
  }, [thread, wanted]);
  const readAgain = () => wanted && thread.read();
  useOnReturn(readAgain);
  useFrontReading(readAgain);
  useReadAgain(thread.reading, readAgain);
  return { ...useStore(thread.state), ...asDraft(useStore(thread.draft)), ...thread.actions, thread };
}
