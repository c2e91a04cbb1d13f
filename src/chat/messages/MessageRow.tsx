/*
 * Draws one message with what surrounds it: the day above, the author's face beside the bubble,
 * reactions or a failure notice below. The row data comes ready from `rowsOf`; selection and flash
 * are read here from the chat's stores, so they can change without new row data. In normal use the
 * row can be swiped to reply and long-pressed for its menu. While messages are being selected, a
 * checkbox over the row takes the presses instead.
 */
import { memo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { sameId } from '@/core/api/record';
import { openPassport } from '@/people/openPassport';
import { Pressable } from '@/platform/screen/Pressable';
import { Avatar } from '@/ui/media/Avatar';
import { C, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { msgMenu } from '../actions/menu';
import { react, replyTo } from '../actions/messageActions';
import { toggleSel } from '../actions/selection';
import { type Chat, usePiece } from '../conversation/chat';
import { pendingMenu } from '../conversation/sending';
import { SelectMark } from '../SelectMark';
import { Bubble } from './Bubble';
import { Reactions } from './Reactions';
import { isSameRow, type MessageRowData, spokenRow } from './rows';
import { SwipeReply } from './SwipeReply';

const FACE = 32;
const FACE_GAP = 6;

type MessageRowProps = { chat: Chat; row: MessageRowData };

function Row({ chat, row }: MessageRowProps) {
  const { message, pending } = row;
  const bubble = useRef<View>(null);
  // Selecting is on as long as the store holds a list, even an empty one, because an empty array
  // is truthy.
  const isSelecting = usePiece(chat.selection, Boolean);
  // Each row picks out its own yes or no, so ticking one message need not redraw the others.
  const isSelected = usePiece(chat.selection, (ids) => Boolean(ids?.some((id) => sameId(id, message.id))));
  const isFlashed = usePiece(chat.flashed, (id) => sameId(id, message.id));
  // Gates swiping, reactions and selecting. A message that is being deleted reaches this row as
  // its deleted copy, so it is shut out as well.
  const isSettled = !pending && !message.deleted;
  // One handler for a tap, a long press and the failure line. For a message still on its way it is
  // undefined, so neither press on the bubble does anything.
  const onFailed = pending?.failed ? () => pendingMenu(chat, pending) : undefined;
  // The day stands outside the inner view, so it is neither tinted by selection or flash nor moved
  // by a swipe. While selecting, the content is hidden from screen readers, because the checkbox
  // speaks the whole row through `spokenRow`.
  return (
    <View>
      {row.day ? (
        <Txt kind="caption" color={C.mu} style={styles.day}>
          {row.day}
        </Txt>
      ) : null}
      <View
        style={[row.showsName && styles.newRun, isSelected && styles.selected, isFlashed && styles.flashed]}
      >
        <SwipeReply
          enabled={isSettled && row.canWrite && !isSelecting}
          onReply={() => replyTo(chat, message)}
        >
          <View aria-hidden={isSelecting} style={[styles.row, isSelecting && styles.indented]}>
            <View style={[styles.line, message.mine && styles.ownLine]}>
              {row.author === null ? null : <Face row={row} />}
              <View style={styles.limit}>
                <Bubble
                  ref={bubble}
                  chat={chat}
                  row={row}
                  onPress={onFailed}
                  onLongPress={pending ? onFailed : () => msgMenu(chat, row, bubble.current)}
                />
              </View>
            </View>
            {isSettled && message.reactions?.length ? (
              <Reactions
                reactions={message.reactions}
                style={message.mine ? styles.ownLine : row.author !== null && styles.pastFace}
                onReact={(emoji) => void react(chat, message, emoji)}
              />
            ) : null}
            {onFailed ? (
              <Txt kind="caption" color={C.red} onPress={onFailed} style={styles.failure}>
                Не отправлено · нажмите, чтобы повторить
              </Txt>
            ) : null}
          </View>
        </SwipeReply>
        {/* Lies over the whole row: while selecting, no link, picture or poll takes the press. */}
        {isSelecting ? (
          <Pressable
            role="checkbox"
            aria-label={spokenRow(row)}
            aria-checked={isSelected}
            aria-disabled={!isSettled}
            onPress={() => isSettled && toggleSel(chat, message.id)}
            style={styles.cover}
          >
            {isSettled ? <SelectMark checked={isSelected} /> : null}
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}

/**
 * `rowsOf` builds new row objects each time, so the default comparison by identity would redraw
 * all rows on any change. Here the fields decide. A further prop would have to be compared here
 * too, or its changes would go unnoticed.
 */
export const MessageRow = memo(Row, (a, b) => a.chat === b.chat && isSameRow(a.row, b.row));

/**
 * Keeps its width when no face is shown, so the bubbles of one run stay in line: of three messages
 * in a row, the first two have the gap and the third has the avatar.
 */
const Face = ({ row: { message, author, avatarUrl, showsFace } }: { row: MessageRowData }) => (
  <View style={styles.face}>
    {showsFace ? (
      <Pressable
        role="button"
        aria-label={`Паспорт: ${author}`}
        hitSlop={6}
        onPress={() => openPassport(message.userId)}
      >
        <Avatar uri={avatarUrl} name={author} size={FACE} />
      </Pressable>
    ) : null}
  </View>
);

/**
 * `pastFace` is 32 + 6 = 38, which puts reactions under the bubble and not under the face.
 * `indented` overrides the left padding of `row` and makes room for the select mark. The two-digit
 * endings on `C.acc` are hex alpha, about 11% for `1c` and 22% for `38`, and need a six-digit hex
 * colour before them. A row both selected and flashed shows the flash, which comes later in the
 * style list.
 */
const styles = StyleSheet.create({
  day: {
    alignSelf: 'center',
    marginTop: 12,
    marginBottom: 6,
    paddingHorizontal: 11,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: ink(0.07),
  },
  newRun: { marginTop: 4 },
  row: { paddingHorizontal: 10, paddingVertical: 2 },
  indented: { paddingLeft: 44 },
  selected: { backgroundColor: C.acc + '1c' },
  flashed: { backgroundColor: C.acc + '38' },
  face: { width: FACE },
  pastFace: { marginLeft: FACE + FACE_GAP },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: FACE_GAP },
  ownLine: { justifyContent: 'flex-end' },
  limit: { flexShrink: 1, maxWidth: '82%' },
  failure: { alignSelf: 'flex-end', paddingVertical: 3 },
  cover: { ...StyleSheet.absoluteFill, justifyContent: 'center', paddingLeft: 12 },
});
