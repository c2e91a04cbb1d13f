/*
 * Renders a whole list of comments as plain rows, without a virtual list: each root is followed by
 * its replies and, if there are many, by a button that folds them. The grouping is redone only
 * when the comments array changes, so a changed list must be a new array. Each thread holds its
 * own fold state, tied to its root's id.
 */
import { memo, type ReactNode, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CommentHandlers, CommentRow, REPLY_INDENT } from './CommentRow';
import { buildThreads, type CommentThreadEntry } from './threads';
import { type PostComment } from '../records';

/**
 * Past this number the fold hides all the replies, not just the surplus: three replies start as
 * none and a button.
 */
const ALWAYS_SHOWN = 2;

type CommentThreadProps = CommentHandlers & {
  comments?: readonly PostComment[] | null;
  empty?: ReactNode;
  /** What the rows stand on: they hide their swipe actions with it. */
  bg?: string;
};

/** Comments as threads, one level deep. */
export const CommentThread = memo(function CommentThread({
  comments,
  empty,
  bg = C.bg,
  ...handlers
}: CommentThreadProps) {
  const threads = useMemo(() => buildThreads(comments ?? []), [comments]);
  if (threads.length === 0) return empty;
  return threads.map((thread) => <Thread key={thread.root.id} {...thread} bg={bg} {...handlers} />);
});

function Thread({ root, replies, ...row }: CommentThreadEntry & CommentHandlers & { bg: string }) {
  // Recomputed on each render, unlike the fold state, which takes its value on mount. A thread
  // mounted with two replies starts open, and a third only adds the button to hide them.
  const isLong = replies.length > ALWAYS_SHOWN;
  // A thread that grows long under the rider's eyes stays open: their own answer must not fold it.
  const [expanded, setExpanded] = useState(!isLong);
  return (
    <View>
      <CommentRow comment={root} {...row} />
      {isLong && !expanded
        ? null
        : replies.map((reply) => <CommentRow key={reply.id} comment={reply} isReply {...row} />)}
      {isLong ? (
        <Pressable
          role="button"
          aria-expanded={expanded}
          onPress={() => setExpanded(!expanded)}
          style={styles.toggle}
        >
          <View style={styles.line} />
          <Txt kind="caption" weight="700" color={C.mu}>
            {expanded ? 'Скрыть ответы' : `Показать ответы (${replies.length})`}
          </Txt>
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  toggle: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 40, paddingLeft: REPLY_INDENT },
  line: { width: 26, height: 1, backgroundColor: C.brd2 },
});
