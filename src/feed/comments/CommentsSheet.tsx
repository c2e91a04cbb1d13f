/*
 * Shows a post's comments in a sheet over the current screen. The host registers itself to receive
 * requests, and a request opens the sheet for its post until it is closed. Inside, one thread
 * state feeds the list, the row of emoji and the field, and changes in the number of comments go
 * both to the title and back to whoever opened the sheet.
 */
import { type LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';

import { useLastDefined } from '@/core/load/previous';
import { dotted } from '@/core/text/names';
import { openPassport } from '@/people/openPassport';
import { scrollToNewest } from '@/platform/screen/listScrolling';
import { Pressable } from '@/platform/screen/Pressable';
import { VirtualList } from '@/platform/screen/VirtualList';
import { useKeyboardInset } from '@/ui/keyboard';
import { Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { afterSheet } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type PostComment } from '../records';
import { CommentField, MAX_COMMENT } from './CommentField';
import { useCommentList } from './Comments';
import { type CommentsRequest, hostComments } from './openComments';
import { useCommentThread } from './useCommentThread';

const REACTIONS = ['🔥', '👍', '😂', '🤘', '🏁', '💪'];
/** The new row has its height by then. */
const SCROLL_MS = 80;

/** Mounted once by a screen whose posts open their comments without leaving it. */
export function CommentsSheetHost() {
  const [request, setRequest] = useState<CommentsRequest | null>(null);
  // What hostComments returns becomes the effect's cleanup, run when the screen unmounts.
  useEffect(() => hostComments(setRequest), []);
  const close = useCallback(() => setRequest(null), []);
  // The key ties the body to its post: a request for another one starts with a fresh thread and
  // count instead of inheriting them.
  return (
    <AppSheet visible={request !== null} onClose={close} contentPan={false} snapTo={useHeight(request)}>
      {request ? <Body key={request.post.id} {...request} onClose={close} /> : null}
    </AppSheet>
  );
}

/** The sheet stands on the keyboard, and then takes nearly all that is left. It leaves at the height that it had. */
function useHeight(request: CommentsRequest | null) {
  const hasKeyboard = useKeyboardInset() > 0;
  // On closing, the request becomes null and the last known answer is used, so a sheet of 82% does
  // not drop to 62% on its way out. Four comments are enough for the taller size.
  const isLong = useLastDefined(request ? (request.post.comments ?? 0) > 3 : undefined);
  return hasKeyboard ? '92%' : isLong ? '82%' : '62%';
}

/** The browser's list knows no such options. */
const WITH_KEYBOARD = { keyboardShouldPersistTaps: 'handled', keyboardDismissMode: 'on-drag' } as const;

const NO_COMMENTS = (
  <LuxEmpty
    icon="chatbubbles-outline"
    title="Пока тихо"
    sub="Спросите автора о трассе, технике или где это снято."
  />
);

function Body({ post, onPatch, onClose }: CommentsRequest & { onClose: () => void }) {
  const list = useRef<LegendListRef>(null);
  // The post's own number fills the title until the thread reports a count.
  const [count, setCount] = useState(post.comments ?? 0);
  const thread = useCommentThread(post.id, {
    dirty: false,
    onCount(comments, commentsPreview) {
      setCount(comments);
      onPatch?.({ comments, commentsPreview });
    },
  });
  const onAuthor = useCallback(
    ({ userId }: PostComment) => {
      // The sheet is asked to close first, and the passport waits in afterSheet until it has.
      onClose();
      afterSheet(() => openPassport(userId));
    },
    [onClose],
  );
  const onSent = (isRoot: boolean) => {
    Keyboard.dismiss();
    // Only a new root comment moves the list. An answer appears within its thread, so the rider
    // stays there.
    if (isRoot) setTimeout(() => void scrollToNewest(list.current), SCROLL_MS);
  };
  const comments = useCommentList(thread, { bg: C.bg2, empty: NO_COMMENTS, onAuthor });
  // The field's limit does not cover text set from code, so it is checked here. Each of these
  // emoji has a length of 2: at 998 characters one still fits, at 999 the text stays as it is.
  const react = (emoji: string) =>
    thread.setText((text) => (text.length + emoji.length > MAX_COMMENT ? text : text + emoji));

  return (
    <View style={styles.fill}>
      <Txt role="heading" kind="h1" center onPress={Keyboard.dismiss} style={styles.title}>
        {dotted('Комментарии', count)}
      </Txt>
      <VirtualList ref={list} style={styles.fill} {...WITH_KEYBOARD} {...comments} />
      <Row gap={0} style={styles.reactions}>
        {REACTIONS.map((emoji) => (
          <Pressable
            key={emoji}
            role="button"
            aria-label={`Добавить ${emoji}`}
            onPress={() => react(emoji)}
            style={styles.reaction}
          >
            <Text allowFontScaling={false} style={styles.emoji}>
              {emoji}
            </Text>
          </Pressable>
        ))}
      </Row>
      <CommentField thread={thread} placeholder="Добавить комментарий…" onSent={onSent} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  title: { paddingTop: 4, paddingBottom: 10, flexShrink: 0 },
  reactions: { paddingHorizontal: 8, borderTopWidth: 1, borderTopColor: C.brd },
  reaction: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center' },
  emoji: { fontSize: 23, color: C.text },
});
