/*
 * Draws one chat in the list: picture, title line and a second line, with swipe actions around it
 * and a menu on a long press. Presses pass through `unlessRowOpen`, which decides whether they act
 * while a row is swiped open. While the parent offers to undo a muting, the second line changes to
 * a notice and a timed pill appears over the row. The row keeps no state of its own; changes go
 * out through `actions`.
 */
import { router } from 'expo-router';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Pressable } from '@/platform/screen/Pressable';
import { SwipeRow } from '@/ui/controls/SwipeRow';
import { UndoPill } from '@/ui/controls/UndoPill';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { CountBadge } from '@/ui/Pill';
import { C, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ChatPicture, chatTitle } from '../ChatPicture';
import { type ChatSummary } from '../records';
import { chatTime } from '../times';
import { previewOf, spokenChat } from './preview';
import { type RowActions, undoMs } from './rowActions';
import { rowMenu, swipeActions } from './rowMenu';
import { unlessRowOpen } from './unlessRowOpen';

type ChatRowProps = { chat: ChatSummary; actions: RowActions; offersUndo: boolean };

/**
 * `memo` compares the props by identity. `actions` has to stay the same object between renders or
 * every row is drawn again, and a chat changed in place would not be redrawn.
 */
export const ChatRow = memo(function ChatRow({ chat, actions, offersUndo }: ChatRowProps) {
  function undo() {
    tap();
    // The copy says `muted: true` whatever the prop holds at this moment, so the toggle starts
    // from the muted state and cannot mute a second time.
    void actions.toggleMute({ ...chat, muted: true });
  }
  // The tint lies on the outer view, behind the swipe row, and an archived chat goes without it
  // even when pinned. The undo pill is a sibling of the pressable, not its child, so pressing it
  // does not open the chat.
  return (
    <View style={chat.pinned && !chat.archived && styles.pinned}>
      <SwipeRow {...swipeActions(chat, actions)}>
        <Pressable
          role="button"
          aria-label={spokenChat(chat)}
          // Not "push": the second tap of a double one would open the chat twice.
          onPress={() => unlessRowOpen(() => router.navigate(apiPath`/chat/${chat.id}`))}
          onLongPress={() => unlessRowOpen(() => rowMenu(chat, actions))}
          delayLongPress={320}
          style={({ pressed }) => [styles.row, pressed && styles.pressed]}
        >
          <ChatPicture chat={chat} size={48} />
          <Column grow gap={3}>
            <TitleLine chat={chat} />
            {offersUndo ? <MutedLine /> : <PreviewLine chat={chat} />}
          </Column>
        </Pressable>
        {offersUndo ? (
          <View style={styles.undo}>
            <UndoPill
              ms={undoMs()}
              accessibilityLabel="Отменить: снова включить уведомления этого чата"
              onPress={undo}
            />
          </View>
        ) : null}
      </SwipeRow>
    </View>
  );
});

/**
 * The inner row grows and cuts a long title to one line, while the time has `flexShrink: 0` and
 * stays whole. The checkmark marks the viewer's own last message and is left out once that message
 * is deleted.
 */
const TitleLine = ({ chat }: { chat: ChatSummary }) => (
  <Row gap={5}>
    <Row grow gap={5}>
      <Txt kind="h2" lines={1}>
        {chatTitle(chat)}
      </Txt>
      {chat.muted ? <Icon name="notifications-off" label="без звука" size={13} color={C.mu2} /> : null}
      {chat.pinned ? <Icon name="pin" label="закреплён" size={13} color={C.mu2} style={styles.pin} /> : null}
    </Row>
    {chat.last?.mine && !chat.last.deleted ? (
      <Icon name="checkmark" label="ваше сообщение" size={14} color={C.mu2} />
    ) : null}
    <Txt kind="note" style={styles.time}>
      {chatTime(chat.at)}
    </Txt>
  </Row>
);

function PreviewLine({ chat }: { chat: ChatSummary }) {
  // `isNote` puts the text in italics, the same look as the muted notice. Unread messages make the
  // text brighter, and a muted chat keeps its count but in grey.
  const { text, icon, isNote } = previewOf(chat);
  return (
    <Row gap={5} style={styles.second}>
      {icon ? <Icon name={icon} size={14} color={C.accTxt} /> : null}
      <Txt grow lines={1} color={chat.unread ? C.text : C.mu} style={isNote && styles.italic}>
        {text}
      </Txt>
      <CountBadge count={chat.unread} color={chat.muted ? '#9aa1ad' : C.acc} />
    </Row>
  );
}

/**
 * Takes the place of `PreviewLine`. Both use the `second` style with its minimum height of 22,
 * which helps the row keep its height when they are swapped.
 */
const MutedLine = () => (
  <Row gap={4} style={[styles.second, styles.besideUndo]}>
    <Icon name="notifications-off-outline" size={13} color={C.mu2} />
    <Txt kind="note" lines={1} style={styles.italic}>
      Уведомления отключены
    </Txt>
  </Row>
);

/**
 * `undo` is positioned absolutely and takes no room in the layout, so `besideUndo` keeps 100 free
 * on the right; a wider pill needs a larger margin there.
 */
const styles = StyleSheet.create({
  pinned: { backgroundColor: ink(0.04) },
  row: {
    minHeight: 70,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  pressed: { backgroundColor: ink(0.06) },
  pin: { transform: [{ rotate: '45deg' }] },
  time: { flexShrink: 0 },
  second: { minHeight: 22 },
  italic: { fontStyle: 'italic' },
  besideUndo: { marginRight: 100 },
  undo: { position: 'absolute', right: 10, bottom: 8 },
});
