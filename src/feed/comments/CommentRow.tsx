/*
 * Draws one comment, as a root or an indented reply, and offers its actions in several ways:
 * swiping, tapping, double-tapping and a long press that opens a menu. The row changes no data
 * itself; each action passes the comment to a handler from its parent, except for copying and
 * reporting, which the menu does on its own. A like shows only once the parent hands down a
 * changed comment.
 */
import { memo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useFreshTimes } from '@/core/load/renewed';
import { openReport } from '@/moderation/report';
import { copyToClipboard } from '@/platform/device/clipboard';
import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';
import { type SwipeAction, SwipeRow } from '@/ui/controls/SwipeRow';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { afterSheet, openActions, showToast } from '@/ui/sheets';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fmtAgo } from '../age';
import { doubleTaps } from '../doubleTap';
import { beginningOf } from '../postMenu';
import { type PostComment } from '../records';
import { mentionOf } from './threads';

/** A reply's avatar stands under the text of its root. */
export const REPLY_INDENT = 16 + 32 + 10;

/**
 * Handlers receive the whole comment, so one function can serve all rows and need not be made anew
 * for each.
 */
type Handler = (comment: PostComment) => void;
export type CommentHandlers = { onReply: Handler; onLike: Handler; onDelete: Handler; onAuthor: Handler };

/**
 * Reporting is left out for the rider's own comment, while deletion depends on canDelete alone. A
 * comment by someone else can therefore show both. Entries that do not apply are passed as false
 * or another empty value.
 */
function openMenu(comment: PostComment, { onReply, onDelete }: CommentHandlers) {
  haptic('selection');
  openActions({
    title: comment.userName || 'Комментарий',
    subtitle: beginningOf(comment.text, 80),
    items: [
      // The field cannot take the focus while the menu holds it.
      { icon: 'arrow-undo-outline', label: 'Ответить', onPress: () => afterSheet(() => onReply(comment)) },
      {
        icon: 'copy-outline',
        label: 'Скопировать текст',
        onPress() {
          copyToClipboard(comment.text ?? '');
          showToast('Комментарий скопирован');
        },
      },
      !comment.isMine && {
        icon: 'flag-outline',
        label: 'Пожаловаться',
        onPress: () =>
          openReport({
            title: 'Что не так с комментарием?',
            path: '/reports',
            body: { postCommentId: comment.id },
          }),
      },
      comment.canDelete && {
        icon: 'trash-outline',
        label: 'Удалить',
        tone: 'danger',
        onPress: () => onDelete(comment),
      },
    ],
  });
}

type CommentRowProps = CommentHandlers & { comment: PostComment; isReply?: boolean; bg: string };

/**
 * The handlers arrive as separate props and are compared one by one. A parent that makes a new
 * function on each render would redraw every row despite the memo.
 */
export const CommentRow = memo(function CommentRow({ comment, isReply, bg, ...handlers }: CommentRowProps) {
  useFreshTimes();
  const { onReply, onLike, onDelete, onAuthor } = handlers;
  const { liked, likes, userName } = comment;
  // The fallback is for the visible name and the passport label; the avatar still gets the name as
  // it came.
  const name = userName || 'Райдер';
  // React calls doubleTaps once, on mount, and keeps the function it returns. Each row thus has
  // its own detector, which survives redraws.
  const [isDouble] = useState(doubleTaps);
  // Shared by the heart and the double tap. The heart calls it for a liked comment too, so onLike
  // has to work as a toggle.
  const like = () => {
    haptic('selection');
    onLike(comment);
  };
  // Replying must stay first: a comment that cannot be deleted keeps only the first action.
  const actions: SwipeAction[] = [
    { label: 'Ответить', icon: 'arrow-undo', color: HUE.blue, onPress: () => onReply(comment) },
    { label: 'Удалить', icon: 'trash', color: C.red, onPress: () => onDelete(comment) },
  ];
  // In the tap handler isDouble is asked first, so each tap reaches the detector even when the
  // comment is already liked. The check of liked then keeps a double tap from taking a like back;
  // only the heart does that.
  return (
    <SwipeRow right={comment.canDelete ? actions : actions.slice(0, 1)}>
      <View style={[styles.row, { backgroundColor: bg, paddingLeft: isReply ? REPLY_INDENT : 16 }]}>
        <Pressable
          role="button"
          aria-label={`Паспорт: ${name}`}
          hitSlop={8}
          onPress={() => onAuthor(comment)}
        >
          <Avatar uri={comment.avatarUrl} name={userName} size={isReply ? 26 : 32} />
        </Pressable>
        <View style={styles.middle}>
          <Pressable
            accessibilityHint="Двойное касание — нравится, долгое — меню"
            delayLongPress={350}
            onLongPress={() => openMenu(comment, handlers)}
            onPress={() => isDouble() && !liked && like()}
            style={styles.words}
          >
            <Row gap={6}>
              <Txt kind="bodySm" weight="800" lines={1}>
                {name}
              </Txt>
              {comment.isPostAuthor ? <Pill small label="автор" color={C.acc} style={styles.whole} /> : null}
              <Txt kind="caption" color={C.mu2} style={styles.whole}>
                {fmtAgo(comment.createdAt)}
              </Txt>
            </Row>
            <Body text={comment.text ?? ''} />
          </Pressable>
          <Pressable
            role="button"
            aria-label={`Ответить ${userName || 'райдеру'}`}
            onPress={() => onReply(comment)}
            style={styles.reply}
          >
            <Txt kind="caption" weight="700" color={C.mu2}>
              Ответить
            </Txt>
          </Pressable>
        </View>
        <Pressable
          role="button"
          aria-label={liked ? 'Убрать отметку «нравится»' : 'Нравится'}
          onPress={like}
          style={styles.like}
        >
          <Icon name={liked ? 'heart' : 'heart-outline'} size={17} color={liked ? C.red : C.mu2} />
          {likes ? (
            <Txt kind="micro" color={liked ? C.red : C.mu2}>
              {likes}
            </Txt>
          ) : null}
        </Pressable>
      </View>
    </SwipeRow>
  );
});

function Body({ text }: { text: string }) {
  // The mention has to be the very beginning of the text, since the rest is cut by its length: a
  // mention of 6 characters is drawn bold and the text goes on from index 6. An empty mention
  // leaves the text whole.
  const mention = mentionOf(text);
  return (
    <Txt>
      {mention ? <Text style={styles.mention}>{mention}</Text> : null}
      {text.slice(mention.length)}
    </Txt>
  );
}

/**
 * The author pill and the age do not shrink, so a long name is the part that gets cut. Text
 * selection is off for the words, which leaves the long press to the menu.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', paddingTop: 8 },
  middle: { flex: 1, marginLeft: 10 },
  words: { gap: 2, userSelect: 'none' },
  whole: { flexShrink: 0 },
  mention: { fontWeight: '800', color: HUE.blue },
  reply: { alignSelf: 'flex-start', paddingVertical: 7, paddingRight: 24 },
  like: { width: 50, minHeight: 48, alignItems: 'center', gap: 2, paddingTop: 8 },
});
