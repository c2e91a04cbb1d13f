/*
 * Prepares a post's comments for a virtual list. Comments are grouped into threads, and these are
 * flattened into lines, each either a comment or a fold button, according to which threads are
 * open. The hook returns everything as list props, including what stands in place of the lines
 * while they load, after a failure or when there are none.
 */
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type PostComment } from '../records';
import { type CommentHandlers, CommentRow, REPLY_INDENT } from './CommentRow';
import { ALWAYS_SHOWN, buildThreads, type CommentLine, linesOf } from './threads';
import { type CommentThreadState } from './useCommentThread';

/** Stands where comments would be: "none yet" would be untrue. */
export const CommentsFailed = ({ onRetry, color = C.mu }: { onRetry: () => void; color?: string }) => (
  <Pressable role="button" onPress={onRetry} style={styles.waiting}>
    <Icon name="cloud-offline-outline" size={32} color={color} />
    <Txt kind="bodySm" color={color} center>
      Комментарии не загрузились. Нажмите, чтобы повторить.
    </Txt>
  </Pressable>
);

type LineNeeds = CommentHandlers & { bg: string; onFold: (rootId: string, isOpen: boolean) => void };

const keyOf = ({ key }: CommentLine) => key;

/**
 * Defined outside the hook so that its identity never changes. Whatever it needs beyond the line
 * comes through extraData, whose change is what tells the list to redraw its rows.
 */
function renderLine({ item, extraData }: { item: CommentLine; extraData: LineNeeds }) {
  const { onFold, ...row } = extraData;
  if ('comment' in item) return <CommentRow comment={item.comment} isReply={item.isReply} {...row} />;
  const { rootId, answers, isOpen } = item;
  return (
    <Pressable
      role="button"
      aria-expanded={isOpen}
      onPress={() => onFold(rootId, !isOpen)}
      style={styles.toggle}
    >
      <View style={styles.line} />
      <Txt kind="caption" weight="700" color={C.mu}>
        {isOpen ? 'Скрыть ответы' : `Показать ответы (${answers})`}
      </Txt>
    </Pressable>
  );
}

/**
 * Keep onAuthor stable between renders, since a new one makes a new extraData.
 */
type CommentsOptions = {
  onAuthor: (comment: PostComment) => void;
  empty: ReactNode;
  /** What the rows stand on: they hide their swipe actions with it. */
  bg?: string;
};

/**
 * A post's comments, as the props of a virtual list: in the feed's sheet and on the post's own page. Threads are one
 * level deep.
 */
export function useCommentList(thread: CommentThreadState, { onAuthor, empty, bg = C.bg }: CommentsOptions) {
  const { comments, loading, failed, reload, startReply, toggleLike, remove } = thread;
  const threads = useMemo(() => buildThreads(comments), [comments]);

  // A thread that grows long under the rider's eyes stays open: their own answer must not fold it.
  const [unfolded, setUnfolded] = useState<ReadonlyMap<string, boolean>>(new Map());
  const fresh = threads.filter(({ root }) => !unfolded.has(root.id));
  // Setting state during render makes React start over before anything is drawn, so new threads
  // never flash in the wrong state. It ends after one pass, as every root is in the map by then. A
  // thread first seen with two answers is stored as open, one with three as folded.
  if (fresh.length > 0) {
    const short = fresh.map(({ root, replies }) => [root.id, replies.length <= ALWAYS_SHOWN] as const);
    setUnfolded(new Map([...unfolded, ...short]));
  }
  // Building on the current map keeps this function the same for good, and extraData with it.
  const onFold = useCallback(
    (rootId: string, isOpen: boolean) => setUnfolded((now) => new Map(now).set(rootId, isOpen)),
    [],
  );

  // While loading or after a failure the list gets no lines, even if comments are held, so that
  // the spinner or the retry notice can show.
  const isThere = !loading && !failed;
  const data = useMemo(() => (isThere ? linesOf(threads, unfolded) : []), [isThere, threads, unfolded]);
  const extraData = useMemo<LineNeeds>(
    () => ({ onReply: startReply, onLike: toggleLike, onDelete: remove, onAuthor, bg, onFold }),
    [startReply, toggleLike, remove, onAuthor, bg, onFold],
  );
  const instead = failed ? <CommentsFailed onRetry={() => void reload()} /> : empty;
  // Rows keep state of their own, such as the double-tap detector. Recycling would carry it over
  // to another comment, so it is off.
  return {
    data,
    extraData,
    keyExtractor: keyOf,
    renderItem: renderLine,
    estimatedItemSize: 72,
    recycleItems: false,
    ListEmptyComponent: <>{loading ? <Spinner style={styles.waiting} /> : instead}</>,
  };
}

const styles = StyleSheet.create({
  waiting: { alignItems: 'center', gap: 10, padding: 32 },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 40, paddingLeft: REPLY_INDENT },
  line: { width: 26, height: 1, backgroundColor: C.brd2 },
});
